namespace Content;

/// <summary>Sets up what the partner does with her hands: holding the player's, and the cure.</summary>
static class PartnerHandsSetup
{
    /// <summary>Added to the wrist limits: this rig turns the palm up with the wrist alone, before the player pulls at all.</summary>
    const float PalmUpTwist = 40;

    static readonly Color Glow = Color.Hex("#FFE3A1"), Healing = Color.Hex("#FFB3C6");
    static readonly Material Ghost = Surfaces.UnlitTransparent(Color.White.WithAlpha(0.45f));
    static readonly AnimatorController CuringController = MakeCuringController();

    /// <summary>Returns the hand that she offers for holding.</summary>
    public static HandFollower Add(Partner partner)
    {
        var root = partner.Object.Child("Hands");
        partner._HoldHandEffect = BuildFlash(root);

        var held = BuildFollower(partner, root, Const.LeftOrRight.Left);
        held.Range = 0.18f;
        held.AllowSwingAngle = 60;
        held.AllowTwistAngle = 85 + PalmUpTwist;
        held.CancelLimitTime = 0.25f;

        partner._JoinHandCure = partner.Object.Add(new JoinHandCure
        {
            _LeftHand = BuildJoinedHand(partner, root, Const.LeftOrRight.Left),
            _RightHand = BuildJoinedHand(partner, root, Const.LeftOrRight.Right),
            _TurnCheck =
            {
                // Beyond the hole that her own obstacle cuts into the navigation mesh.
                _TurnCheckColliderDistance = 0.7f,
                _TurnCheckColliderSize = new Vector3(0.2f, 0.25f, 0.2f),
                _TurnCheckLayerMask = Layers.Mask("Default", "Pointable"),
                _TurnViewAngle = 100,
            },
            _CallVoices =
            {
                _LightWound = new(PartnerVoices.Line("CureCallNear"), PartnerVoices.Line("CureCallFar")),
                _HeavyWound = new(PartnerVoices.Line("CureCallNearHeavy"), PartnerVoices.Line("CureCallFarHeavy")),
            },
            _CureHP = 20,
            _CureSEID = "SE_PTN_CURE",
            _CuringEffect = BuildCuringEffect(root),
            _CureGuideVoice = Voices("CureGuide", startTime: 2.5f,
                new() { When = static () => !Partner.Instance.JoinHandCure.IsCuring, Level = ScreenText.Urgency.Reminder, IsHint = true }),
            _CuringVoice = Voices("Curing", startTime: 0.5f, new() { When = static () => Partner.Instance.JoinHandCure.IsCuring }),
            _CuredVoice = Voices("Cured", startTime: 0.3f, new() { When = static () => Partner.Instance.GameHealth.IsHealthy }),
        });
        return held;

        static VoicePlayListSO Voices(string line, float startTime, ScreenText text)
        {
            var voices = VoicePlayListSO.CreatePlayListSO(PartnerVoices.Line(line), startTime);
            voices.Text = text;
            return voices;
        }
    }

    /// <summary>Adds the wrist sensors to one costume's model.</summary>
    public static void AddWrists(PartnerModelBinding model)
    {
        model.HoldHandBone = model.JoinLeftHandBone = model.Transform.Find(FigureSide.Left.Hand)!.Object.Add<HoldHandBone>();
        model.JoinRightHandBone = model.Transform.Find(FigureSide.Right.Hand)!.Object.Add<HoldHandBone>();
    }

    static JoinedHand BuildJoinedHand(Partner partner, SceneObject root, Const.LeftOrRight hand)
    {
        var follower = BuildFollower(partner, root, hand);
        follower.Range = 0.2f;
        follower.AllowSwingAngle = 100;
        follower.AllowTwistAngle = 80 + PalmUpTwist;
        follower.CancelLimitTime = 0.5f;
        return new JoinedHand(follower);
    }

