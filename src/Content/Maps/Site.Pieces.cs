namespace Content;

// What more than one area is made of.
public sealed partial class Site
{
    /// <summary>
    /// An isle that waits somewhere until it is activated, and then lies between two others, with a gangway to a place on each of them.
    /// </summary>
    public SceneObject Ferry(Vector3 from, Vector3 to, float width, float depth, Vector3 near, Vector3 far)
    {
        const float Seconds = 5;
        var isle = Way(Kit.MovingIsle(from, to, width, depth, Map, Seconds));
        var (deck, edge) = (new Kit(isle, Kit.Look), new Vector3(0, 0.02f, depth / 2 - 0.8f));
        deck.Bridge(near - to, edge with { Z = -edge.Z }, 2.4f, 0.1f);
        deck.Bridge(edge, far - to, 2.4f, 0.1f);
        return isle;
    }

    /// <summary>A tower whose lift stands at the foot of its front, the place, and ends 4.5 m behind that, on the top.</summary>
    public void Tower(Vector3 at, float width, float depth, float height)
    {
        const float LiftDistance = 1.5f;
        var top = at + Vector3.UnitY * height;
        Kit.Ledge(at + new Vector3(0, -0.08f, depth / 2), width, depth, height + 0.08f);
        foreach (var side in Kit.Sides)
        {
            Kit.Pavilion(top + new Vector3(side * (width / 2 - 1.4f), 0, 1.4f), 1.7f, 1.7f, 2.2f);
            Kit.Banner(at + new Vector3(side * (width / 2 - 2.8f) - 0.4f, 0, -0.4f), height - 1);
        }
        Kit.Lift(at - Vector3.UnitZ * LiftDistance, height, LiftDistance + 4.5f);
    }

    /// <summary>Pairs of lamps on both sides of a way along the z axis, the nearest first.</summary>
    public SceneObject[][] Lamps(float aside, float height, params float[] along) =>
        Array.ConvertAll(along, z => Array.ConvertAll(Kit.Sides, side => Kit.Lamp(new(side * aside, height, z), 1.6f)));

    /// <summary>
    /// The end of a map: a pagoda that was seen from afar, and before it the gate of light, which opens when the fetters lie in their place.
    /// The court begins at the place and reaches 25 m along the z axis.
    /// </summary>
    public void GoalCourt(Vector3 at, float size, int floors)
    {
        Kit.Isle(at + new Vector3(0, -0.08f, 11.5f), 24, 27);
        Kit.Floor(at + new Vector3(0, 0, 6.5f), 5, 14);
        var gate = at + new Vector3(0, 0, 8.9f);
        Kit.Seal(at + new Vector3(0, 0, 5.1f), Way(Kit.Shutter(gate, 3, 1.7f)));
        Kit.Flank(gate, 1.7f, 11.8f, 2);
        Kit.Pagoda(at + new Vector3(0, 0, 17.5f), size, floors);
        LeadsTo(at + new Vector3(0, 0, 10.5f));
    }
}
