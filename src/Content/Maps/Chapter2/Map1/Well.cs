namespace Content;

/// <summary>
/// The plan that the storeys of the well share. Each starts halfway across its gallery with the shaft to the left, and is laid out in
/// degrees round the shaft and metres from its axis.
/// </summary>
static class Well
{
    public const float Inner = 8, Middle = 13, Outer = 18, Storey = 7;
    const float GalleryStart = -22;

    public static readonly Vector3 Center = new(-Middle, 0, 0);

    /// <summary>The box that holds one storey, for entry triggers and hints.</summary>
    public static readonly Vector3 StoreyCenter = Center + Vector3.UnitY, StoreySize = new(2 * Outer, 4, 2 * Outer);

    public static Vector3 At(float degrees, float radius, float y = 0) => Center + Masonry.Polar(degrees, radius) with { Y = y };

    /// <summary>Confines an area to its own storey, since the others lie right above and below it.</summary>
    /// <remarks>The bounds are low, so that a stone left on a wall or a jar respawns.</remarks>
    public static void SetStorey(AreaBuilder area)
    {
        area.SetEntry(StoreyCenter, StoreySize);
        area.Bounds = Bounds.Empty.With(Center + new Vector3(-Outer, -2, -Outer)).With(Center + new Vector3(Outer, 2.5f, Outer));
    }

    /// <summary>
    /// The gallery, with the lift that leads down from its end. Its riders arrive turned <paramref name="arrivalTurn"/> degrees towards
    /// the shaft, to which its cage is open.
    /// </summary>
    public static void BuildGallery(AreaBuilder area, float liftDegrees, float arrivalTurn)
    {
        var kit = area.Kit;
        var end = liftDegrees + 14;
        SetStorey(area);
        kit.Gallery(Center, Inner, Outer + 0.3f, GalleryStart, end);
        foreach (var degrees in (ReadOnlySpan<float>)[GalleryStart + 1, end - 1])
            kit.Wall(At(degrees, Middle), Outer - Inner, 2.6f, -degrees);
        var lift = kit.Lift(At(liftDegrees, Middle), rise: -Storey, ahead: 0, yaw: -liftDegrees, isOpenLeft: true).Named("Lift");
        lift.Get<Elevator>()!._UpLocator.Transform.LocalRotation = Maths.Euler(0, -arrivalTurn, 0);
        kit.Hint(At(liftDegrees, Middle, 1), size: new(7, 4, 7), "VO_P0001_HintLift", afterSeconds: 12, when: () => lift.IsIn("Off"),
            about: "Lift");
        kit.Chain(At(liftDegrees, Middle, 3.6f), At(liftDegrees, Outer, 6.2f), sag: 0.2f, size: 0.5f);
        kit.Lantern(At(liftDegrees, Middle + 3));
        area.EndAt(At(liftDegrees + 9, Middle, -Storey), yaw: -liftDegrees - 9);
    }

    /// <summary>A wall across the gallery with a door in it. Returns the door, and a kit that builds relative to it.</summary>
    public static (SceneObject Door, Kit Kit) BuildDoor(AreaBuilder area, float degrees)
    {
        var kit = area.Kit.Within("Partition", At(degrees, Middle), -degrees);
        kit.FlankingWalls(default, from: 1.8f, to: 5.3f, height: 3.2f);
        return (area.KeepOpen(kit.Door(default, width: 3, height: 3.2f)), kit);
    }

    public static ShapedStone Stone(AreaBuilder area, string name, StoneShape shape, Vector3 at = default)
    {
        var stone = area.Kit.ShapedStone(name, at, shape);
        area.WithRespawn(stone.Object);
        return stone;
    }

    /// <summary>A socket that keeps its stone. The stone lies in it in a saved game that resumes further down.</summary>
    public static void Socket(AreaBuilder area, Vector3 at, float yaw, ShapedStone stone, params SceneObject[] opens)
    {
        var seat = area.Kit.StoneSocket(at, yaw, stone, keepsStone: true, opens).Get<FitGrabbable>()!.GetFitLocator();
        area.Area._ClearEvent += () =>
        {
            stone.Object.Transform.Pose = seat.Pose;
            stone.Object.SetActive(true);
        };
    }
}
