namespace Tests;

/// <summary>Fixture: a paved floor with a goal ahead. The partner stands three metres in front of the player and faces him.</summary>
sealed class GoalYard : IDisposable
{
    public GoalYard(ControlScheme controls = ControlScheme.Desktop, Action<Kit>? build = null)
    {
        Game = Gym.Play(scene => scene.Create("Area1", o =>
        {
            var kit = new Kit(o, Palette.Of(1));
            kit.Floor(new(0, 0, 5), width: 16, depth: 24);
            kit.Goal(new(0, 0, 10))._BeginHoldHandEvent = () => TimesBegun++;
            build?.Invoke(kit);
            scene.GetAll<Map>()[0]._MapSettings.SpiritPoolManager = SpiritModel.BuildPools(o.Child("Spirits"));
        }));
        Player.Instance.EnterMap(isIngame: true);
        Player.Instance.SetPlayerFunctionMask(HandRoom.Everything);
        Partner.EnterMap(isIngame: true);
        Partner.Teleport(new Vector3(0, 0, 3), Maths.Euler(0, 180, 0), new Vector3(1, 0, 3), Quaternion.Identity);
        Game.Health.SetRegenerationActive(false);
        Bot = controls switch
        {
            ControlScheme.Headset => new HeadsetScriptedPlayer(Game),
            ControlScheme.Desktop => new DesktopScriptedPlayer(Game),
            _ => new WarpScriptedPlayer(Game),
        };
        Bot.Wait(1);
    }

    public GameDriver Game { get; }
    public ScriptedPlayer Bot { get; }
    public int TimesBegun { get; private set; }

    static Partner Partner => Partner.Instance;

    public static bool IsIn(string tag) => Partner.IsTaggedMotion(Animator.Hash(tag), acceptInTransition: false);

    public void Wound(int damage) =>
        Game.Health.DamagePlayer(damage, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);

    /// <summary>Sets her down on the goal, steps into the ring and waits for her offer.</summary>
    public void ArriveAtGoal()
    {
        Bot.CarryPartnerTo("Goal", ahead: 3.7f);
        Bot.GoTo("Goal/PlayerSpot");
        Bot.Wait(() => IsIn("WaitHoldHand"), 5);
    }

    public void Dispose() => Game.Dispose();
}
