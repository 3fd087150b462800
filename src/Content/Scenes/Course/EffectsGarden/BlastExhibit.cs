using CommonTracks;
using Game.Effect;
using static Content.EffectsGarden;

namespace Content;

/// <summary>The button bursts a cairn and dissolves the statue beside it. Both return after a while.</summary>
static class BlastExhibit
{
    static readonly Template Puff = new("Puff", o =>
    {
        var scraps = o.Add(new ParticleSystem
        {
            Materials = [Surfaces.InkedScraps],
            Shape = EmitterShape.Sphere,
            Rate = 0,
            Burst = 40,
            Loops = false,
            Duration = 0.1f,
            Speed = new(2, 6),
            Size = new(0.15f, 0.35f),
            SizeOverLife = Curve.Linear(0, 1, 1, 0),
            Drag = 3,
            Color = Palette.PaleGold,
        });
        o.Add(new DestroyOnParticleSystemStopped { _Target = scraps.Object });
    });

    /// <summary>Deletes its parent after three seconds, in case nothing else has.</summary>
    static readonly Template Timeout = new("Timeout", o =>
    {
        o.Tag = AttachDeleteManager.DeleteManagerTag;
        o.Add<StateMachine>(m =>
        {
            m.State("Wait", new WaitTime { Seconds = 3 }).Then("Delete");
            m.State("Delete", new AdvancedDestroyObject { SourceObject = o.Transform.Parent?.Object });
        });
    });

    public static void Build(Kit kit)
    {
        var cairn = kit.Put("Cairn", new(-1.2f, 0, 5));
        var stones = Enumerable.Range(0, 6).Select(i => AddStone(kit, cairn, i).Get<Renderer>()).ToArray();
        cairn.Add(new RenderableCollectionRoot { _Renderers = stones });
        var rubble = AddRubble(kit, cairn.Transform.LocalPosition);
        var statue = kit.Statue(new(1.6f, 0, 4.4f), yaw: 180);
        var cover = MakeRemovable(statue);

        AddControl(kit, m =>
        {
            var puff = m.Var<SceneObject?>("Puff");
            m.State("Whole", new SetRenderingOn { TargetRenderableCollection = cairn }).On(Press, "Burst");
            m.State("Burst",
                new SetRenderingOn { TargetRenderableCollection = cairn, On = false },
                new Call(rubble.Show),
                new CreateEffect { SourceObject = Puff, ParentObject = cairn, SpawnLocalPosition = Vector3.UnitY, StoreEffect = puff },
                new AttachDeleteManager { Target = puff, DeleteManager = Timeout },
                new ShowObjectRemoveEffect { Target = statue },
                Kit.PlaySound(cairn, "SE_MAP_GONG"),
                new WaitTime { Seconds = 5 }).Then("Return");
            m.State("Return", new Call(() => rubble.Hide(immediately: false)), new Call(Reappear), new WaitTime { Seconds = 2 })
                .Then("Whole");
        });

        void Reappear()
        {
            cover.Vanishing.Revert();
            Timers.Run(statue, ObjectCoverEffectController.Animate([cover.Appearing], new(2, 1, 1), cover.Appearing.Revert));
        }
    }

    /// <summary>Stones are stacked three, two and one. Each has a parent that marks its place.</summary>
    static SceneObject AddStone(Kit kit, SceneObject parent, int index)
    {
        var row = index < 3 ? 0 : index < 5 ? 1 : 2;
        var x = (index - (row == 0 ? 1 : row == 1 ? 3.5f : 5)) * 0.62f;
        return parent.Child("Place", p => p.Transform.LocalPosition = new Vector3(x, 0.3f + row * 0.52f, 0))
            .Child("Stone", o => kit.AddSharedMesh(o, "CairnStone", m => m.Paper(kit.Palette.Stone * 0.7f).Sphere(0.33f, 7, 0.12f)));
    }

    /// <summary>Loose copies of the stones, which fly apart when shown and shrink away when hidden.</summary>
    static EffectController AddRubble(Kit kit, Vector3 at) => kit.Put("Rubble", at).Add<EffectController>(effect =>
    {
        var o = effect.Object;
        var bodies = new List<Body>();
        for (var i = 0; i < 6; i++)
        {
            var stone = AddStone(kit, o, i);
            stone.Add(new SphereCollider { Radius = 0.28f });
            stone.Add(new RandomRotationScript { _CubicRandom = true });
            bodies.Add(stone.Add(new Body { Mass = 2, AngularDrag = 4 }));
        }
        o.Child("Blast", b => b.Transform.LocalPosition = new Vector3(0, -0.6f, -0.2f)).Add(new EffectPhysicsAddExplosionForce
        {
            _TriggerMode = EffectPhysicsAddExplosionForce.TriggerMode.OnEnable,
            _ResetPositionsOnDisable = true,
            _Targets = bodies,
            _Force = 900,
            _Radius = 5,
            _RandomAngleForce = 8,
        });
        var shrink = new Sequence("Shrink").WithDuration(2);
        shrink.Track<CurveTrack>().At(0, 0.9f, new CurveClip(Curve.Ease(0, 1, 0.9f, 0.02f), Scale));
        effect._EndTimeline = o.Child("End").Add(new Director { Sequence = shrink });
        effect._HideTime = 0.95f;
        effect._EndTimeline.Stopped += () => Scale(1);

        void Scale(float size) => bodies.ForEach(body => body.Transform.LocalScale = new Vector3(size));
    });

    static DissolveCover MakeRemovable(SceneObject o)
    {
        var cover = DissolveCover.Build(o.Get<MeshRenderer>()!, scraps: Palette.Paper);
        var sequence = new Sequence("Dissolve");
        sequence.Track<ObjectRemoveEffectTrack>().At(0, ObjectRemoveEffectPlayable.DefaultDuration, cover.Clip);
        var director = o.Add(new Director { Sequence = sequence });
        var machine = o.Add<StateMachine>(m =>
        {
            m.State("Idle").On(ObjectRemoveController.RemoveEventName, "Dissolve");
            m.State("Dissolve", new Call(director.Play)).Then("Idle");
        });
        o.Add(new ObjectRemoveController { _Fsm = machine, _EffectData = [cover.Vanishing] });
        return cover;
    }
}
