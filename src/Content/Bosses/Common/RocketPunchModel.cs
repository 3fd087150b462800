/*
 * Assembles a fist that flies as an object of its own, apart from the arm that launches it.
 * BuildOnArm and BuildSummoned both start from Build, which sets the punch at the joint's pose and
 * adds the hand, colliders, effects and two helper components; they differ in adding a second hand
 * or a portal. AddHand creates the bones by name, and the finger targets and the hand controller
 * find them by those names, so a renamed bone has to change in each place. PunchLaunchPad ties a
 * finished punch to a pad through events.
 */
namespace Content;

/// <summary>The colours and the size of a fist.</summary>
public sealed record FistLook(Color Glaze, Color Cuff, Color Trim, float Scale = 1);

/// <summary>
/// A rocket punch: a glazed fist, about 2 m long, with its origin in its middle. The knuckles point along -x and the thumb up.
/// </summary>
public static class RocketPunchModel
{
    /// <summary>The rotation of a fist, or of its joint, that points forwards.</summary>
    public static readonly Vector3 ForwardEuler = new(0, 90, 0);

    const int FingerCount = 4;
    const float MassKg = 12;

    static readonly Vector3 Size = new(1.7f, 1.2f, 1);
    static readonly NameHash[] Fingers = BoneNames.Numbered("Finger", FingerCount), Tips = BoneNames.Numbered("Tip", FingerCount);
    /// <summary>
    /// Static fields initialise in textual order, so the finger and tip names exist before the
    /// controllers that use them are built.
    /// </summary>
    static readonly AnimatorController Hand = BuildHandController(), Portal = BuildPortalController();

    /// <summary>Builds a punch that sits on an arm, at the joint. Add the walls that stop it to its stop colliders.</summary>
    public static BossGiantRocketPunch BuildOnArm(Kit kit, Transform boss, Transform joint, FistLook look)
    {
        var punch = Build(kit, boss, joint, look);
        // A second hand that belongs to the joint and so moves with the arm, while the flying
        // punch is separate. Both get look.Scale, so that they match in size.
        punch._BossConnectRocketPunch = joint.Object.Child("Fist", fist => AddHand(fist, look));
        punch._BossConnectRocketPunch.Transform.LocalScale = new Vector3(look.Scale);
        return punch;
    }

    /// <summary>Builds a punch that is summoned from a portal at the joint, and dissolves when it returns.</summary>
    public static BossGiantRocketPunch BuildSummoned(Kit kit, Transform boss, Transform joint, FistLook look)
    {
        var punch = Build(kit, boss, joint, look);
        punch._SummonPunch = punch._HideOnReturned = true;
        punch._ClippingMaterial = BossBuilder.Skin;
        punch._SummonEffectAnimator = BuildPortal(kit.Put("PunchPortal", default), look);
        return punch;
    }

    /// <summary>A launch pad that takes the dropped punch and aims it at the target. The caller answers its events.</summary>
    public static LaunchPad PunchLaunchPad(this Kit kit, Vector3 at, BossGiantRocketPunch punch, Transform target, float yaw = 0)
    {
        var pad = kit.LaunchPad(at, yaw, size: 1.2f);
        pad.Accepts = load => load == punch.Grabbable;
        pad.Target = target;
        pad.LoadRotation = punch.RotationOffset;
        pad.RestoresLoad = false;
        pad.Fired += _ => punch._FlyEffect.SetActive(true);
        // Runs on each change to a state other than OnLaunchPad, however the punch left, so the
        // pad lets go even if it never fired. Unload is also called for changes that happen away
        // from the pad.
        punch.ChangeStateEvent += state =>
        {
            if (state != BossGiantRocketPunch.PunchState.OnLaunchPad) pad.Unload();
        };
        return pad;
    }

