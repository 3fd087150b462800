using CommonTracks;
using static Engine.Maths;

namespace Content;

/// <summary>
/// The model stands in a sunken round, between two daises with hand seals. Three shards are in sight of the first; shelves hide the
/// other two, whose gaps face the second. With all five in place, a seal for the fetters appears at the crack.
/// </summary>
static class MendingRoom
{
    const float Distance = 14, FloorY = -2.4f, WallHeight = 13.4f, DaisDepth = 8;

    static readonly Vector3 Center = new(0, FloorY, Distance - 2);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        var room = kit.Within("Room", Center);
        var door = BuildRoom(area, room);
        room.Put("NearView", Polar(180, 12.2f, -FloorY));
        room.Put("FarView", Polar(0, 12.2f, -FloorY));
        room.Put("NearEdge", new(0.6f, -FloorY, -6.5f));
        room.Put("FarEdge", new(0.6f, -FloorY, 6.5f));
        room.Put("CrackView", new(-3.8f, 0, -5));
        var model = BowlModel.Build(room, default,
            (new(-7, 0, -2.5f), 130), (new(-10.2f, 0, 4.6f), 70), (new(7.4f, 0, -0.2f), 225), (new(10.2f, 0, 4.6f), 290),
            (new(6.6f, 0, -4), 250));
        room.HandSeal(Polar(180, 8.6f, -FloorY), isNeeded: () => !AreNearOnesIn(model)).Named("NearSeal");
        room.HandSeal(Polar(0, 8.6f, -FloorY), isNeeded: () => !model.HasAllShards).Named("FarSeal");
        room.ColorPool(default, radius: Distance, ColorPoolPiece.Warm);
        foreach (var side in Kit.Sides) room.WareShelf(new(side * 9.4f, 0, 2.2f), width: 5.4f, yaw: side * 20);

        var scene = StoryScene.OnCue(room.Put("Whole", new(-3.3f, 0, -5.2f), yaw: 50), s => Write(s, room, model, door));
        var seal = room.Seal(BowlModel.CrackFoot, room.Graph(m =>
        {
            m.State("Wait").On(Kit.Activate, "Settle");
            m.State("Settle", new WaitTime { Seconds = 1.5f }).Then("Play").On(Kit.Deactivate, "Wait");
            m.State("Play", scene.Play("DONE")).On("DONE", "Done");
            m.State("Done");
        })).Named("CrackSeal");
        seal.SetActive(false);
        model.MarkCrack(room, seal.Transform.Find("Sign")!.Object);

        var windows = Enumerable.Range(1, BowlModel.ShardCount).Select(chapter => BuildWindows(room, chapter)).ToArray();
        model.Mended = chapter => windows[chapter - 1].SetActive(true);
        AddHints(room, model, seal, scene);
        kit.Talk(new(0, 1, 2), size: new(8, 4, 8), "VO_P0001_MendingRoom", when: () => !model.HasAllShards, about: "BowlModel");

