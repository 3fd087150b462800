using Kind = Game.BarrierPool.Type;

namespace Content;

/// <summary>
/// What wards off the wrong spirit: a ring of plates in the colour of the element that is needed, with its form in the middle.
/// It springs up and pales again by itself.
/// </summary>
public sealed class SpiritBarrier : Component
{
    /// <summary>Seconds in which it springs up, and until it has paled.</summary>
    const float Rise = 0.14f, Life = 1.4f;

    static readonly Mesh Plates = MakePlates();

    /// <summary>Which element each kind asks for, if one alone, and whether it must be a strong one.</summary>
    static readonly Dictionary<Kind, (Spirit.SpiritType? Needed, bool IsStrong)> Kinds = new()
    {
        [Kind.Partner] = (null, false),
        [Kind.BossFireLv1] = (Spirit.SpiritType.Fire, false),
        [Kind.BossFireLv2] = (Spirit.SpiritType.Fire, true),
        [Kind.BossEarthLv2] = (Spirit.SpiritType.Earth, true),
        [Kind.BossWindLv2] = (Spirit.SpiritType.Wind, true),
        [Kind.BossMultiple] = (null, true),
        [Kind.MobFireLv1] = (Spirit.SpiritType.Fire, false),
        [Kind.MobEarthLv1] = (Spirit.SpiritType.Earth, false),
        [Kind.MobWindLv1] = (Spirit.SpiritType.Wind, false),
    };

    MeshRenderer _plates = null!;
    Color _color;
    float _size, _time;

    /// <summary>Pools for those kinds that can be needed in a place.</summary>
    public static BarrierPoolManager BuildPools(SceneObject o, params Kind[] kinds) => o.Add(new BarrierPoolManager
    {
        _PoolOrders = [.. kinds.Select(kind => new BarrierPoolManager.PoolOrder(kind, new Template($"Barrier{kind}", b => Build(b, kind)), PoolCount: 2))],
    });

    static void Build(SceneObject o, Kind kind) => o.Child("Look").Add<SpiritBarrier>(b =>
    {
        var (needed, isStrong) = Kinds[kind];
        var element = needed is { } type ? SpiritElement.Of(type) : null;
        b._color = element?.Color ?? Palette.PaleGold;
        b._size = isStrong ? 1.5f : 1;
        b._plates = b.Object.Show(Plates, Surfaces.Scraps);
        if (element == null) return;
        b.Object.Child("Sign", s =>
        {
            s.Transform.LocalScale = new Vector3(0.14f);
            s.Show(isStrong ? element.StrongForm : element.Form, SpiritElement.Shine);
        });
    });

    protected override void OnEnable()
    {
        _time = 0;
        Show();
    }

    protected override void Step()
    {
        _time += Clock.Delta;
        Show();
    }

    void Show()
    {
        var (risen, paled) = (Maths.Clamp01(_time / Rise), Maths.Clamp01(_time / Life));
        Transform.LocalScale = new Vector3(_size * (1.25f * risen - 0.25f * risen * risen) * (1 - paled * paled * paled));
        Transform.LocalRotation = Maths.Euler(0, 0, 40 * paled);
        _plates.Values.Set("_Color", _color.WithAlpha(0.75f * (1 - paled * paled)));
    }

    static Mesh MakePlates()
    {
        var it = new MeshBuilder().Paint(Color.White);
        for (var i = 0; i < 6; i++)
        {
            var place = Maths.Euler(0, 0, i * 60).Rotate(Vector3.UnitY * 0.3f);
            it.At(place.X, place.Y, 0, new Vector3(90, 0, 0)).Prism(6, 0.155f, 0.012f);
        }
        return SpiritShapes.AddRing(it.At(0, 0, 0, new Vector3(90, 0, 0)), 0.5f, 0.02f, 0.02f, 36).Build("Barrier");
    }
}