    static BossGiantRocketPunch Build(Kit kit, Transform boss, Transform joint, FistLook look)
    {
        var o = kit.Put("RocketPunch", default);
        o.Transform.Pose = joint.Pose;
        o.Transform.LocalScale = new Vector3(look.Scale);
        var body = o.Add(new Body { Mass = MassKg, IsKinematic = true });
        var model = o.Child("Model");
        // Comes before the finger targets, which look up Finger1 and Tip1, and before the punch
        // asks the model for the animator that is added here.
        var hand = AddHand(model, look);
        AddFingerTargets(model);
        // Starts disabled, so the beacon's arrowheads stay hidden until the grabbable is enabled.
        var grabbable = o.Add(new Grabbable { _Rigidbody = body, _IsEnabled = false, _EmissionEnabled = false });
        MagnetTuning.Tune(grabbable);
        o.Add(new LooseFistBeacon(grabbable, kit.Put("FistBeacon", default, 0, kit.AddArrowheads)));
        // The parts are laid out along local x: the threat sits at -1, by the knuckles, and the
        // exhaust at +1, behind the cuff. The root's scale applies to the collider too, so a
        // look.Scale of 1.5 makes its 1.7 m length 2.55 m.
        var punch = o.Add(new BossGiantRocketPunch
        {
            _ShootParent = kit.Root.Transform,
            _BossTransform = boss,
            _RocketPunchJointTransform = joint,
            _Rigidbody = body,
            _Grabbable = grabbable,
            _PunchCollider = o.Child("Collider", c => c.Layer = Const.LayerPointableBullet).Add(new BoxCollider { Size = Size }),
            _ThreatObject = o.Child("Threat", t => t.Transform.LocalPosition = -Vector3.UnitX)
                .Add(new PartnerThreatObject { ThreatValue = 80, _ReactionDistance = 14 }),
            _RotationOffset = ForwardEuler,
            _PunchModel = model,
            _HandRenderer = hand,
            _Animator = model.Get<Animator>()!,
            _FlyEffect = o.Child("Exhaust", AddExhaust),
            // From a screen it falls by less than a metre.
            _FallSoundVelocityThreshold = 3,
            _RocketPunchHitEffect = new Template("PunchHit", AddHitBurst),
            _RemoveEffectDataList = [DissolveCover.Build(hand, look.Glaze).Vanishing],
            _RemoveEffectTimeSetting = new(CoverDuration: 1.5f, ParticleStartTime: 0.7f, ParticleDuration: 1.5f),
        });
        o.Add(new StrayPunchRecall(punch));
        return punch;
    }

    static ModelRenderer AddHand(SceneObject o, FistLook look)
    {
        var animator = o.Add<Animator>();
        var renderer = o.Add(new ModelRenderer { Materials = [BossBuilder.Skin] });
        var palm = Bone("Palm", null, default, m => AddPalm(m, look));
        for (var i = 0; i < FingerCount; i++)
        {
            // With i from 0 to 3 the fingers sit at y 0.45, 0.15, -0.15 and -0.45, centred on the
            // palm. Each tip starts 0.58 along a finger that is 0.62 long, so the two overlap.
            // Another FingerCount would need new spacing.
            var finger = Bone($"Finger{i}", palm, new(-0.62f, 0.45f - 0.3f * i, -0.26f), m => AddPhalanx(m, look, 0.62f));
            Bone($"Tip{i}", finger, new(-0.58f, 0, 0), m => AddPhalanx(m, look, 0.5f));
        }
        Bone("Thumb", palm, new(0.05f, 0.56f, 0.2f), m => AddPhalanx(m, look, 0.72f));
        animator.Controller = Hand;
        return renderer;

        Transform Bone(string name, Transform? parent, Vector3 at, Action<MeshBuilder> shape)
        {
            var bone = animator.Bone(name, parent, at);
            renderer.Parts.Add(new ModelPart(new MeshBuilder().Vary(0.05f).With(shape).Build(name), bone));
            return bone;
        }
    }

