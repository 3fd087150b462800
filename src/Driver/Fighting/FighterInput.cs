namespace Driver;

/// <summary>The few controls that a fight needs, on whichever devices the game is driven with.</summary>
abstract class FighterInput
{
    public static FighterInput For(GameDriver game) =>
        Devices.Source is DesktopPlayer ? new Desktop(game.DesktopControls) : new Headset(game);

    /// <summary>Turns the view by (yaw, pitch) degrees. The hands point at what lies that far along it.</summary>
    public abstract void Turn(Vector2 degrees, float focusMetres);

    /// <summary>Pushes the move stick: x to the right of the view, y along it.</summary>
    public abstract void Move(Vector2 stick);
    public abstract void SetTrigger(bool isPulled);
    public abstract void SetPull(bool isPulling);

    /// <summary>Joining hands also walks up to the partner and waits for her offer.</summary>
    public virtual bool IsLedToPartner => false;

    /// <summary>Lays both hands on the partner's, or takes them back.</summary>
    public abstract IEnumerable<float> JoinHands(bool isJoined);

    sealed class Desktop(Controls controls) : FighterInput
    {
        /// <summary>sin 22.5°, which splits the circle evenly among the eight key combinations.</summary>
        const float KeyThreshold = 0.38f;

        public override bool IsLedToPartner => true;

        public override void Turn(Vector2 degrees, float focusMetres) => controls.MoveMouse(degrees / DesktopPlayer.MouseDegreesPerCount);
        public override void SetTrigger(bool isPulled) => Set(InputAction.RightTrigger, isPulled);
        public override void SetPull(bool isPulling) => Set(InputAction.Pull, isPulling);

        public override void Move(Vector2 stick)
        {
            Set(InputAction.Forward, stick.Y > KeyThreshold);
            Set(InputAction.Back, stick.Y < -KeyThreshold);
            Set(InputAction.StepRight, stick.X > KeyThreshold);
            Set(InputAction.StepLeft, stick.X < -KeyThreshold);
        }

        public override IEnumerable<float> JoinHands(bool isJoined)
        {
            // The key toggles, and the partner lets go by herself at the end of a cure.
            if (!isJoined && Player.Instance.RightHandDevice.IsHoldingDevice) yield break;
            Set(InputAction.TakeHand, true);
            yield return 0.1f;
            Set(InputAction.TakeHand, false);
            yield return 1;
        }

        void Set(InputAction action, bool isDown) => controls.Set(Bindings.KeyOf(action, pad: false), isDown);
    }

    sealed class Headset(GameDriver game) : FighterInput
    {
        static readonly Vector3 HandOffset = new(0.22f, -0.3f, 0.35f);

        readonly DriverHand[] _hands = [game.LeftHand, game.RightHand];
        bool _isReaching, _isGripping = true;

        public override void Move(Vector2 stick) => game.LeftHand.Push(stick.X, stick.Y);

        public override void SetTrigger(bool isPulled) => Set(Button.Trigger, isPulled);
        public override void SetPull(bool isPulling) => Set(Button.One, isPulling);

        void Set(Button button, bool isDown)
        {
            if (isDown) game.RightHand.Hold(button);
            else game.RightHand.Release(button);
        }

        public override void Turn(Vector2 degrees, float focusMetres)
        {
            var euler = Devices.Head.Rotation.ToEuler();
            var head = new Pose(Devices.Head.Position, Maths.Euler(Maths.DeltaAngle(0, euler.X) + degrees.Y, euler.Y + degrees.X, 0));
            game.Head.MoveTo(head.Position, head.Rotation);
            for (var i = 0; i < _hands.Length; i++)
            {
                var position = head.Position + Maths.Euler(0, euler.Y, 0).Rotate(HandOffset with { X = HandOffset.X * Kit.Sides[i] });
                var rotation = Maths.LookRotation(head.Position + head.Forward * focusMetres - position);
                if (_isReaching && Partner.Instance.GetOfferedHand((Const.LeftOrRight)i) is { } offered)
                    position = Devices.ToTrackingSpace(offered.Position) - rotation.Rotate(DesktopPlayer.PalmOffset);
                _hands[i].MoveTo(position, rotation);
                if (_isGripping) _hands[i].Hold(Button.Grip);
                else _hands[i].Release(Button.Grip);
            }
        }

        public override IEnumerable<float> JoinHands(bool isJoined)
        {
            _isGripping = false;
            yield return 0.5f;
            _isReaching = isJoined;
            yield return 0.3f;
            _isGripping = true;
            yield return 0.5f;
        }
    }
}
