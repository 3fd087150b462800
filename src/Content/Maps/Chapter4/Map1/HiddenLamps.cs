using static Content.UndergrowthPieces;

namespace Content;

/// <summary>
/// Two lamps stand inside hedges: one is reached through a spiral, the other only seen from a ruined stair. She asks whether each
/// burns once the player has seen it, and only the truth lights a lock.
/// </summary>
static class HiddenLamps
{
    const float SightMetres = 9, SightDegrees = 50, HedgeCornerMetres = 0.25f;

    static readonly Vector3 Spiral = new(-6.4f, 0, 20), Ring = new(6.5f, 0, 19), Lookout = new(11.4f, 3, 18.9f);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 14), width: 34, depth: 35);
        kit.Terrace(new(0, 0, 6), radius: 6.5f);
        kit.Floor(new(-10.5f, 0, 9), width: 10, depth: 2.2f);
        var locks = area.LockBridge(area.EndAtBridge(new(-15.2f, 0, 9), yaw: -90, rise: 1.5f));

        kit.HedgeArc(Spiral, radius: 3.2f, fromYaw: 40, toYaw: 320);
        kit.HedgeArc(Spiral + new Vector3(0.6f, 0, 1.6f), radius: 4.2f, fromYaw: -105, toYaw: 5);
        area.Marker("LampView", Spiral + Vector3.UnitZ * 2);
        var left = LampQuestion(kit, "Left", seal: new(-3, 0, 9), Spiral - Vector3.UnitX, isLit: true, "VO_P0001_FindLamp", locks[0]);

        kit.HedgeArc(Ring, radius: 2.6f, fromYaw: 0, toYaw: 360);
        kit.Steps(Lookout with { Y = -0.08f, Z = 12 }, width: 2.2f, height: Lookout.Y + 0.08f);
        kit.Ledge(Lookout with { Y = -0.08f }, width: 3, depth: 3, height: Lookout.Y + 0.08f);
        area.Marker("Lookout", Lookout);
        var right = LampQuestion(kit, "Right", seal: new(3, 0, 9), Ring, isLit: false, "VO_P0001_OverlookLamp", locks[1]);
        area.Hint("VO_P0001_HintTwoSeals", afterSeconds: 35,
            when: () => !locks[0].IsIn("Done") && !IsAsking(left, locks[0]) && !IsAsking(right, locks[1]), about: "LeftQuestion");

        AddScenery(kit);
        area.Bounds = Bounds.FromCenterSize(new Vector3(-5, 5, 14), new Vector3(48, 20, 38));
    }

    /// <summary>A lamp, and the seal at which she asks about it. A seam runs from one to the other.</summary>
    static SceneObject LampQuestion(Kit kit, string name, Vector3 seal, Vector3 lampAt, bool isLit, string errandId, SceneObject opens)
    {
        var lamp = kit.Lamp(lampAt with { Y = -0.08f }).Named($"{name}Lamp");
        lamp.Transform.LocalScale = new Vector3(1.6f);
        kit.Seam(Vector3.Lerp(seal, lampAt, 0.12f), lampAt with { Y = -0.07f }, width: 0.12f);
        var watcher = kit.Graph(m =>
        {
            // The lamp's own state machine must have started before it can be switched.
            m.State("Start", new WaitTime { Seconds = 0.1f }).Then("Unseen");
            m.State("Unseen", Kit.SendEventTo(isLit ? Kit.Activate : Kit.Deactivate, lamp),
                new Check(() => IsInView(lamp.Transform.Position + Vector3.UnitY * 1.6f)) { YesEvent = "SEEN", EveryFrame = true })
                .On("SEEN", "Seen");
            m.State("Seen");
        }, "LampWatcher");

        var truth = new Answer(opens) { VoiceId = "VO_P0001_TrustYou_01" };
        var mistake = new Answer { VoiceId = "VO_P0001_LookAgain_01" };
        var (yes, no) = isLit ? (truth, mistake) : (mistake, truth);
        var errand = new Errand(errandId, IsDone: () => watcher.IsIn("Seen"));
        return kit.Question(seal, "VO_P0001_AskHiddenLamp_01", subject: lampAt with { Y = 1.5f }, yes, no, errand).Named($"{name}Question");
    }

    static bool IsAsking(SceneObject seal, SceneObject itsLock) => seal.IsIn("Laid") && itsLock.IsIn("Dark");

    static bool IsInView(Vector3 position)
    {
        if (Player.Instance.FaceTransform is not { } eyes) return false;
        var offset = position - eyes.Position;
        if (offset.Length() > SightMetres || Maths.Angle(eyes.Forward, offset) > SightDegrees) return false;

        // A hedge's collider has square corners, so a lamp that shows past its round shrubs may only be in sight from beside the eyes.
        return IsClear(0) || IsClear(-HedgeCornerMetres) || IsClear(HedgeCornerMetres);

        bool IsClear(float side) => LineOfSight.IsClear(position, eyes.Position + eyes.Right * side);
    }

    static void AddScenery(Kit kit)
    {
        kit.Floor(new(0.3f, 0, 18.4f), width: 1.1f, depth: 12);
        kit.RootArch(new(0, 0, 15), width: 29, height: 9, creepers: Growth.Blossom);
        kit.GreatLeaf(Lookout + new Vector3(1.2f, 0, 1.2f), height: 4.5f, yaw: -130);
        kit.Stupa(new(12.6f, -0.08f, 4.6f), radius: 1.6f);
        kit.Border(Spiral, radius: 4.5f, fromYaw: 110, toYaw: 250, Flowers);
        kit.Border(Ring, radius: 3.9f, fromYaw: 150, toYaw: 300, Flowers);
        kit.Border(new(0, 0, 14), radius: 15.6f, fromYaw: -92, toYaw: 165, Fern, Flowers);
        kit.Border(new(0, 0, 14), radius: 15.6f, fromYaw: 195, toYaw: 240, Fern, Flowers);
        kit.HeadTower(new(24, 2, 46), radius: 6, yaw: 30);
        kit.ForestGiant(new(-6, -22, 50), height: 48, isInBloom: true);
    }
}
