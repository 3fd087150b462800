using static Content.Kit;

namespace Content;

public static class GreatHeadPiece
{
    const float EyeRadius = 2.4f, SkullZ = 6.2f;

    static readonly Vector3 EyeCenter = new(0, 1.6f, 0.5f);

    /// <summary>
    /// The head of a buried colossus, 13 m wide, placed by its eye. The pupil is a gong, which can be struck only while the head is
    /// active and the eye open.
    /// </summary>
    public static SceneObject GreatHead(this Kit kit, Vector3 at, params SceneObject[] opens) => kit.Put("GreatHead", at, 0, o =>
    {
        o.Add(new HullCollider { Mesh = new MeshBuilder().With(AddSkull).Build("Skull") });
        o.Child("Eye", e => AddSolidBox(e, new Vector3(0, 1.6f, 0.3f), new Vector3(2 * EyeRadius, 3.2f, 1)));
        kit.AddStaticMesh(o, m => AddHead(m, kit.Palette));
        // The hands keep the gong from being shot from so far aside that the back of the head can be seen too.
        foreach (var side in Sides)
            o.Child("Hand", h => AddSolidBox(h, new Vector3(side * 3.9f, 1.6f, -1), new Vector3(1.4f, 3.2f, 4.2f)));

        var gong = kit.ForChild(o).Gong(Vector3.UnitZ * -0.5f, yaw: 0, element: null, opens);
        kit.AddLight(gong, height: 2, range: 5).Transform.LocalPosition -= Vector3.UnitZ * 2;
        gong.SetActive(false);
        var ball = o.Child("Ball", b => b.Transform.LocalPosition = EyeCenter);
        kit.AddDynamicMesh(ball, m => AddEyeball(m, kit.Palette));
        ball.Add(new RollingEye(gong));
        GimmickParts.AddOnOffStateMachine(o,
            on: [PlaySound(o, "SE_MAP_GREAT_EYE"), new ActivateObject { Object = gong }],
            off: [PlaySound(o, "SE_MAP_GREAT_EYE"), new ActivateObject { Object = gong, Active = false }]);
    });

    static void AddSkull(MeshBuilder m) =>
        m.At(0, 0, SkullZ, new Vector3(0, 30, 0)).Lathe(6, new(6.1f, -0.3f), new(6.5f, 2.6f), new(6.2f, 5), new(4.6f, 7.4f));

    static void AddHead(MeshBuilder m, Palette palette)
    {
        AddSkull(m.Paper(palette.Stone * 1.25f));
        m.Lacquer(palette.Glaze * 1.15f).At(0, 6.4f, SkullZ, new Vector3(-4, 30, -8))
            .Lathe(6, new(8, 0), new(4, 2.6f), new(0, 13));
        m.Paper(Palette.Red * 0.7f).Lathe(6, new(4.3f, 2.4f), new(3.2f, 5));
        m.Paper(palette.Stone * 0.8f).At(0, 0, 0).Beam(new(-3, 4.3f, 0.5f), new(3, 4.3f, 0.5f), new(1, 0.6f), rise: -0.5f);
        foreach (var side in Sides)
            foreach (var (i, length) in Enumerable.Index<float>([2.7f, 3.5f, 3.8f, 3.3f]))
            {
                var foot = new Vector3(side * 3.9f, -0.2f, i * 1.05f - 2.6f);
                var knuckle = foot + new Vector3(side * 0.3f, length * 0.65f, 0);
                m.Paper(palette.Stone * 1.25f).Tube([foot, knuckle, foot + new Vector3(side * -0.4f, length, 0)], 0.56f, 6);
            }
    }

    /// <summary>Half a ball: the lid with its lashes in front, the white of the eye on the flat back.</summary>
    static void AddEyeball(MeshBuilder m, Palette palette)
    {
        m.Paper(palette.Stone * 1.5f).At(0, 0, 0, FaceFront).Dome(EyeRadius, 12);
        m.Paper(palette.Accent, glow: 0.4f).At(0, 0, 0, -FaceFront).Prism(12, EyeRadius * 0.94f, 0.12f);
        static Vector3 OnLid(float yaw, float pitch) => Maths.Euler(pitch + 16 - yaw * yaw / 200, 180 + yaw, 0).Forward() * EyeRadius;
        m.Lacquer(Palette.Ink).At(0, 0, 0).Tube([.. Enumerable.Range(-5, 11).Select(i => OnLid(i * 13, 0))], 0.1f, 4);
        for (var yaw = -39; yaw <= 39; yaw += 26) m.Tube([OnLid(yaw, 0), OnLid(yaw * 1.2f, 15)], 0.07f, 4);
    }

    /// <summary>Rolls the lid back while the pupil is there.</summary>
    sealed class RollingEye(SceneObject pupil) : Component
    {
        const float DegreesPerSecond = 360;

        float _degrees;

        protected override void Step()
        {
            _degrees = Maths.MoveTowards(_degrees, pupil.Active ? 180 : 0, DegreesPerSecond * Clock.Delta);
            Transform.LocalRotation = Maths.Euler(_degrees, 0, 0);
        }
    }
}
