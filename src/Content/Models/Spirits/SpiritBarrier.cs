using Kind = Game.BarrierPool.Type;

namespace Content;

/// <summary>
/// The shield effect shown when the wrong spirit hits: a wide ring in the required element's colour, with its emblem in the centre. It
/// pops up and fades out by itself.
/// </summary>
public sealed class SpiritBarrier : Component
{
    const float RiseSeconds = 0.14f;
    const float LifeSeconds = 1.4f;
    const float RingMetres = 2.5f;

    static readonly Material Material = EffectMaterials.Transparent("Refusal", Color.White);

    /// <summary>The shader turns it to the camera, so its bounds are a cube.</summary>
    static readonly Mesh Ring = new MeshBuilder().Plate(RingMetres, RingMetres).Build("Barrier")
        .WithBounds(Bounds.FromCenterSize(default, new Vector3(RingMetres)));

    /// <summary>The element each barrier kind requires (null if no single one), and whether it requires level 2.</summary>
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

    MeshRenderer _ring = null!;
    Color _color;
    float _size, _time;

    /// <summary>Builds a pool for each of the given barrier kinds.</summary>
    public static BarrierPoolManager BuildPools(SceneObject o, params Kind[] kinds) => o.Add(new BarrierPoolManager
    {
        _PoolOrders = [.. kinds.Select(kind =>
            new BarrierPoolManager.PoolOrder(kind, new Template($"Barrier{kind}", b => Build(b, kind)), PoolCount: 2))],
    });

    static void Build(SceneObject o, Kind kind) => o.Child("Look").Add<SpiritBarrier>(b =>
    {
        var (needed, isStrong) = Kinds[kind];
        var element = needed is { } type ? SpiritElement.Of(type) : null;
        b._color = element?.Color ?? Palette.PaleGold;
        b._size = isStrong ? 1.5f : 1;
        b._ring = b.Object.AddShadowlessMesh(Ring, Material);
        if (element == null) return;
        b.Object.Child("Sign", s =>
        {
            s.Transform.LocalScale = new Vector3(0.3f);
            s.Transform.LocalPosition = Vector3.UnitZ * 0.2f;
            s.AddShadowlessMesh(isStrong ? element.StrongForm : element.Form, SpiritElement.Shine);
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
        var rise = Maths.Clamp01(_time / RiseSeconds);
        var fade = Maths.Clamp01(_time / LifeSeconds);
        Transform.LocalScale = new Vector3(_size * (1.25f * rise - 0.25f * rise * rise) * (1 - fade * fade * fade));
        _ring.Values.Set("_Color", _color.WithAlpha(1 - fade * fade * fade));
    }
}
