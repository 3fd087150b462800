namespace Content;

/// <summary>The title scene: a terrace at sunset with three gates, the title menu and a guide to the controls.</summary>
static class Main
{
    const float TerraceRadius = 4.4f;
    const float GateDistance = 9.3f;
    const float GateAngle = 64;
    const float GuideAngle = 31;
    const float GuideDistance = 6;

    static readonly Vector3 PartnerPosition = new(-1.9f, 0, 3.1f);
    static readonly Palette Look = Palette.Of(3) with { Accent = Palette.Red, Style = new() };

    public static void Build(Scene scene)
    {
        var menu = TitleMenu.Build(scene.Create("Menu", o => o.Transform.Position = MenuRoom.BoardPosition));
        scene.Create("Map", o => o.Add(new Map
        {
            _HandType = Player.HandType.MenuHand,
            _UseHandDeviceFunctionMask = true,
            _EnterEvent = menu.ShowSelectPlayStyle,
            _MapSettings = o.Add(new MapSettings
            {
                PlayerEntryPoint = o.Child("PlayerEntryPoint").Transform,
                PartnerEntryPoint =
                    o.Child("PartnerEntryPoint", p => p.Transform.SetPose(PartnerPosition, Maths.Euler(0, 158, 0))).Transform,
                FettersEntryPoint = o.Child("FettersEntryPoint",
                    f => f.Transform.SetPose(PartnerPosition + new Vector3(-0.9f, 0, 0.3f), Maths.Euler(0, 130, 0))).Transform,
            }),
        }));
        scene.Create("Terrace", o =>
        {
            o.Add(new Surroundings { Weather = Look.Weather });
            var kit = new Kit(o, Look);
            kit.Isle(new(0, -0.1f, 0), 13.4f, 13.4f);
            kit.Terrace(default, TerraceRadius);
            kit.Tree(new(-6.2f, -0.1f, 2.6f), height: 3.6f);
            kit.Tree(new(6.4f, -0.1f, 1.4f), height: 4.4f);
            kit.Tree(new(4.6f, -0.1f, -4.8f), height: 3.4f);
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-5.4f, -3), (2.2f, 6.3f), (-2.4f, 6.2f), (-6.3f, 0.4f), (5.8f, -2)])
                kit.Grass(new(x, -0.1f, z), radius: 0.7f, tufts: 6);
            kit.Petals(default, 16);
            kit.Vista(default, 50, 13);
            kit.Cranes(new(0, 9, 8), 22, 5);
            o.Child("Name", BuildTitleLogo);
            BuildGuide(kit);
            foreach (var angle in (float[])[-GateAngle, 0, GateAngle]) BuildGateIsle(kit, angle);
        });
    }

    /// <summary>The game's title in the sky above the middle gate, with a drop shadow.</summary>
    static void BuildTitleLogo(SceneObject o)
    {
        o.Transform.SetPose(new Vector3(0, 9.8f, 16), Maths.Euler(-28, 0, 0));
        AddLetters(Look.Accent * 0.8f, new Vector3(0.07f, -0.09f, 0.1f));
        AddLetters(Color.Hex("#FFF6E8"), default);

        void AddLetters(Color color, Vector3 at) => o.Child("Letters", l => l.Transform.LocalPosition = at).Add(new TextMesh
        {
            Text = "Spirit Tether",
            Font = new Font(Bold: true),
            Size = 19,
            CharacterSpacing = 8,
            Color = color,
        });
    }

    /// <summary>An isle with a gate, bridged to the terrace.</summary>
    static void BuildGateIsle(Kit terrace, float angle)
    {
        var kit = terrace.Within("GateIsle", Maths.Polar(angle, GateDistance), angle);
        kit.Isle(new(0, -0.1f, 1), 5.4f, 5);
        kit.Bridge(new(0, 0, TerraceRadius - GateDistance + 0.2f), new(0, 0, -1.2f), 1.6f, 0.3f);
        kit.Gate(default, 2.8f, 3.4f);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 1.3f, -0.1f, TerraceRadius - GateDistance + 0.2f), 1.1f);
    }

    /// <summary>The board with the controls, on two posts to the right of the menu.</summary>
    static void BuildGuide(Kit kit) => kit.Put("Guide", Maths.Polar(GuideAngle, GuideDistance), GuideAngle - 14, o =>
    {
        kit.AddStaticMesh(o, m =>
        {
            foreach (var side in Kit.Sides) m.Lacquer(Look.Accent).At(side * 0.85f, -0.1f, 0.08f).Prism(6, 0.06f, 2.7f);
            m.Lacquer(Palette.Ink).At(0, 2.58f, 0.08f).Roof(2.5f, 0.5f, 0.2f, 0.06f, 0.05f);
        });
        var board = o.Child("Board", b =>
        {
            b.Transform.LocalPosition = Vector3.UnitY * 1.65f;
            b.Transform.LocalScale = new Vector3(0.75f);
        });
        PageViewers.BuildTutorial(new MenuPanel(board, Pass.World));
    });
}
