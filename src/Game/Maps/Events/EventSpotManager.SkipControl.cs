namespace Game;

public sealed partial class EventSpotManager
{
    /// <summary>
    /// The hold-to-skip prompt with its progress gauge. It floats in front of the camera, but never behind the partner's face.
    /// </summary>
    public sealed class EventSkipControl
    {
        const float FollowSpeed = 5;

        /// <summary>Seconds of holding until the prompt appears, and until the event is skipped.</summary>
        public float ShowUITime = 0.25f, HoldingTime = 2;
        public SceneObject? _UIRoot;

        /// <summary>Scaled along x by the hold progress.</summary>
        public Transform? _Gauge;
        public TextController? _TextController;

        /// <summary>Offset in camera space, in metres.</summary>
        public Vector3 _PosOffset = new(0, -0.1f, 3);

        public void ShowUI(bool show, float holdingTime)
        {
            if (_UIRoot.Alive() is not { } root) return;
            if (!show || Player.Instance.LookTransform is not { } eyes)
            {
                root.SetActive(false);
                return;
            }
            if (_Gauge != null) _Gauge.LocalScale = _Gauge.LocalScale with { X = HoldProgress(holdingTime) };

            var (distance, scale) = HeadUpPlacement.Fit(eyes, _PosOffset.Z);
            var target = eyes.PointToWorld(_PosOffset with { Z = distance });
            var step = root.ActiveSelf ? MathF.Min(1, FollowSpeed * Clock.Delta) : 1;
            root.Transform.Position = Vector3.Lerp(root.Transform.Position, target, step);
            root.Transform.LocalScale = Vector3.Lerp(root.Transform.LocalScale, new Vector3(scale), step);
            root.Transform.Rotation = Maths.LookRotation(root.Transform.Position - eyes.Position);
            if (root.ActiveSelf) return;
            root.SetActive(true);
            _TextController?.ChangeLanguage();
        }

        float HoldProgress(float holdingTime) =>
            ShowUITime >= HoldingTime ? 1 : Maths.Clamp01((holdingTime - ShowUITime) / (HoldingTime - ShowUITime));
    }
}
