namespace Game;

/// <summary>Each time it is enabled, grows box colliders along an axis by scaling their objects, and then deactivates its object.</summary>
public sealed class BoxColliderStretcher : Component
{
    public enum Axis { X, Y, Z }

    public BoxCollider[] _Colliders = [];
    public Axis _Axis = Axis.Z;
    public float _StartLength = 1, _EndLength = 10, _Time = 1;

    /// <summary>Its local y and z both follow a fraction of the length, whatever the axis.</summary>
    public Transform? _TipLocator;
    public float _ScaleColliderLengthToEffectTip = 0.75f;

    float _elapsedTime;

    public void SetLength(float length)
    {
        foreach (var box in _Colliders) box.Transform.LocalScale = box.Transform.LocalScale.WithElement((int)_Axis, length);
        var tip = _ScaleColliderLengthToEffectTip * length;
        _TipLocator?.LocalPosition = _TipLocator.LocalPosition with { Y = tip, Z = tip };
    }

    protected override void Wake()
    {
        foreach (var box in _Colliders)
        {
            box.Center = box.Center.WithElement((int)_Axis, 0.5f);
            box.Size = box.Size.WithElement((int)_Axis, 1);
        }
    }

    protected override void OnEnable()
    {
        _elapsedTime = 0;
        SetLength(0);
    }

    protected override void Step()
    {
        _elapsedTime += Clock.Delta;
        if (_elapsedTime > _Time) Object.SetActive(false);
        else SetLength(Maths.Lerp(_StartLength, _EndLength, Maths.InverseLerp(0, _Time, _elapsedTime)));
    }
}
