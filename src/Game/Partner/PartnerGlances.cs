namespace Game;

/// <summary>While she watches the player, her eyes wander now and then to something around her.</summary>
sealed class PartnerGlances(Partner partner)
{
    const float RadiusMetres = 12, MaxDegrees = 70;

    /// <summary>How long something stays interesting, in seconds.</summary>
    const float MinInterestSeconds = 4, MaxInterestSeconds = 9;

    /// <summary>The chance in each tenth of a second that she glances at it, so she looks at the player most of the time.</summary>
    const float GlanceRate = 0.05f;

    static readonly PerGame<int> ThingLayers = new(() => Layers.Mask("Default", "Pointable", "SpiritObject", "Mob", "Boss"));

    readonly VisualRng _random = new(1);
    readonly Collider?[] _found = new Collider?[64];
    float _nextChoiceTime;
    bool _isGlancing;

    public void Step(bool isWatching)
    {
        if (!isWatching)
        {
            if (_isGlancing) LookAround(null);
            return;
        }
        if (Clock.Now < _nextChoiceTime) return;
        _nextChoiceTime = Clock.Now + _random.Range(MinInterestSeconds, MaxInterestSeconds);
        LookAround(Choose());
    }

    void LookAround(Transform? target)
    {
        _isGlancing = target != null;
        partner.IK.SetSubLookAtTarget(target, Vector3.Zero, GlanceRate, continueTime: -1);
    }

    Transform? Choose()
    {
        var eyes = partner.NeckTransform.Position;
        var count = Physics.OverlapSphere(eyes, RadiusMetres, _found, ThingLayers.Value, QueryTriggers.Ignore);
        var first = count == 0 ? 0 : (int)_random.Range(0, count - 0.01f);
        for (var i = 0; i < count; i++)
        {
            var thing = _found[(first + i) % count]!;
            if (IsInteresting(thing) && Maths.Angle((thing.Transform.Position - eyes).Flat(), partner.Transform.Forward) < MaxDegrees)
                return thing.Transform;
        }
        return null;
    }

    /// <summary>Whatever can be shot or pointed at.</summary>
    static bool IsInteresting(Collider thing) =>
        thing.Get<Pointable>() != null || thing.Body?.Get<SpiritCollisionController>() != null;
}
