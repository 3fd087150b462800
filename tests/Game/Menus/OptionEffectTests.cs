namespace Tests;

public sealed class OptionEffectTests
{
    [Fact]
    public void Each_option_changes_its_own_setting_only()
    {
        using var room = new HandRoom();
        var player = Player.Instance;
        (Action<SystemData> Choose, Func<object> Effect)[] options =
        [
            (o => o.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove, () => player.MoveMode),
            (o => o.PlayerMoveDirectionBase = PlayerOptions.ForwardDirection.Hand, () => player.MoveForwardDirection),
            (o => o.PlayerMoveSpeed = PlayerOptions.MoveSpeed.Slow, () => player.MoveSpeed),
            (o => o.PlayerTurnMode = PlayerOptions.TurnMode.Smooth, () => player.MoveTurnMode),
            (o => o.PlayerSmoothTurnSpeedLevel = 20, () => player.MoveTurnSpeed),
            (o => o.PlayerHeight = 12, () => player.CameraRig.Transform.LocalPosition.Y),
            (o => o.EnableMoveSicknessEffect = false, () => player.EnableMoveSickness),
            (o => o.EnableSnapEffect = false, () => player.TurnInputDevice!.EnableSnapEffect),
            (o => o.PlayerInputMode = PlayerOptions.InputMode.Reverse, () => player.MoveInputDevice!._AttachHand),
            (o => o.PlayerHoldToGrip = false, () => player.RightHandDevice.IsHoldingDevice),
            (o => o.TextureLevel = PlayerOptions.QualityMode2.Low, () => RenderSettings.Current.TextureLimit),
            (o => o.LODDistanceLevel = PlayerOptions.QualityMode3.High, () => RenderSettings.Current.LodBias),
            (o => o.ShadowLevel = PlayerOptions.QualityMode3.High, () => RenderSettings.Current.GraphicsTier),
            (o => o.ShaderLevel = PlayerOptions.QualityMode3.High, () => RenderSettings.Current.ShaderLevel),
            (o => o.ResolutionScale = 110, () => RenderSettings.Current.RenderScale),
        ];
        room.Game.RightHand.Release(Button.Grip);
        var defaults = EffectsOf(_ => { });
        for (var i = 0; i < options.Length; i++)
        {
            var effects = EffectsOf(options[i].Choose);
            Assert.Equal([i], Enumerable.Range(0, options.Length).Where(other => !effects[other].Equals(defaults[other])));
        }

        object[] EffectsOf(Action<SystemData> choose)
        {
            var data = new SystemData();
            choose(data);
            player.SetOptionParams(data, userData: null);
            var graphics = new VRManager.SettingRequest();
            graphics.SetRequest(data);
            VRManager.Instance.ApplySettingAsync(graphics);
            room.Game.Step(3);
            return Array.ConvertAll(options, option => option.Effect());
        }
    }
}
