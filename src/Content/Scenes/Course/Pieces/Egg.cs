/*
 * Builds a grabbable egg with a sphere collider, raised by 0.5 so that it starts clear of the
 * given point. A caller must set _IsEnabled on its grabbable component before it can be carried.
 */
namespace Content;

static class EggPiece
{
    /// <summary>An egg that the magnet can carry. Grabbing is disabled at first.</summary>
    public static SceneObject Egg(this Kit kit, Vector3 at) => kit.Put("Egg", at + new Vector3(0, 0.5f, 0), 0, o =>
    {
        o.Add(new SphereCollider { Radius = 0.26f });
        kit.MakeGrabbable(o, mass: 3, "Egg", m =>
        {
            m.Lacquer(Palette.Paper)
                .Lathe(12, new(0, -0.27f), new(0.13f, -0.24f), new(0.23f, -0.12f), new(0.25f, 0),
                    new(0.2f, 0.17f), new(0.1f, 0.29f), new(0, 0.33f));
            m.Lacquer(Palette.Gold);
            SpiritShapes.AddRing(m.At(0, -0.02f, 0), 0.255f, 0.03f, 0.03f, 16);
        })._IsEnabled = false;
    });
}
