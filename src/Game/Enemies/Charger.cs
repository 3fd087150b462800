namespace Game;

/// <summary>A source from which a hand takes spirits of one element. It is empty until what it gave has left the hand.</summary>
public class Charger : Pointable
{
    public Spirit.SpiritType _SpiritType;
    public Collider? _Lv1Collider, _Lv2Collider;

    int _spiritCount = 1;

    public Spirit.SpiritType SpiritType => _SpiritType;
    public Collider? Lv1Collider => _Lv1Collider;

    public override bool IsEnabled
    {
        get => base.IsEnabled && _spiritCount > 0;
        set => base.IsEnabled = value;
    }

    public Spirit? CreateSpirit(Transform target, bool isLevelUp)
    {
        _spiritCount--;
        return SceneObject.Create("Spirit", o =>
        {
            o.Transform.Position = Transform.Position;
            o.Add<Spirit>(s => s._Type = _SpiritType).OnRelease += (_, _) => _spiritCount++;
        }).Get<Spirit>();
    }

    public bool IsLv1Collider(Collider? collider) => collider != null && collider == _Lv1Collider;
    public bool IsLv2Collider(Collider? collider) => collider != null && collider == _Lv2Collider && collider != _Lv1Collider;
}
