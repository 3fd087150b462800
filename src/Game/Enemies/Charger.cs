namespace Game;

/// <summary>A source from which a hand takes spirits of one element.</summary>
public class Charger : Pointable
{
    public Spirit.SpiritType _SpiritType;
    public Collider? _Lv1Collider, _Lv2Collider;

    public Spirit.SpiritType SpiritType => _SpiritType;
    public Collider? Lv1Collider => _Lv1Collider;

    public Spirit? CreateSpirit(Transform target, bool isLevelUp) => null;

    public bool IsLv1Collider(Collider? collider) => collider != null && collider == _Lv1Collider;
    public bool IsLv2Collider(Collider? collider) => collider != null && collider == _Lv2Collider && collider != _Lv1Collider;
}
