namespace Game;

/// <summary>
/// The pool of rocks that the Dragon takes from: one floats at each rock point, and a spare flies in when one is taken.
/// It also bobs the stage's decorative rocks.
/// </summary>
public sealed class BossDragonRockGroupController : Component
{
    public Transform[] _ProvidePoints = [];

    /// <summary>Builds a rock on the given object.</summary>
    public Func<SceneObject, BossDragonRock> _RockInstance = null!;
    public int _RockReserveNum = 3;
    public DummyRockController[] _DummyRocks = [];

    // Speeds in degrees of phase per second, heights in metres.
    public float _DummyRockFloatingSpeedMin = 10, _DummyRockFloatingSpeedMax = 30;
    public float _DummyRockFloatingHeightMin = 0.7f, _DummyRockFloatingHeightMax = 1.5f;

    readonly List<Provider> _providers = [];
    readonly Queue<BossDragonRock> _reserveRocks = [];
    Provider? _chargingProvider;

    /// <summary>Takes the rock nearest to a point. Returns null while a point is being refilled, or if no spare is left.</summary>
    public BossDragonRock? GetRock(Vector3 catchPoint, float chargeTime)
    {
        if (_chargingProvider != null || _reserveRocks.Count == 0)
        {
            Log.Warning(_chargingProvider != null ? "既に補充待ちのProviderがいる" : "補充用の予備が戻ってきていない");
            return null;
        }
        _chargingProvider = _providers.MinBy(provider => Vector3.DistanceSquared(provider.ProvidePoint.Position, catchPoint))!;
        var rock = _chargingProvider.GetRock()!;
        rock.FloatingRock!.Enabled = false;
        _chargingProvider.StartCharge(_reserveRocks.Dequeue(), chargeTime);
        return rock;
    }

    public void ReturnRock(BossDragonRock rock)
    {
        rock.Object.SetActive(false);
        _reserveRocks.Enqueue(rock);
    }

    protected override void Wake()
    {
        foreach (var point in _ProvidePoints) _providers.Add(new Provider(point, CreateRock($"{point.Object.Name}Rock", point.Pose)));
        for (var i = 1; i <= _RockReserveNum; i++) ReturnRock(CreateRock($"ReserveRock{i}", Transform.Pose));
    }

    protected override void Start()
    {
        foreach (var dummy in _DummyRocks)
            dummy.Initialize(Rng.Range(_DummyRockFloatingSpeedMin, _DummyRockFloatingSpeedMax),
                Rng.Range(_DummyRockFloatingHeightMin, _DummyRockFloatingHeightMax));
    }

    protected override void Step()
    {
        _chargingProvider?.UpdateCharge();
        if (_chargingProvider is { IsCharging: false }) _chargingProvider = null;
        foreach (var dummy in _DummyRocks)
            if (dummy.IsValid) dummy.UpdateRock();
    }

    BossDragonRock CreateRock(string name, Pose pose)
    {
        var rock = Object.Child(name, o => _RockInstance(o)).Get<BossDragonRock>()!;
        rock.SetRockGroupController(this);
        rock.Transform.Pose = pose;
        rock.FloatingRock!.ResetFloating();
        return rock;
    }

    /// <summary>A rock point and the rock that floats at it, or is on its way there.</summary>
    sealed class Provider(Transform point, BossDragonRock rock)
    {
        const float RockChargeDistance = 26;

        BossDragonRock? _rock = rock;
        Vector3 _chargeBeginPos;
        float _elapsedTime, _chargeTime;

        public Transform ProvidePoint => point;
        public bool IsCharging { get; private set; }

        public BossDragonRock? GetRock()
        {
            var taken = _rock;
            _rock = null;
            return taken;
        }

        /// <summary>The rock starts behind the point as the player sees it.</summary>
        public void StartCharge(BossDragonRock chargeRock, float chargeTime)
        {
            var view = Player.Instance.FaceTransform!.Forward.Flat();
            var direction = view.LengthSquared() < 1e-5f ? -point.Forward : view.Normalized();
            _chargeBeginPos = point.Position + direction * RockChargeDistance;
            _rock = chargeRock;
            _rock.Transform.SetPose(_chargeBeginPos, point.Rotation);
            _rock.FloatingRock!.Enabled = false;
            _rock.Revive();
            _elapsedTime = 0;
            _chargeTime = chargeTime;
            IsCharging = true;
        }

        public void UpdateCharge()
        {
            _elapsedTime += Clock.Delta;
            IsCharging = _elapsedTime < _chargeTime;
            _rock!.Transform.Position = Maths.Lerp(_chargeBeginPos, point.Position, IsCharging ? _elapsedTime / _chargeTime : 1);
            if (IsCharging) return;
            _rock.FloatingRock!.Enabled = true;
            _rock.FloatingRock.ResetFloating();
        }
    }

    /// <summary>A decorative rock that bobs up and down.</summary>
    public sealed class DummyRockController
    {
        public enum Operation { None, Stop, Delete }

        public SceneObject? _Rock;
        public Operation _OperationForLowSpecDevice;

        Vector3 _originPos;
        float _phase, _radiansPerSecond, _height;

        public bool IsValid => _Rock != null;

        public void Initialize(float floatingSpeed, float floatingHeight)
        {
            if (!PlatformUtils.IsQuest2() && _OperationForLowSpecDevice != Operation.None)
            {
                if (_OperationForLowSpecDevice == Operation.Delete) _Rock!.Destroy();
                _Rock = null;
                return;
            }
            _originPos = _Rock!.Transform.Position;
            _phase = Rng.Range(0, MathF.Tau);
            _radiansPerSecond = floatingSpeed * Maths.DegToRad;
            _height = floatingHeight;
        }

        public void UpdateRock()
        {
            _phase = (_phase + _radiansPerSecond * Clock.Delta) % MathF.Tau;
            _Rock!.Transform.Position = _originPos + Vector3.UnitY * (MathF.Sin(_phase) * _height);
        }
    }
}
