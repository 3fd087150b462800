namespace Content;

// What moves when it is activated, and what activates it.
public sealed partial class Kit
{
    public const string Activate = GimmickActivator.ActivateEventName, Deactivate = GimmickActivator.DeactivateEventName;

    /// <summary>How high one stands in a lift's cage.</summary>
    const float CageFloor = 0.12f;

    /// <summary>The heights of the two bars on each side of a lift's cage.</summary>
    static readonly float[] CageBars = [0.5f, 1];

    /// <summary>Two leaves that slide apart when the door is activated.</summary>
    public SceneObject Door(Vector3 at, float width = 2.6f, float height = 2.8f, float yaw = 0) => Put("Door", at, yaw, o =>
    {
        foreach (var side in Sides) Solid(o, new Vector3(side * (width / 2 + 0.2f), height / 2, 0), new Vector3(0.4f, height, 0.5f));
        Show(o, m => AddDoorway(m, width, height));
        SceneObject[] leaves = [.. Sides.Select(side => o.Child("Leaf", leaf =>
        {
            leaf.Transform.LocalPosition = new Vector3(side * width / 4, 0, 0);
            Move(leaf, new Vector3(0, height / 2, 0), new Vector3(width / 2, height, 0.14f));
            ShowAlike(leaf, $"Leaf {width} {height} {side}", m => AddLeaf(m, width / 2, height, -side));
        }))];
        AddMachine(o, Slide(width * 0.73f), Slide(width / 4));

        FsmAction[] Slide(float apart) => [Sound(o, "SE_MAP_DOOR"), .. leaves.Select((leaf, i) => Glide(leaf, new Vector3(Sides[i] * apart, 0, 0), 1.6f))];
    });