    static HandFollower BuildFollower(Partner partner, SceneObject root, Const.LeftOrRight hand) => new()
    {
        Partner = partner,
        Hand = hand,
        IKTargetProxy = root.Child($"{hand}Target", t => t.Child("Wrist")).Add<IKTargetProxy>(),
        Guide = BuildGuide(root, hand == Const.LeftOrRight.Left ? Const.LeftOrRight.Right : Const.LeftOrRight.Left),
    };

    /// <summary>A ghost of the player's hand, lying palm to palm on the bone that it follows.</summary>
    static HoldHandGuide BuildGuide(SceneObject root, Const.LeftOrRight playerHand)
    {
        var guide = root.Child($"{playerHand}Ghost", g => g.SetActive(false));
        var hand = PlayerHandModel.Build(guide.Child("Hand"), playerHand);
        hand.Transform.LocalRotation = Maths.Euler(-90, 0, 0);
        hand.Transform.LocalPosition = hand.Transform.LocalRotation.Rotate(-DesktopPlayer.PalmOffset);
        var glove = hand.Object.GetInChildren<ModelRenderer>(inactive: true)!;
        glove.Materials = [Ghost];
        // Her guide is only a hand: its arm would end in the middle of the view.
        glove.Parts.RemoveAll(part => part.Bone.Object.Name == "Sleeve");
        return guide.Add(new HoldHandGuide { _PlayerHand = hand, _Renderer = glove });
    }

    static HoldHandEffect BuildFlash(SceneObject root)
    {
        var flash = root.Child("HoldHandFlash", f => f.SetActive(false));
        flash.Add(new ParticleSystem
        {
            Materials = [Surfaces.InkedScraps],
            Shape = EmitterShape.Sphere,
            Extent = new Vector3(0.04f),
            Loops = false,
            Duration = 0.4f,
            Burst = 36,
            Rate = 40,
            Life = new(0.6f, 1.05f),
            Speed = new(0.5f, 1.3f),
            Size = new(0.012f, 0.03f),
            Spin = new(-200, 200),
            Drag = 2.5f,
            Force = Vector3.UnitY * 0.4f,
            Color = Glow,
            SizeOverLife = Curve.Ease(0.5f, 1, 1, 0),
        });
        return flash.Add(new HoldHandEffect { _Offset = new Vector3(0.02f, -0.06f, 0) });
    }

    /// <summary>Petals that rise around the joined hands.</summary>
    static Animator BuildCuringEffect(SceneObject root)
    {
        var effect = root.Child("Curing", c => c.Transform.LocalPosition = new Vector3(0, 0.95f, 0.35f));
        effect.Add(new ParticleSystem
        {
            Materials = [Surfaces.InkedScraps],
            PlaysOnEnable = false,
            Shape = EmitterShape.Box,
            Extent = new Vector3(0.4f, 0.15f, 0.2f),
            Rate = 30,
            Life = new(1, 1.8f),
            Speed = new(0, 0.1f),
            Size = new(0.012f, 0.028f),
            Spin = new(-120, 120),
            Force = Vector3.UnitY * 0.35f,
            ColorOverLife = Gradient.Between(Glow, Healing),
            SizeOverLife = Curve.Through((0, 0), (0.15f, 1), (0.6f, 1), (1, 0)),
        });
        return effect.Add(new Animator { Controller = CuringController });
    }

    static AnimatorController MakeCuringController()
    {
        var controller = new AnimatorController("Curing").Bools("EffectOn");
        var layer = controller.Layer("Base Layer");
        layer.State("Off").To("On").When("EffectOn").Over(0);
        layer.State("On").With(() => new EmitInState()).To("Off").Unless("EffectOn").Over(0);
        return controller;
    }

    sealed class EmitInState : StateBehaviour
    {
        public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer) => animator.Get<ParticleSystem>()!.Play();
        public override void OnExit(Animator animator, AnimatorStateInfo state, int layer) =>
            animator.Get<ParticleSystem>()!.StopEmitting();
    }
}
