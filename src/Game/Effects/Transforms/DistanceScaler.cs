namespace Game;

/// <summary>Scales transforms by a curve over the distance to the player or the partner.</summary>
public sealed class DistanceScaler : Component
{
    public ReferenceResolver.Type _OriginType;
    public ReferenceResolver.Part _OriginPart;

    /// <summary>The local point from which the distance is measured.</summary>
    public Vector3 _Offset;
    public float _CheckInterval = 1;
    public Curve _ScaleCurve = Curve.Constant(1);
    public Transform?[] _ScaleTargetList = [];

    /// <summary>The largest change of scale per second.</summary>
    public float _ScaleSmoothRate = 1;

    Transform? _origin;
    float _checkTimer, _targetScale = 1, _currentScale = 1;

    public void CheckDistance()
    {
        _origin = _origin.Alive() ?? ReferenceResolver.GetTransform(_OriginType, _OriginPart);
        if (_origin == null) return;
        var scale = _ScaleCurve.At(Vector3.Distance(Transform.PointToWorld(_Offset), _origin.Position));
        if (float.IsFinite(scale)) _targetScale = scale;
    }

    protected override void OnEnable() => _checkTimer = 0;

    protected override void Step()
    {
        if (_checkTimer > 0) _checkTimer -= Clock.Delta;
        else
        {
            CheckDistance();
            _checkTimer = _CheckInterval;
        }
        if (Maths.Approximately(_currentScale, _targetScale)) return;
        _currentScale = Maths.MoveTowards(_currentScale, _targetScale, _ScaleSmoothRate * Clock.Delta);
        foreach (var target in _ScaleTargetList) target.Alive()?.LocalScale = new Vector3(_currentScale);
    }
}