    /// <summary>
    /// Lets a hand also catch the fist by its outstretched fingers. Only pointers meet these colliders, and they are bodies of their own,
    /// so that they don't shift the fist's centre of mass.
    /// </summary>
    static void AddFingerTargets(SceneObject model)
    {
        // One finger's targets serve the whole row. Finger1 sits at y 0.15 and its box is shifted
        // by -0.15, so the box's height of 1.2 reaches from -0.6 to 0.6 across the palm, and the
        // outer fingers end at 0.59. As children of the bones, the targets curl with the fingers.
        foreach (var (bone, length) in (ReadOnlySpan<(string, float)>)[("Finger1", 0.66f), ("Tip1", 0.56f)])
            model.Transform.Find(bone)!.Object.Child("Target", target =>
            {
                target.Layer = Const.LayerChargerLv2;
                target.Add(new Body { IsKinematic = true });
                target.Add(new BoxCollider { Center = new Vector3(-length / 2, -0.15f, 0), Size = new Vector3(length, 1.2f, 0.34f) });
            });
    }

    /// <summary>The palm, and a flared cuff with the nozzle in it.</summary>
    static void AddPalm(MeshBuilder m, FistLook look)
    {
        // Turns the builder's y axis to +x, so heights in the shapes that use it run away from the
        // knuckles. The cuff starts at x 0.25 and is 0.58 high, which ends it at 0.83, where the
        // dark disc sits.
        var backwards = new Vector3(0, 0, -90);
        m.Paint(look.Glaze).At(-0.15f, 0, -0.06f).Box(new Vector3(1, 1.2f, 0.78f), 0.16f);
        m.Paint(look.Trim).At(-0.18f, 0, -0.44f, Kit.FaceFront).Prism(6, 0.3f, 0.07f, 0.03f);
        m.Paint(look.Cuff).At(0.25f, 0, 0, backwards).Lathe(10, new(0.44f, 0), new(0.5f, 0.25f), new(0.64f, 0.58f));
        SpiritShapes.AddRing(m.Paint(look.Trim).At(0.8f, 0, 0, backwards), 0.6f, 0.16f, 0.14f, 10);
        m.Paint(Palette.Ink).At(0.83f, 0, 0, backwards).Prism(10, 0.5f, 0.03f);
    }

    static void AddPhalanx(MeshBuilder m, FistLook look, float length)
    {
        // Reaches from the joint along -x, so that turning the bone swings the phalanx about its
        // end. At 0.28 high against a finger spacing of 0.3, neighbours stay 0.02 apart. The
        // sphere covers the joint as it bends.
        m.Paint(look.Glaze).At(-length / 2, 0, 0).Box(new Vector3(length, 0.28f, 0.34f), 0.07f);
        m.Paint(look.Trim).At(0, 0, 0).Sphere(0.2f, 6);
    }

    static void AddExhaust(SceneObject o)
    {
        o.Transform.LocalPosition = Vector3.UnitX;
        var flames = ScrapEffects.AddStream(o, BulletModel.Hostile, rate: 55, capacity: 60, speed: 2.5f, size: 0.7f);
        flames.Extent = new Vector3(0.3f);
        o.Add(new PointLight { Color = BulletModel.Hostile, Range = 7 });
    }

    static void AddHitBurst(SceneObject o)
    {
        o.Transform.LocalPosition = -Vector3.UnitX;
        // Plays by itself when the object is enabled, so whatever spawns the template needn't
        // start it.
        ScrapEffects.AddBurst(o, Palette.PaleGold, count: 30, speed: 11, size: 0.45f).PlaysOnEnable = true;
        o.Add<InactiveOnParticleSystemStopped>();
    }

    static Animator BuildPortal(SceneObject o, FistLook look)
    {
        o.SetActive(false);
        var animator = o.Add<Animator>();
        var m = new MeshBuilder().Paint(Palette.Ink).At(0, 0, 0, Kit.FaceFront).Prism(12, 1.3f, 0.02f);
        SpiritShapes.AddRing(m.Paint(BulletModel.Hostile, glow: 1), 1.3f, 0.14f, 0.08f, 12).Paint(look.Trim, glow: 0.6f);
        // Twelve spikes at steps of 30° stand outside the ring. Each runs from 1.45 to 1.95 from
        // the centre and is thickest at 1.6.
        for (var i = 0; i < 12; i++) m.At(0, 0, 0, new Vector3(0, 0, i * 30)).Lathe(4, new(0, 1.45f), new(0.1f, 1.6f), new(0, 1.95f));
        animator.Bone("Ring").Object.AddShadowlessMesh(m.Build("PunchPortal"), SpiritElement.Shine);
        animator.Controller = Portal;
        return animator;
    }

