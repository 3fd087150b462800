/*
 * Builds the objects that show or report a state, such as flags, captions, lamps, a gong and a
 * hoop. A public builder hands Put a callback that furnishes the new object: colliders come from
 * Solid or Trigger, the drawing from Show, ShowAlike or AddLight, and the behaviour from
 * components added to the same object. Where something happens over time, a StateMachine waits in
 * its first state for an event, runs the actions of the next states and, except on the flag, comes
 * back to wait. Event names tie the parts together, so the string that an action sends must match
 * the one in On. The front of these things looks along negative z, which is why texts and signs
 * have negative z offsets.
 */
using static Game.Spirit;

namespace Content;

// What tells how things stand, from near and far.
public sealed partial class Kit
{
    /// <summary>How brightly a lamp shines that is out.</summary>
    const float Dark = 0.12f;

    /// <summary>A pole on which a cloth goes up for good when it is activated: here something was done.</summary>
    public SceneObject Flag(Vector3 at, float height = 5, float yaw = 0) => Put("Flag", at, yaw, o =>
    {
        // The box is centred at half the height so that it stands on the ground: with a height of
        // 5 it reaches from 0 to 5.
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(0.12f, height, 0.12f));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.75f).Prism(8, 0.3f, 0.2f, 0.04f);
            m.Lacquer(Palette.Ink).At(0, 0.15f, 0).Prism(6, 0.045f, height, 0, 0.7f).Lacquer(Palette.Gold).At(0, height + 0.2f, 0).Ball(0.09f, 6);
        });
        var cloth = o.Child("Cloth", c =>
        {
            c.SetActive(false);
            // The cloth hangs down from this point and AddFlag makes it 1.7 long, so its lower end
            // starts at the ground.
            c.Transform.LocalPosition = new Vector3(0.06f, 1.7f, 0);
            ShowAlike(c, "Flag", AddFlag);
        });
        o.Add<StateMachine>(m =>
        {
            // No state leads back to "Down" and "Up" has no way out, so a second activation
            // changes nothing.
            m.State("Down").On(Activate, "Rise");
            // The cloth is switched on before it glides. Its x stays at 0.06, so it climbs
            // straight along the pole: with a height of 5 it goes from 1.7 to 5.1.
            m.State("Rise", new ActivateObject { Object = cloth }, Sound(o, "SE_MAP_FLAG"), Glide(cloth, new Vector3(0.06f, height + 0.1f, 0), 1.5f)).Then("Up");
            m.State("Up");
        });
    });

    /// <summary>A low, slanted plate with a caption, over which one sees what it speaks of.</summary>
    public SceneObject Plaque(Vector3 at, string captionId, float yaw = 0) => Put("Plaque", at, yaw, o =>
    {
        const float Height = 0.86f, Tilt = 28;
        // The collider, the plate and the layout of the text are derived from this one size, so a
        // change here keeps them together.
        var size = new Vector2(1.9f, 0.66f);
        Solid(o, new Vector3(0, Height / 2, 0.1f), new Vector3(size.X, Height, 0.4f));
        Show(o, m =>
        {
            foreach (var side in Sides)
            {
                m.Paper(look.Stone * 0.75f).At(side * 0.55f, 0, 0.12f).Prism(6, 0.15f, 0.1f, 0.02f);
                m.Lacquer(look.Accent).At(side * 0.55f, 0.06f, 0.12f).Prism(6, 0.05f, Height - 0.05f);
            }
            // The golden plate is 0.06 larger than the slate in both directions, which leaves a
            // rim of 0.03 all round.
            m.Lacquer(Palette.Gold).At(0, Height, 0, new Vector3(Tilt, 0, 0)).Box(new Vector3(size + new Vector2(0.06f), 0.06f), 0.02f);
            m.Slate().At(0, Height + 0.01f, -0.02f, new Vector3(Tilt, 0, 0)).Box(new Vector3(size, 0.06f), 0.02f);
        });
        var text = o.Child("Text", t =>
        {
            // Offset and tilt must follow those of the slate. The text lies about 0.05 from the
            // middle of the slate along its normal, and the slate is 0.03 thick on that side, so
            // the letters float about 0.02 clear of it.
            t.Transform.LocalPosition = new Vector3(0, Height + 0.04f, -0.06f);
            t.Transform.LocalRotation = Maths.Euler(Tilt, 0, 0);
        })
            .Add(new TextMesh { Layout = size - new Vector2(0.14f, 0.1f) });
        // Caption adds a TextController to this object and returns it, so the Sign refers to the
        // same controller that fills the text. The text mesh has to exist before.
        o.Add(new Sign { Captions = Caption(o, captionId, text) });
    });

    /// <summary>A plate with large letters in the air, a little over the eyes of whoever is there when they are switched on.</summary>
    public SceneObject Title(Vector3 at, string captionId, float yaw = 0) => Put("Title", at, yaw, o =>
    {
        o.SetActive(false);
        o.Add(new PositionToEyeLevel { _OffsetY = 0.45f });
        o.Show(Same("Title", m => m.Plate(3.4f, 0.7f, 0.16f)), Surfaces.Film(Color.Hex("#1B1A24E0")));
        // The small step along negative z brings the letters in front of the plate, towards the
        // reader.
        var text = o.Child("Text", t => t.Transform.LocalPosition = -Vector3.UnitZ * 0.02f).Add(new TextMesh { Size = 3.2f });
        o.Add(new Sign { Captions = Caption(o, captionId, text) });
    });

    /// <summary>Keeps one text in the player's language.</summary>
    public static TextController Caption(SceneObject o, string captionId, TextMesh text) =>
        o.Add(new TextController { TextMappings = [new() { _CaptionId = captionId, _TextMesh = text }] });

    /// <summary>A cable over the ground that shows what belongs together. It is drawn towards a point on its way.</summary>
    public SceneObject Cable(Vector3 from, Vector3 by, Vector3 to) => Put("Cable", default, 0, o =>
    {
        // The cable itself is put at the origin, so the three points serve as local positions
        // without conversion. Raising them by 0.03 keeps the cable from sinking into the ground.
        Transform Place(Vector3 at) => o.Child("Locator", l => l.Transform.LocalPosition = at with { Y = at.Y + 0.03f }).Transform;
        o.Add<CurveCableGenerator>(c =>
        {
            c.StartLocator = Place(from);
            c.EndLocator = Place(to);
            c.ControlLocators = [Place(by)];
            c.TargetRoot = o.Transform;
            // Both lengths are set before the templates, whose drawings read them from the
            // component.
            c.HeadLength = 0.25f;
            c.SegmentLength = 0.35f;
            // The box is moved forwards by half its length, so the head begins at its own origin
            // and ends at 0.25.
            c.HeadPrefab = new Template("Head", h =>
                Show(h, m => m.Lacquer(Palette.Gold).At(0, 0, c.HeadLength / 2).Box(new Vector3(0.12f, 0.08f, c.HeadLength), 0.02f)));
            // A segment is drawn 0.03 longer than the length set for it, 0.38 instead of 0.35, so
            // that neighbours overlap and no gap opens where the cable bends.
            c.SegmentPrefab = new Template("Segment", s =>
                Show(s, m => m.Lacquer(Palette.Ink).At(0, 0, c.SegmentLength / 2).Box(new Vector3(0.06f, 0.05f, c.SegmentLength + 0.03f))));
            // This comes last because it needs the locators, lengths and templates set above.
            c.Generate();
        });
    });

    /// <summary>A paper lamp on a foot that is lit while it is active.</summary>
    public SceneObject Lamp(Vector3 at, float height = 1.1f) => Put("Lamp", at, 0, o =>
    {
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(0.3f, height, 0.3f));
        Show(o, m =>
        {
            // The post ends where the paper begins, at height - 0.25. With a height of 1.1 that is
            // 0.85; the paper is 0.3 tall and ends at 1.15, where the upper cap sits.
            m.Paper(look.Stone * 0.75f).Prism(6, 0.2f, 0.12f, 0.03f).Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.035f, height - 0.35f);
            m.At(0, height - 0.29f, 0).Prism(8, 0.1f, 0.05f).At(0, height + 0.05f, 0).Prism(8, 0.1f, 0.05f);
        });
        var paper = o.Child("Paper", p =>
        {
            p.Transform.LocalPosition = new Vector3(0, height - 0.25f, 0);
            var light = AddLight(p, "Lamp", m => m.Lathe(8, new(0.1f, 0), new(0.18f, 0.07f), new(0.2f, 0.15f), new(0.18f, 0.23f), new(0.1f, 0.3f)));
            // The lamp starts with the same value that the machine sets when it goes out, so an
            // untouched lamp looks like one that was switched off.
            light.Values.Set("_EmissionScale", Dark);
        });
        // The first list lights the lamp with a sound, the second dims it silently. Both write to
        // the paper, which carries the light.
        AddMachine(o, [Sound(o, "SE_MAP_LAMP"), Light(paper, 1)], [Light(paper, Dark)]);
    });

    /// <summary>
    /// A disc of bronze that a spirit lets sound; then others are activated. With an element, it answers to that alone
    /// and wards off the others.
    /// </summary>
    public SceneObject Gong(Vector3 at, float yaw, SpiritType? element, params SceneObject[] others) => Put("Gong", at, yaw, o =>
    {
        const float Height = 1.6f, Radius = 0.8f;
        LetSpiritsStrike(o);
        // The box is square around a round disc and 0.9 of its radius to each side, so it falls
        // short of the rim at the sides but covers a little more at the corners.
        Solid(o, new Vector3(0, Height, 0), new Vector3(Radius * 1.8f, Radius * 1.8f, 0.12f));
        Show(o, m => AddGongStand(m, Height, Radius));
        var animator = o.Add<Animator>();
        // The bone sits at the upper edge of the disc and the drawing is moved down by the radius,
        // so the disc swings from its top while its middle stays at 1.6. The drawing depends on
        // the element, so the element is part of its name.
        ShowAlike(animator.Bone("Disc", at: new Vector3(0, Height + Radius, 0)).Object, $"Gong {element}", m =>
            AddGongDisc(m.From(new Vector3(0, -Radius, 0)), Radius, element));
        animator.Controller = MachineLooks.Gong;

        var barrier = o.Add<SpiritBarrierInvoker>();
        // Without an element the pattern does not match and each spirit gets "STRUCK". With Fire
        // as element, Fire gives "STRUCK" and Earth gives "WRONG".
        string Answer(SpiritType type) => element is { } only && only != type ? "WRONG" : "STRUCK";
        o.Add<StateMachine>(m =>
        {
            // Only this state listens to spirits, so the gong takes no further strike until
            // "Sound" or "Ward" has led back here.
            m.State("Still", HearSpirit(Answer)).On("STRUCK", "Sound").On("WRONG", "Ward");
            m.State("Sound", Sound(o, "SE_MAP_GONG"), new SetAnimatorTrigger { Parameter = "Strike" }, Tell(Activate, others)).Then("Still");
            // The barrier type is found by adding the number of the element to MobFireLv1, so the
            // barrier types from there on must keep the order of SpiritType. "Ward" is reached
            // only with an element; the zero merely satisfies the type. The barrier appears 0.1
            // before the disc and faces the way its front does.
            m.State("Ward", new Call(() => barrier.Invoke(BarrierPool.Type.MobFireLv1 + (int)(element ?? 0),
                o.Transform.PointToWorld(new Vector3(0, Height, -0.1f)), -o.Transform.Forward, null))).Then("Still");
        });
    });

    /// <summary>
    /// The collision controller needs a rigid body, and a kinematic one is not pushed about by what
    /// hits it.
    /// </summary>
    static void LetSpiritsStrike(SceneObject o)
    {
        var body = o.Add(new Body { IsKinematic = true });
        o.Add(new SpiritCollisionController { _Rigidbody = body });
    }

    /// <summary>Answers a spirit, weak or strong, by an event for its element.</summary>
    public static TriggerSpiritEvent HearSpirit(Func<SpiritType, string> answer, OwnerOr target = default)
    {
        // The answers are asked for once, when the action is made, and not at each hit. A function
        // whose result changes later would have no effect here.
        var (fire, earth, wind) = (answer(SpiritType.Fire), answer(SpiritType.Earth), answer(SpiritType.Wind));
        return new() { Target = target, FireEvent = fire, EarthEvent = earth, WindEvent = wind, Lv2FireEvent = fire, Lv2EarthEvent = earth, Lv2WindEvent = wind };
    }

    /// <summary>A hoop in the air that turns spirits of one element into those of another. The place is its middle.</summary>
    public SceneObject ChangingHoop(Vector3 at, float yaw, SpiritType from, SpiritType to, float radius = 0.75f) => Put("ChangingHoop", at, yaw, o =>
    {
        // The trigger lies within the ring: with a radius of 0.75 it is 1.275 wide, while the hoop
        // measures 1.5 across.
        Trigger(o, default, new Vector3(radius * 1.7f, radius * 1.7f, 0.4f));
        Show(o, m =>
        {
            m.Lacquer(Palette.Ink).At(0, 0, 0, new Vector3(90, 0, 0));
            SpiritShapes.AddRing(m, radius, 0.1f, 0.14f, 24);
            // The origin is the middle of the hoop, so the ground lies at -at.Y. The post ends
            // 0.04 above the lowest point of the ring's radius: at a height of 2 with a radius of
            // 0.75 it runs from -1.9 to -0.71. The height must exceed radius + 0.06, or nothing is
            // left for the post.
            m.Lacquer(look.Accent).At(0, -at.Y, 0).Prism(8, 0.24f, 0.14f, 0.03f).At(0, 0.1f - at.Y, 0).Prism(8, 0.07f, at.Y - radius - 0.06f);
            AddSigns(m, SpiritElement.Of(from).Color, radius, -1);
            AddSigns(m, SpiritElement.Of(to).Color, radius, 1);
        });
        var light = o.Child("Light", l =>
        {
            l.SetActive(false);
            // AddRing draws a ring that lies flat, so it is turned upright here, as the hoop is
            // above.
            l.Transform.LocalRotation = Maths.Euler(90, 0, 0);
            AddLight(l, "Hoop", m => SpiritShapes.AddRing(m, radius * 0.94f, 0.04f, 0.2f, 24));
        });
        o.Add<StateMachine>(m =>
        {
            // The metamorphor belongs to this state alone and is entered afresh after the light
            // has shone for 0.4 seconds.
            m.State("Wait", new SpiritMetamorphor { SourceType = from, TargetType = to, FinishEvent = "CHANGED" }).On("CHANGED", "Glow");
            m.State("Glow", new ActivateObject { Object = light }, new WaitTime { Seconds = 0.4f }).Then("Pale");
            m.State("Pale", new ActivateObject { Object = light, Active = false }).Then("Wait");
        });

        static void AddSigns(MeshBuilder m, Color color, float radius, int side)
        {
            m.Paper(color, 0.5f);
            for (var i = 0; i < 6; i++)
            {
                // Six signs sit on the ring at 30, 90, 150 degrees and so on, so none stands at
                // the very bottom, where the post meets it.
                var place = Maths.Euler(0, 0, i * 60 + 30).Rotate(Vector3.UnitY * radius);
                m.At(place.X, place.Y, side * 0.09f, new Vector3(90, 0, 0)).Prism(4, 0.055f, 0.03f);
            }
        }
    });

    /// <summary>
    /// Lamp sets the same property at the start, so the name must stay equal in both places.
    /// </summary>
    public static AdvancedSetMaterialFloat Light(SceneObject lamp, float strength) =>
        new() { TargetObject = lamp, PerRenderer = true, PropertyName = "_EmissionScale", FloatValue = strength };

    /// <summary>A long cloth with a golden sun on it.</summary>
    void AddFlag(MeshBuilder m)
    {
        m.At(0.36f, 0, 0, new Vector3(90, 0, 0)).Cloth(look.Accent, 1.7f, 0.7f, 0.62f, 6);
        // Two short cloths form one sun: the first widens from 0.1 to 0.32, the second starts 0.16
        // lower, where the first ends, and narrows again. The offset of 0.012 lifts them off the
        // cloth on both sides so that the surfaces do not flicker.
        foreach (var side in Sides)
            m.At(0.36f, -0.5f, side * 0.012f, new Vector3(90, 0, 0)).Cloth(Palette.Gold, 0.16f, 0.1f, 0.32f)
                .At(0.36f, -0.66f, side * 0.012f, new Vector3(90, 0, 0)).Cloth(Palette.Gold, 0.16f, 0.32f, 0.1f);
        m.Lacquer(Palette.Ink).At(0.34f, 0.01f, 0).Box(new Vector3(0.74f, 0.04f, 0.04f));
    }

    void AddGongStand(MeshBuilder m, float height, float radius)
    {
        // The posts stand 0.3 outside the disc and the beam lies 0.25 above it: for a height of
        // 1.6 and a radius of 0.8 that gives 1.1 and 2.65.
        var (reach, top) = (radius + 0.3f, height + radius + 0.25f);
        m.Paper(look.Stone * 0.75f);
        foreach (var side in Sides) m.At(side * reach, 0, 0).Prism(8, 0.22f, 0.16f, 0.03f);
        m.Lacquer(look.Accent);
        foreach (var side in Sides) m.At(side * reach, 0.1f, 0).Prism(8, 0.075f, top - 0.1f);
        // The placement is set back to zero first, as it still stands at the last post and the
        // beam's ends are given from the middle.
        m.Lacquer(Palette.Ink).At(0, 0, 0).Beam(new(-reach - 0.3f, top, 0), new(reach + 0.3f, top, 0), new(0.16f, 0.14f), 0.1f, 1.3f, 0.02f);
        m.Lacquer(Palette.Gold);
        // The cords start a little below the rim and reach the beam: with the gong's measures they
        // run from 2.272 to 2.672.
        foreach (var side in Sides) m.At(side * 0.3f, height + radius * 0.84f, 0).Prism(4, 0.012f, 0.4f);
    }

    /// <summary>In its middle stands the sign of the element that it listens to.</summary>
    static void AddGongDisc(MeshBuilder m, float radius, SpiritType? element)
    {
        // The three layers follow each other towards the front, and each begins slightly inside
        // the one before, so no gap shows between them.
        m.Lacquer(Color.Hex("#B98A3A")).At(0, 0, 0.04f, Ahead).Prism(18, radius, 0.08f, 0.03f);
        m.Lacquer(Color.Hex("#8A5F2A")).At(0, 0, -0.035f, Ahead).Prism(18, radius * 0.72f, 0.02f);
        m.Lacquer(element is { } type ? SpiritElement.Of(type).Color : Palette.Gold, element == null ? 0 : 0.5f).At(0, 0, -0.05f, Ahead);
        // The shape tells the elements apart without colour: a ring for Wind, three corners for
        // Fire, four for Earth and ten when there is no element.
        if (element == SpiritType.Wind) SpiritShapes.AddRing(m, radius * 0.36f, 0.05f, 0.05f, 18);
        else m.Prism(element == SpiritType.Fire ? 3 : element == SpiritType.Earth ? 4 : 10, radius * 0.34f, 0.06f, 0.02f);
    }
}
