namespace Content;

/// <summary>
/// Builds what every boss has: a rigid-part model with its animator, spirit colliders, cores, target beam, hit flash, dissolve, light
/// ball, death cut-scene and the frame of its state machine. <c>BirdModel</c> is an example.
/// </summary>
public sealed class BossBuilder
{
    /// <summary>Takes its colours from the vertices and shows the hit flash. Renderers of other flashing parts can use it too.</summary>
    public static readonly Material Skin = new("Boss", Color.White) { Shader = "Boss" };

    readonly BossBase _boss;
    readonly ModelRenderer _renderer;

    /// <summary>Adds the boss component to the object, whose origin is between the boss's feet. With an outfit, it is a figure.</summary>
    public BossBuilder(SceneObject o, BossBase boss, FigureOutfit? figure = null)
    {
        _boss = o.Add(boss);
        o.Layer = Const.LayerBoss;
        boss._SpiritCollisionController = AddSpiritReceiver(o);
        boss._BarrierInvoker = o.Add<SpiritBarrierInvoker>();
        // The reach spans any arena, so that her gaze always shows where the boss is.
        boss._ThreatObject = o.Child("Threat", t => t.Transform.LocalPosition = 2 * Vector3.UnitY)
            .Add(new PartnerThreatObject { ThreatValue = 1, _ReactionDistance = 45, NotCancelTalkAction = true });
        var model = o.Child("Model");
        boss._Animator = figure == null ? model.Add<Animator>() : Figure.Add(model, figure);
        boss.AnimationEventListener = model.Add<AnimationEventListener>();
        _renderer = model.Get<ModelRenderer>() ?? model.Add(new ModelRenderer { Materials = [Skin] });
    }

    public SceneObject Object => _boss.Object;
    public Animator Animator => _boss._Animator;

    /// <summary>Lets spirits hit the colliders on the object and below it, without pushing it.</summary>
    public static SpiritCollisionController AddSpiritReceiver(SceneObject o) =>
        o.Add(new SpiritCollisionController { _Rigidbody = o.Add(new Body { IsKinematic = true }), _ForceScale = 0 });

    /// <summary>An attack that frightens the partner more than its boss does.</summary>
    public static PartnerThreatObject AttackThreat(float distance) =>
        new() { ThreatValue = 3, _ReactionDistance = distance, UseTurn = true };

    /// <summary>Creates a bone of the body's animator, with a shape if one is given.</summary>
    public Transform Bone(string name, Transform? parent, Vector3 at, Action<MeshBuilder>? shape = null, Vector3 euler = default)
    {
        var bone = Animator.Bone(name, parent, at, Maths.Euler(euler));
        if (shape != null) AddShape(bone, shape);
        return bone;
    }

    /// <summary>Adds a shape that follows any transform. All shapes are drawn in one call, and flash and dissolve together.</summary>
    public void AddShape(Transform bone, Action<MeshBuilder> shape)
    {
        var mesh = new MeshBuilder((uint)_renderer.Parts.Count + 1).Vary(0.05f).With(shape).Build(bone.Object.Name);
        _renderer.Parts.Add(new ModelPart(mesh, bone));
    }

    /// <summary>Adds a collider at which spirits count as body hits, on a new child of the bone.</summary>
    public T AddCollider<T>(Transform bone, T collider, string name = "Collider") where T : Collider
    {
        bone.Object.Child(name, c => c.Layer = Const.LayerBoss).Add(collider);
        _boss._BodyColliders = [.. _boss._BodyColliders, collider];
        return collider;
    }

    /// <summary>Lets the boss turn its head, and a little its spine, to the targets of its look-at system.</summary>
    public AdvancedLookAtIK AddLookAt(Transform head, params Transform[] spine)
    {
        var model = Animator.Object;
        var ik = model.Add<AdvancedLookAtIK>();
        ik.solver.SetChain(spine, head, [], model.Transform);
        ik.solver.headWeightX = ik.solver.headWeightY = 0.8f;
        ik.solver.bodyWeightX = ik.solver.bodyWeightY = 0.25f;
        // The manager's default speeds suit a figure of human size.
        var manager = model.Add(new IKManager { _AdvancedLookAtIK = ik, LookPointSpeed = new(10, 20, 40), SmoothLookAtOwner = head });
        _boss.LookAtSystem = Object.Add(new LookAtSystem { _IKManager = manager });
        return ik;
    }