    static AnimatorController BuildHandController()
    {
        var controller = new AnimatorController("RocketPunch").Triggers("ToPar", "ToGoo", "Reset");
        var layer = controller.Layer("Base Layer");
        layer.State("gooLoop", new AnimationClip(1, p => Curl(p, 1, twitch: 0)).Looping()).To("parLoop").When("ToPar").Over(0.4f);
        layer.State("parLoop", new AnimationClip(1.6f, p => Curl(p, 0.6f, twitch: 0.1f)).Looping())
            .To("gooLoop").When("ToGoo").Over(0.25f);
        layer.AnyState.To("gooLoop").When("Reset").Over(0);
        return controller;

        // An amount of 1 is a closed fist. At 0.6, before the twitch, a finger turns 51.6°, its
        // tip 57.6°, and the thumb 13.2° and -22°. The delay grows by 0.15 per finger, so the
        // twitch runs along the row instead of moving the fingers together.
        static void Curl(PoseWriter p, float amount, float twitch)
        {
            for (var i = 0; i < FingerCount; i++)
            {
                var curl = amount + twitch * p.Wave(delay: 0.15f * i);
                p.Rotate(Fingers[i], 0, 86 * curl);
                p.Rotate(Tips[i], 0, 96 * curl);
            }
            p.Rotate("Thumb", 0, 22 * amount, -55 * (1 - amount));
        }
    }

    static AnimatorController BuildPortalController()
    {
        var controller = new AnimatorController("PunchPortal").Triggers("Disable");
        var layer = controller.Layer("Base Layer");
        layer.State("opening", new AnimationClip(0.5f, p => p.Scale("Ring", Easing.EaseOutBack(0, 1, p.Phase)))).To("open");
        // Turns 72° a second. The loop ends at 360°, which looks the same as its start, so no jump
        // shows.
        layer.State("open", new AnimationClip(5, p => p.Rotate("Ring", 0, 0, 360 * p.Phase)).Looping());
        layer.State("closed", new AnimationClip(1, p => p.Scale("Ring", 0)));
        layer.AnyState.To("closed").When("Disable").Over(0.6f);
        return controller;
    }

    /// <summary>A punch drops on the far side of its wall, so arrowheads turn above the wall until it is picked up.</summary>
    sealed class LooseFistBeacon(Grabbable grabbable, SceneObject arrowheads) : Component
    {
        const float RiseMetres = 2;

        protected override void Step()
        {
            arrowheads.SetActive(grabbable is { IsEnabled: true, IsBeingGrabbed: false });
            arrowheads.Transform.Position = Transform.Position + Vector3.UnitY * RiseMetres;
        }

        /// <summary>
        /// The arrowheads are a separate object, so they would stay visible when the fist is
        /// switched off. Alive covers the case that they were destroyed first.
        /// </summary>
        protected override void OnDisable() => arrowheads.Alive()?.SetActive(false);
    }

    /// <summary>A punch that misses can end up with the partner inside its turning circle, and would then orbit her for ever.</summary>
    sealed class StrayPunchRecall(BossGiantRocketPunch punch) : Component
    {
        const float MaxFlightSeconds = 8;

        protected override void Step()
        {
            // Only time spent in Flying counts, and the limit has to be exceeded, not just
            // reached. The punch is sent back as a miss.
            if (punch is { Enabled: true, State: BossGiantRocketPunch.PunchState.Flying, CurrentStateTime: > MaxFlightSeconds })
                punch.ReturnRocketPunch(isHitPartner: false);
        }
    }
}
