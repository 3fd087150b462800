namespace Content;

/// <summary>The title scene: a terrace at sunset with a gate for each save slot.</summary>
static class Main
{
    const float TerraceRadius = 4.4f;
    const float GateDistance = 9.3f;
    const float GateAngle = 38;
    const float ExitAngle = 20;

    static readonly Vector3 PartnerPosition = new(-1.2f, 0, 3);
    static readonly Palette Look = Palette.Of(3) with { Accent = Palette.Red };

    public static void Build(Scene scene)
    {
        scene.Create("Map", o => o.Add(new Map
        {
            _HandType = Player.HandType.MenuHand,
            _BGMID = "BGM_TITLE",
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
            BuildExit(kit);
        });
        for (var slot = 0; slot < SaveDataManager.SaveSlotCount; slot++)
            BuildSlotGate(scene, $"Slot{slot + 1}", slot, (slot - 1) * GateAngle, Const.FirstMapID);
        BuildSlotGate(scene, "Gimmicks", slot: -1, angle: 180, "Test_Gimmicks");
    }

    /// <summary>The game's title in the sky above the middle gate, with a drop shadow.</summary>
    static void BuildTitleLogo(SceneObject o)
    {
        o.Transform.SetPose(new Vector3(0, 10.2f, 16), Maths.Euler(-28, 0, 0));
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

    /// <summary>A save slot's isle, bridged to the terrace, with a gate whose button starts the game.</summary>
    static void BuildSlotGate(Scene scene, string name, int slot, float angle, string firstMap) => scene.Create(name, o =>
    {
        var rotation = Maths.Euler(0, angle, 0);
        o.Transform.SetPose(rotation.Forward() * GateDistance, rotation);
        var gate = o.Add(new SaveSlotGate { _Slot = slot, _FirstMapID = firstMap });

        var kit = new Kit(o, Look);
        kit.Isle(new(0, -0.1f, 1), 5.4f, 5);
        kit.Bridge(new(0, 0, TerraceRadius - GateDistance + 0.2f), new(0, 0, -1.2f), 1.6f, 0.3f);
        kit.Gate(default, 2.8f, 3.4f);

        foreach (var side in Kit.Sides) kit.Lantern(new(side * 1.3f, -0.1f, TerraceRadius - GateDistance + 0.2f), 1.1f);

        AddButton(o, new Vector3(0, 1.64f, -0.1f), 2.3f, "Open", Caption(slot), 1.05f, gate.Open);
    });

    /// <summary>The signpost with the quit button.</summary>
    static void BuildExit(Kit kit) => kit.Put("Exit", Maths.Euler(0, ExitAngle, 0).Forward() * (TerraceRadius - 0.5f), ExitAngle, o =>
    {
        kit.AddStaticMesh(o, m => m.Paper(Look.Stone * 0.75f).Prism(6, 0.14f, 0.1f, 0.02f).Lacquer(Look.Accent).Prism(6, 0.04f, 1.2f)
            .Lacquer(Palette.Gold).At(0, 1.2f, 0).Sphere(0.06f, 6));
        AddButton(o, new Vector3(0, 1, -0.06f), 0.9f, "Quit", "Main.Text.Quit", 0.8f, Loop.RequestQuit);
    });

    static void AddButton(SceneObject o, Vector3 at, float scale, string name, string captionId, float width, Action onClick)
    {
        var panel = new MenuPanel(o.Child("Sign", s =>
        {
            s.Transform.LocalPosition = at;
            s.Transform.LocalScale = new Vector3(scale);
        }));
        panel.Button(name, captionId, 0, 0, width, onClick);
        o.Add(new Sign { Captions = panel.Finish() });
    }

    static string Caption(int slot)
    {
        if (slot < 0) return "Main.Text.Course";
        return !SaveDataManager.IsExists || SaveSlotGate.IsAtBeginning(SaveDataManager.Instance.GetUserData(slot))
            ? "Main.Text.Begin"
            : "Main.Text.Continue";
    }
}
