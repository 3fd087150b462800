namespace Content;

// What wants the partner to come along.
public sealed partial class Kit
{
    /// <summary>
    /// A round stone with a hollow for the fetters. It activates others as long as they lie in it, so nobody gets on without the partner.
    /// </summary>
    public SceneObject Seal(Vector3 at, params SceneObject[] others) => Put("Seal", at, 0, o =>
    {
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.8f).Prism(16, 1.25f, 0.06f, 0.02f);
            AddHollow(m.From(new Vector3(0, 0.05f, 0)));
        });
        var sign = ShowHollowSign(o, 0.085f);
        var machine = o.Add<StateMachine>(m =>
        {
            m.State("Empty").On("LAID", "Laid");
            m.State("Laid", new ActivateObject { Object = sign, Active = false }, Sound(o, "SE_MAP_FETTERS_SET_ON_GOAL"), Tell(Activate, others)).On("LIFTED", "Lifted");
            m.State("Lifted", new ActivateObject { Object = sign }, Tell(Deactivate, others)).Then("Empty");
        });
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = Trigger(o, new Vector3(0, 0.7f, 0), new Vector3(2, 1.4f, 2)),
            _FitTargetName = "Fetters",
            _OnPostFitEvent = () => machine.Send("LAID"),
            _OnFittedRemoved = () => machine.Send("LIFTED"),
        });
    });

    /// <summary>
    /// Lamps on both sides of a door of that width. Each is lit while its own riddle is solved, and all of them together open the door for good.
    /// </summary>
    public SceneObject[] Locks(Vector3 at, float width, SceneObject door, int count = 2)
    {
        var counter = Put("Count", at).Add<StateMachine>(m =>
        {
            for (var i = count; i > 0; i--) m.State($"Left{i}").On("LIT", $"Left{i - 1}").On("OUT", $"Left{Math.Min(i + 1, count)}");
            m.State("Left0", Tell("OPEN", m.Object), Tell(Activate, [door]));
        });
        return [.. Enumerable.Range(0, count).Select(i => Put("Lock", at + new Vector3((i % 2 * 2 - 1) * (width / 2 + 0.9f + i / 2 * 0.8f), 0, -0.7f), 0, o =>
        {
            const float Height = 2.3f;
            Solid(o, new Vector3(0, Height / 2, 0), new Vector3(0.2f, Height, 0.2f));
            Show(o, m =>
            {
                m.Paper(look.Stone * 0.75f).Prism(6, 0.22f, 0.14f, 0.03f).Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.05f, Height);
                m.At(0, Height + 0.06f, -0.16f).Box(new Vector3(0.06f, 0.06f, 0.5f), 0.015f);
            });
            var paper = o.Child("Paper", p => p.Transform.LocalPosition = new Vector3(0, Height - 0.3f, -0.34f));
            var lamp = AddLight(paper, "Lock", m => m.Lathe(8, new(0.09f, -0.24f), new(0.2f, -0.13f), new(0.22f, 0), new(0.2f, 0.13f), new(0.09f, 0.24f)));
            lamp.Values.Set("_EmissionScale", Dark);
            o.Add<StateMachine>(m =>
            {
                m.State("Dark").On(Activate, "Lit");
                m.State("Lit", Sound(o, "SE_MAP_LAMP"), Light(paper, 1), Tell("LIT", counter.Object)).On(Deactivate, "Out").On("OPEN", "Done");
                m.State("Out", Light(paper, Dark), Tell("OUT", counter.Object)).Then("Dark");
                m.State("Done");
            });
            o.Transform.SetParent(counter.Transform);
        }))];
    }

    static void AddHollow(MeshBuilder m)
    {
        m.Lacquer(Palette.Ink).Prism(16, 1, 0.03f, 0.01f).Lacquer(Palette.Gold).At(0, 0.02f, 0);
        SpiritShapes.AddRing(m, 0.72f, 0.04f, 0.03f, 24);
    }

    /// <summary>What glows in a hollow where the fetters are wanted.</summary>
    SceneObject ShowHollowSign(SceneObject o, float height) => o.Child("Sign", s =>
    {
        s.Transform.LocalPosition = new Vector3(0, height, 0);
        AddLight(s, "Seal", m =>
        {
            for (var i = 0; i < 4; i++)
            {
                var place = Maths.Euler(0, i * 90, 0).Forward() * 0.5f;
                m.At(place.X, 0, place.Z, new Vector3(0, i * 90, 0)).Box(new Vector3(0.34f, 0.02f, 0.1f), 0.008f);
            }
        });
    });

    /// <summary>
    /// An elevator that goes when the player and the fetters are both in its cage and the partner is with them, up and down again.
    /// She may come out a few steps beside the cage.
    /// </summary>
    public SceneObject Lift(Vector3 at, float rise, float ahead, float yaw = 0)
    {
        // It is dark by then, and nobody can have left again.
        const float Departure = 0.6f;
        var elevator = Elevator(at, rise, yaw, ahead);
        elevator.Get<Elevator>()!._CageObject.Child("Riders", r =>
        {
            Trigger(r, new Vector3(0, 1, 0), new Vector3(2.2f, 1.8f, 2.2f));
            Show(r, m => AddHollow(m.From(new Vector3(0, CageFloor, 0))));
            ShowHollowSign(r, CageFloor + 0.035f);
            r.Add<StateMachine>(m =>
            {
                m.State("Below", new WaitForAll { SendEvent = "ABOARD" }).On("ABOARD", "Rise");
                m.State("Rise", Tell(Activate, [elevator]), new WaitTime { Seconds = Departure }).Then("Arrived");
                m.State("Arrived", Leaving()).On("LEFT", "Above");
                m.State("Above", new WaitForAll { SendEvent = "ABOARD" }).On("ABOARD", "Sink");
                m.State("Sink", Tell(Deactivate, [elevator]), new WaitTime { Seconds = Departure }).Then("Back");
                m.State("Back", Leaving()).On("LEFT", "Below");
            });
        });
        return elevator;

        static AdvancedTriggerEvent Leaving() => new() { Trigger = ContactKind.Exit, OnlyPlayer = true, SendEvent = "LEFT" };
    }
}

/// <summary>Waits until player and fetters have been in a trigger together for a moment, nobody carries them, and the partner has come near.</summary>
sealed class WaitForAll : FsmAction
{
    /// <summary>In seconds and metres. She stops two steps before the fetters.</summary>
    const float Moment = 0.8f, NearEnough = 2.8f;

    /// <summary>A contact that is older, in seconds, is over.</summary>
    const float Fresh = 0.1f;

    [Names(Named.Event)] public string? SendEvent;

    float _player, _fetters, _together;

    public override void Enter()
    {
        _player = float.NegativeInfinity;
        _fetters = float.NegativeInfinity;
        _together = 0;
    }

    public override void OnTrigger(ContactKind kind, Collider other)
    {
        if (kind == ContactKind.Exit) return;
        if (other.Object.Layer == Const.LayerPlayer) _player = Clock.Now;
        else if (other.Object.Layer == Const.LayerFetters && other.Object.GetAbove<Grabbable>()?.IsBeingGrabbed != true) _fetters = Clock.Now;
    }

    public override void Step()
    {
        var areAll = Partner.IsExists && Clock.Now - MathF.Min(_player, _fetters) < Fresh
            && Vector3.Distance(Partner.Instance.Transform.Position, Owner.Transform.Position) < NearEnough;
        _together = areAll ? _together + Clock.Delta : 0;
        if (_together >= Moment) Finish(SendEvent);
    }
}