    /// <summary>Adds the boss's target beam. Its object also serves as the launch point of bullets.</summary>
    public Transform AddTargetBeam(Transform bone, Vector3 at)
    {
        var muzzle = bone.Object.Child("Muzzle", m => m.Transform.LocalPosition = at);
        _boss.TargetBeamController = TargetBeamModel.Build(muzzle);
        return muzzle.Transform;
    }

    /// <summary>Asks the map for a pool of homing bullets that a spirit can shoot down.</summary>
    public void OrderHomingBullets(string id, int count) =>
        Object.Add(new BulletOrder(id, BulletModel.Homing(canBeShotDown: true), count));

    /// <summary>Completes the model once it has all its shapes. The light ball appears at <paramref name="heart"/>.</summary>
    public void Finish(AnimatorController controller, Color scraps, Transform heart)
    {
        Animator.Controller = controller;
        _boss._HitEffect = new BossHitEffect
        {
            _Meshes = [_renderer],
            _CoreDamageEffectColor = Color.Hex("#FF7A4A"),
            _StunEffectColor = Color.Hex("#C9E4FF"),
        };
        _boss._RemoveEffectController = AddDissolve(_renderer, scraps);
        _boss._LightBall = LightBallModel.Build(heart.Object.Child("LightBall"));
        heart.Object.Child("Steam").Add(new BossSteam(_boss, _renderer));
    }

    /// <summary>Makes a renderer dissolvable, with scraps large enough to be seen across an arena.</summary>
    public static BossRemoveEffectController AddDissolve(Renderer renderer, Color? scraps)
    {
        var cover = DissolveCover.Build(renderer, scraps);
        if (cover.Particles?._ParticleSystem is { } particles)
        {
            particles.SizeFactor = 4;
            particles.Life = new(1.5f, 3);
        }
        return renderer.Object.Add(new BossRemoveEffectController { _EffectDataList = [cover.Vanishing] });
    }

    /// <summary>
    /// The usual death: the animator trigger "Death", the cores breaking after 4 s, then the body dissolving.
    /// Returns the sequence, for more clips and signals.
    /// </summary>
    public Sequence AddDeath()
    {
        const float BreakSeconds = 4, DissolveSeconds = 5;
        var death = AddDeath(new Sequence("Death").Signal(0, () => Animator.SetTrigger("Death")));
        death.Track<CommonTracks.ShowBossCoreBreakEffectTrack>()
            .At(0, BreakSeconds, new ShowBossCoreBreakEffect { _Boss = _boss, _BreakCoreTime = BreakSeconds });
        death.Track<CommonTracks.ShowBossRemoveEffectTrack>().At(BreakSeconds, DissolveSeconds, new ShowBossRemoveEffect { _Boss = _boss });
        return death;
    }

    /// <summary>A death of the boss's own. The fight is won when the sequence ends.</summary>
    public Sequence AddDeath(Sequence death)
    {
        _boss._DeathTimeline = Object.Child("Death", d => d.SetActive(false)).Add(new Director { Sequence = death, PlayOnActivate = true });
        return death;
    }

    /// <summary>
    /// Adds the boss's state machine, with the states for entrance, battle start and death. The fight begins in the state "Fight", which
    /// <paramref name="fight"/> must add. <paramref name="dead"/> are further actions of the state "Dead". The variable
    /// "BossAnimator" holds the object for animator actions.
    /// </summary>
    public StateMachine AddGraph(Action<StateMachine> fight, params FsmAction[] dead) => _boss._BossFsm = Object.Add<StateMachine>(m =>
    {
        m.Title = "Boss";
        m.State("Entry", new BossGetAnimator { Boss = Object, BossAnimator = m.Var<SceneObject?>("BossAnimator") },
            new BossEntryAction { Boss = _boss }).Then("WaitEntry");
        m.State("WaitEntry", new BossWaitEntryAction { Boss = _boss }).Then("WaitPicture");
        // After a retry or a skipped entrance the picture is still black, and the player would miss how the boss is fought.
        m.State("WaitPicture", new Check(static () => !ScreenFade.HidesPicture) { YesEvent = "VISIBLE", EveryFrame = true })
            .On("VISIBLE", "StartBattle");
        m.State("StartBattle", new BossStartBattle { Boss = _boss }).Then("Fight");
        fight(m);
        var deadState = m.State("Dead", [new BossDeadAction { Boss = _boss }, .. dead]);
        m.On(BossBase.DieEventName, "Dead");
        // No late stun, guard or damage event may pull the boss out of its death.
        foreach (var name in m.GlobalTransitions.Keys) deadState.On(name, null);
    });
}