    /// <summary>A slab that sinks into the ground, by activation or by a timetable. Those who plan their ways don't mind one that is timed.</summary>
    public SceneObject Shutter(Vector3 at, float width = 2, float height = 1.8f, float yaw = 0, bool isTimed = false) => Put("Shutter", at, yaw, o =>
    {
        Show(o, m => m.Paper(Palette.Ink).At(0, 0.02f, 0).Box(new Vector3(width + 0.3f, 0.08f, 0.7f), 0.03f));
        var slab = o.Child("Slab", s =>
        {
            Move(s, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.3f), barsWays: !isTimed);
            ShowAlike(s, $"Slab {width} {height}", m =>
            {
                m.Paper(look.Stone * 0.9f).At(0, height / 2, 0).Box(new Vector3(width, height, 0.3f), 0.05f);
                m.Lacquer(look.Accent).At(0, height - 0.25f, 0).Box(new Vector3(width * 0.86f, 0.12f, 0.34f), 0.02f);
            });
        });
        FsmAction open = Glide(slab, new Vector3(0, -height - 0.2f, 0), 0.5f), shut = Glide(slab, Vector3.Zero, 0.35f);
        var machine = AddMachine(o, [open], [shut]).On("ON", "TurnOn").On("OFF", "TurnOff");
        o.Add(new ShutterBox { _MoveLogicFSM = machine });
    });

    /// <summary>Shutters side by side that open and close by their timetables.</summary>
    public SceneObject ShutterRow(Vector3 at, float width, float height, float yaw, params string[] timetables) => Put("ShutterRow", at, yaw, o =>
    {
        var row = new Kit(o, look, seed);
        ShutterBox[] boxes = [.. timetables.Select((_, i) => row.Shutter(new((i - (timetables.Length - 1) / 2f) * width, 0, 0), width - 0.1f, height, isTimed: true).Get<ShutterBox>()!)];
        o.Add(new ShutterBoxManager { _ShutterBoxSO = Tables.Get<ShutterBoxSO>("shutters"), _ShutterBoxList = boxes });
        o.Add<StateMachine>(m => m.State("Begin", [.. boxes.Select((box, i) => new ShutterBoxSetAutoControl { ShutterBoxObject = box.Object, Id = timetables[i] })]));
    });

    /// <summary>
    /// A cage that takes its riders up by a height when it is activated, and down again. It can end some metres ahead, on the ground there.
    /// </summary>
    public SceneObject Elevator(Vector3 at, float rise, float yaw = 0, float ahead = 0) => Put("Elevator", at, yaw, o =>
    {
        var cage = o.Child("Cage", c =>
        {
            c.Tag = Const.TagGround;
            Solid(c, new Vector3(0, CageFloor / 2, 0), new Vector3(2.6f, CageFloor, 2.6f));
            // One can point between the bars at what has come along.
            foreach (var side in Sides)
                foreach (var y in CageBars) Solid(c, new Vector3(side * 1.2f, y, 0), new Vector3(0.08f, 0.08f, 2.4f));
            ShowAlike(c, "Cage", AddCage);
        });
        var up = o.Child("Up", u => u.Transform.LocalPosition = new Vector3(0, rise, ahead));
        // Who slips out while it grows dark is taken along all the same, and not left in the air.
        var place = cage.Child("Place", p => p.Transform.LocalPosition = new Vector3(0, CageFloor, -0.7f));
        var elevator = o.Add(new Elevator { _CageObject = cage, _UpLocator = up, _PlayerLocator = place.Transform });
        AddMachine(o, [new ElevatorMoveUp { Target = elevator }], [new ElevatorMoveDown { Target = elevator }]);
    });

    /// <summary>An isle that glides to another place when it is activated; then the ground is walked anew. What stands on it wants a kit of its own.</summary>
    public SceneObject MovingIsle(Vector3 at, Vector3 to, float width, float depth, SceneObject? surface = null, float seconds = 6) => Put("MovingIsle", at, 0, o =>
    {
        o.Tag = Const.TagGround;
        ShowApart(o, m => o.Add(new HullCollider { Mesh = new IsleShape(m, look, width, depth).Build() }));
        o.Add(new FloatingIsland { _EffectRoots = [o.Child("Dust", d => AddDust(d, width, depth))] });
        var goal = Put("Dock", to);
        o.Add<StateMachine>(m =>
        {
            m.State("Far").On(Activate, "Move");
            m.State("Move", new MoveFloatingIsland { FloatingIsland = o, Destination = goal, MoveTime = seconds, EasingType = Easing.Type.EaseInOutSine }).Then("Bake");
            m.State("Bake", new NavMeshBake { Target = surface }).Then("Near");
            m.State("Near");
        });
        o.Add<GimmickActivator>();
    });

    /// <summary>Sinks under a body of that mass, or with none under the player and the fetters, and activates others for as long as it is held down.</summary>
    public SceneObject Plate(Vector3 at, float mass, params SceneObject[] others) => Put("Plate", at, 0, o =>
    {
        Trigger(o, new Vector3(0, 0.25f, 0), new Vector3(1.1f, 0.4f, 1.1f));
        Show(o, m => m.Paper(Palette.Ink).At(0, 0.015f, 0).Box(new Vector3(1.5f, 0.05f, 1.5f), 0.02f));
        var stone = o.Child("Stone", s => ShowAlike(s, mass > 0 ? "PlateForThings" : "PlateForPeople", m =>
        {
            m.Paper(look.Stone * 1.1f).At(0, 0.05f, 0).Box(new Vector3(1.26f, 0.1f, 1.26f), 0.03f);
            m.Lacquer(look.Accent).At(0, 0.1f, 0).Prism(mass > 0 ? 4 : 12, 0.34f, 0.015f);
        }).CastsShadow = false);
        // What the magnet holds presses nothing down, but may well be what is taken away.
        AdvancedTriggerEvent Watch(ContactKind kind, string name) => new()
        {
            Trigger = kind,
            OnlyPlayer = mass <= 0,
            OnlyFetters = mass <= 0,
            RequireMass = mass,
            EffectiveEvenOnBeingGrabbed = kind == ContactKind.Exit,
            SendEvent = name,
        };
        o.Add<StateMachine>(m =>
        {
            m.State("Up", Watch(ContactKind.Enter, "PRESSED")).On("PRESSED", "Press");
            m.State("Press", Sound(o, "SE_MAP_PLATE"), Tell(Activate, others), Glide(stone, new Vector3(0, -0.07f, 0), 0.15f)).Then("Held");
            m.State("Held", Watch(ContactKind.Exit, "LEFT")).On("LEFT", "Lift");
            // Where two lie on it, one may go.
            m.State("Lift", Watch(ContactKind.Enter, "PRESSED"), new WaitTime { Seconds = 0.2f, FinishEvent = "FREE" }).On("PRESSED", "Held").On("FREE", "Release");
            m.State("Release", Tell(Deactivate, others), Glide(stone, Vector3.Zero, 0.3f)).Then("Up");
        });
    });

    /// <summary>Activates others when a hand pulls it from afar, and deactivates them the next time.</summary>
    public SceneObject Lever(Vector3 at, float yaw = 0, params SceneObject[] others) => Put("Lever", at, yaw, o =>
    {
        o.Layer = Const.LayerPointable;
        Solid(o, new Vector3(0, 0.6f, 0), new Vector3(0.5f, 1.2f, 0.5f));
        o.Add(new NavObstacle { Radius = 0.3f });
        Show(o, m => m.Paper(look.Stone * 0.8f).At(0, 0, 0).Prism(8, 0.3f, 0.5f, 0.05f).Lacquer(Palette.Gold).At(0, 0.5f, 0).Dome(0.17f, 8));
        var animator = o.Add<Animator>();
        var arm = animator.Bone("Arm", at: new Vector3(0, 0.55f, 0)).Object;
        ShowAlike(arm, "Arm", m => m.Lacquer(Palette.Ink).Prism(6, 0.035f, 0.6f));
        var knob = arm.Child("Knob", k => k.Transform.LocalPosition = new Vector3(0, 0.64f, 0));
        animator.Controller = MachineLooks.Lever;
        Shine(animator, AddLight(knob, "Knob", m => m.Ball(0.1f, 8)));

        var machine = o.Add<StateMachine>(m =>
        {
            m.State("Off").On("PULL", "TurnOn");
            m.State("TurnOn", Sound(o, "SE_MAP_LEVER"), Tell(Activate, others), new SetAnimatorBool { Parameter = "Active" }).Then("On");
            m.State("On").On("PULL", "TurnOff");
            m.State("TurnOff", Sound(o, "SE_MAP_LEVER"), Tell(Deactivate, others), new SetAnimatorBool { Parameter = "Active", Value = false }).Then("Off");
        });
        o.Add<Lever>(l =>
        {
            l._OnActivate = () => machine.Send("PULL");
            l.PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone;
            React(l, animator);
        });
    });

    /// <summary>Does one thing when it is activated and another when it is deactivated, also half-way.</summary>
    public static StateMachine AddMachine(SceneObject o, FsmAction[] on, FsmAction[] off)
    {
        o.Add<GimmickActivator>();
        return o.Add<StateMachine>(m =>
        {
            m.State("Off").On(Deactivate, null);
            m.State("TurnOn", on).Then("On").On(Activate, null);
            m.State("On").On(Activate, null);
            m.State("TurnOff", off).Then("Off").On(Deactivate, null);
            m.On(Activate, "TurnOn").On(Deactivate, "TurnOff");
        });
    }

    void AddCage(MeshBuilder m)
    {
        m.Paper(look.Stone).At(0, 0.05f, 0).Box(new Vector3(2.6f, 0.14f, 2.6f), 0.03f);
        foreach (var x in Sides)
        {
            foreach (var z in Sides) m.Lacquer(look.Accent).At(x * 1.2f, 0.1f, z * 1.2f).Prism(6, 0.07f, 2.6f);
            m.Lacquer(Palette.Gold);
            foreach (var y in CageBars) m.At(x * 1.2f, y, 0).Box(new Vector3(0.06f, 0.08f, 2.4f), 0.02f);
        }
        AddRoof(m.From(new Vector3(0, 2.66f, 0)), 3.3f, 3.3f);
    }

    void AddDoorway(MeshBuilder m, float width, float height)
    {
        m.Paper(look.Stone * 0.75f).At(0, 0.01f, 0).Box(new Vector3(width + 0.9f, 0.06f, 0.7f), 0.02f).Lacquer(Palette.Ink);
        foreach (var side in Sides) m.At(side * (width / 2 + 0.2f), height / 2 + 0.1f, 0).Box(new Vector3(0.4f, height + 0.2f, 0.5f), 0.04f);
        m.At(0, height + 0.3f, 0).Box(new Vector3(width + 1.3f, 0.26f, 0.62f), 0.04f);
        AddRoof(m.From(new Vector3(0, height + 0.42f, 0)), width + 2.2f, 1.5f);
    }

    /// <summary>Planks with bands of iron and one ring of the sign. Shut, the rings of both leaves hold each other.</summary>
    void AddLeaf(MeshBuilder m, float width, float height, int inner)
    {
        var planks = Math.Max((int)(width / 0.3f), 2);
        for (var i = 0; i < planks; i++)
            m.Lacquer(look.Accent).At(((i + 0.5f) / planks - 0.5f) * width, height / 2, 0).Box(new Vector3(width / planks - 0.015f, height - 0.04f, 0.1f), 0.015f);
        m.Lacquer(Palette.Ink);
        foreach (var y in (ReadOnlySpan<float>)[0.16f, 0.84f]) m.At(0, height * y, 0).Box(new Vector3(width, 0.16f, 0.14f), 0.015f);
        foreach (var side in Sides) AddRing(m, new Vector3(inner * width / 2, height * 0.5f, side * 0.09f), 0.9f, -inner);
    }

    public static MoveTo Glide(SceneObject part, Vector3 to, float seconds) => new() { Object = part, Position = to, Space = Axes.Self, Seconds = seconds };

    public static AdvancedSendEvent Tell(string name, params SceneObject[] others) => new() { EventTargets = others, SendEvent = name };

    public static Call Sound(SceneObject at, string id) => new(() =>
    {
        if (SoundManager.IsExists) SoundManager.Instance.Play3D(id, at.Transform.Pose);
    });

    /// <summary>
    /// A solid part that pushes what is in its way. Nobody plans a way through it as long as it stands there,
    /// unless it is one that comes and goes.
    /// </summary>
    public static void Move(SceneObject part, Vector3 center, Vector3 size, bool barsWays = true)
    {
        part.Add(new Body { IsKinematic = true });
        part.Add(new NavArea { Area = NavGeometry.Movable });
        Solid(part, center, size);
        if (!barsWays) return;
        var count = Math.Max((int)MathF.Round(size.X / 0.7f), 1);
        for (var i = 0; i < count; i++)
            part.Child("Barred", b =>
            {
                b.Transform.LocalPosition = center with { X = center.X + ((i + 0.5f) / count - 0.5f) * size.X, Y = center.Y - size.Y / 2 };
                b.Add(new NavObstacle { Radius = size.X / count / 2, Height = size.Y });
            });
    }
}
