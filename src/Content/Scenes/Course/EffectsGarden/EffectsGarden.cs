using Game.Effect;

namespace Content;

/// <summary>An isle outside the test course's ring, with exhibits of the visual effects. Warp stones lead there and back.</summary>
static class EffectsGarden
{
    public const string Press = "PRESS";

    /// <summary>In the space of the course isle from which it is reached.</summary>
    static readonly Vector3 Centre = new(0, 0, 36);

    public static void Build(Kit isle)
    {
        const float VisibleMetres = 24;
        var root = isle.Put("EffectsGarden", Centre);
        var kit = new Kit(root, isle.Palette, isle.Seed);
        kit.Isle(new(0, -0.08f, 0), width: 30, depth: 26);
        kit.Terrace(default, 3);
        isle.WarpStone(new(-1.5f, 0, -6.6f), to: Centre).Named("GardenStone");
        kit.WarpStone(new(0, 0, -9), to: new Vector3(0, 0.05f, -4.9f) - Centre, arrivalYaw: 180).Named("CourseStone");

        (string Name, float Yaw, Action<Kit> Build)[] exhibits =
        [
            ("Storm", 0, StormExhibit.Build),
            ("Blast", 62, BlastExhibit.Build),
            ("Portal", -62, PortalExhibit.Build),
            ("Brazier", 124, BrazierExhibit.Build),
            ("Pool", -124, PoolExhibit.Build),
        ];
        foreach (var (name, yaw, build) in exhibits)
        {
            var exhibit = kit.Within($"{name}Exhibit", Maths.Polar(yaw, 4.5f), yaw);
            exhibit.Plaque(new(-1.3f, 0, 0), $"Garden.Text.{name}");
            exhibit.Tree(new(-4.4f, 0, 6.4f), 3.6f);
            exhibit.Lantern(new(2.2f, 0, 0.6f));
            exhibit.Meadow(-0.08f, (3.4f, 5.4f), (-3, 3));
            build(exhibit);
            exhibit.Root.Add<VisibleRangeControllerTarget>();
        }
        root.Add(new VisibleRangeController
        {
            _VisibleInDistance = VisibleMetres,
            _Targets = root.GetAll<VisibleRangeControllerTarget>().ConvertAll(marker => marker.Object),
        });
    }

    /// <summary>A state machine, and a button beside the plaque that sends it <see cref="Press"/>.</summary>
    public static void AddControl(Kit kit, Action<StateMachine> build)
    {
        var machine = kit.Graph(build, "Control").Get<StateMachine>()!;
        kit.Button(new(0.6f, 0, 0), () => machine.Send(Press));
    }
}