        // At the foot of the first dais, on the side that faces away from the way in.
        room.Charger(new(-9.6f, 0, -6), Spirit.SpiritType.Fire);
        room.SecretTarget(new(-3.1f, 0.9f, -11.6f), id: 1, yaw: 90);
        room.ShardTrail(new(-9, 0, -8.4f), new(-7.4f, 0, -10.9f), new(-4, 0, -11.6f));
        room.Put("SecretView", new(-5.4f, 0, -11.6f));
        area.EndAt(new(0, 0, Center.Z + Distance + 2));
    }

    /// <summary>A chapter has a window over each dais, since the shards are fitted from both.</summary>
    static SceneObject BuildWindows(Kit room, int chapter)
    {
        var yaw = (chapter - 3) * 30f;
        // The middle one clears the door's arch.
        var y = chapter == 3 ? 8.4f : 5.2f;
        (Vector3, float) Pose(float side) => (Polar(side, Distance - 0.35f, y), side);
        return ChapterWindow.Build(room, chapter, Pose(yaw), Pose(180 - yaw));
    }

    /// <summary>Whether the shards in sight of the first seal are in place.</summary>
    static bool AreNearOnesIn(BowlModel model) => model.Has(1) && model.Has(3) && model.Has(5);

    static void AddHints(Kit room, BowlModel model, SceneObject crackSeal, StoryScene scene)
    {
        var size = new Vector3(2 * Distance, 8, 2 * Distance);
        bool IsOnFarSide() => room.Root.Transform.PointToLocal(Partner.Instance.Transform.Position).Z > 0;
        bool IsInReach() => !model.HasAllShards && (!AreNearOnesIn(model) || IsOnFarSide());
        room.TalkOfHeavyBlocks(default, size, "VO_P0001_HintShards", IsInReach, about: "NearSeal");
        foreach (var (seal, isFar) in (ReadOnlySpan<(string, bool)>)[("NearSeal", false), ("FarSeal", true)])
            room.Hint(default, size, "VO_P0001_HintShards", afterSeconds: 40,
                when: () => IsInReach() && IsOnFarSide() == isFar && !Player.Instance.IsHoldingHand(), about: seal);
        room.Hint(default, size, "VO_P0001_HintBeacons", afterSeconds: 45, when: () => IsInReach() && Player.Instance.IsHoldingHand());
        room.Hint(default, size, "VO_P0001_HintFarShards", afterSeconds: 15,
            when: () => !model.HasAllShards && AreNearOnesIn(model) && !IsOnFarSide(), about: "FarSeal");
        room.Graph(m =>
        {
            m.State("Wait", new Check(() => model.HasAllShards) { YesEvent = "FITTED", EveryFrame = true }).On("FITTED", "Tune");
            m.State("Tune", new ActivateObject { Object = crackSeal }, new WaitTime { Seconds = 3 }).Then("Open?");
            m.State("Open?", new Check(() => scene.Spot.IsStarted || model.IsWhole) { NoEvent = "OPEN" }).On("OPEN", "Say");
            m.State("Say", new SayInBackground { TalkId = "VO_P0001_LastGap", When = () => !scene.Spot.IsStarted },
                new WaitTime { Seconds = 25 }).Then("Open?");
        });
    }

    static SceneObject BuildRoom(AreaBuilder area, Kit room)
    {
        room.GlazeFloor(default, Distance + 0.8f);
        var width = room.Rotunda(default, Distance, WallHeight - FloorY, sides: 12, without: 0);
        room.KilnCupola(Vector3.UnitY * (WallHeight - FloorY), Distance + 0.5f, height: 13);
        foreach (var yaw in (ReadOnlySpan<float>)[0, 180])
        {
            var half = room.Within("Dais", default, yaw);
            half.Ledge(new(0, 0, Distance - DaisDepth / 2), width: 6, DaisDepth, height: -FloorY);
            half.AddStaticMesh(half.Put("Paving", new(0, 0.016f - FloorY, Distance - DaisDepth / 2)),
                m => room.Palette.Style.AddPaving(m, room.Palette, width: 5.4f, DaisDepth - 0.6f));
            foreach (var side in Kit.Sides)
            {
                half.Steps(new(side * 7.32f, 0, 8.6f), width: 2.4f, height: -FloorY, yaw: -side * 90);
                // From the seal the steps are out of sight.
                half.Seam(new(side * 1.5f, 0.03f - FloorY, 8.6f), new(side * 2.4f, 0.03f - FloorY, 8.6f), width: 0.14f);
                foreach (var z in (ReadOnlySpan<float>)[7.1f, 10.1f]) half.Lantern(new(side * 6.8f, 0, z));
                half.Lantern(new(side * 2.6f, -FloorY, 12.8f), height: 2);
                half.Tree(Polar(side * 45, 12.8f), height: 7);
            }
        }
        room.WayIn(Polar(180, Distance, -FloorY));
        var exit = Polar(0, Distance, -FloorY);
        room.Wall(exit with { Y = 0 }, width, height: -FloorY - 0.02f);
        return area.KeepOpen(room.PortalWall(exit, width, WallHeight));
    }

    static void Write(StoryScript s, Kit room, BowlModel model, SceneObject door)
    {
        var spot = room.Root.Transform.Find("Whole")!;
        var fetters = spot.PointToLocal(room.Root.Transform.PointToWorld(BowlModel.CrackFoot));
        s.PlacePartner(fetters + new Vector3(1, 0, -0.7f), fetters)
            .LookAt(room.Put("Crack", BowlModel.CrackFoot + Vector3.UnitY)).Wait(1);
        // The bond's own fade covers the change. It clears in its last two seconds.
        s.Sequence.Track<TLShowLinkEffectTrack>()
            .At(s.Time, 4, new TLShowLinkEffect { _EffectType = Player.LinkEffectType.Special });
        s.Wait(1.9f).Do(model.MakeWhole).Sound("SE_MAP_SHARD_WHOLE").Wait(2.4f)
            .Say("VO_MODEL_Fit_01", "VoAction_Happy", Mood.Surprised, Mood.Joy).Wait(0.8f)
            .Say("VO_MODEL_MyPlace_01", "VoAction_Sad", Mood.Sad, Mood.Shy).LookAt(null)
            .Say("VO_MODEL_Come_01", "VoAction_Offer", Mood.Happy, Mood.Resolved).Activate(door);
    }
}
