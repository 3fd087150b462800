namespace Game;

/// <summary>
/// Rolls falling fetters off the player, on whom they would rest, and out of heavy blocks, which they pass through and which would bury
/// them.
/// </summary>
sealed class FettersRollOff(Fetters fetters)
{
    const float MetresPerSecond = 2;

    /// <summary>A sphere that reaches a little below the fetters.</summary>
    const float ProbeRadiusMetres = 0.25f, ProbeHeightMetres = 0.15f;

    readonly Collider?[] _found = new Collider?[8];
    readonly int _layers = Layers.Mask("Pointable", "Player");

    /// <summary>Returns true while there is something to roll off.</summary>
    public bool Step()
    {
        var position = fetters.Transform.Position;
        var count = Physics.OverlapSphere(
            position + Vector3.UnitY * ProbeHeightMetres, ProbeRadiusMetres, _found, _layers, QueryTriggers.Ignore);
        for (var i = 0; i < count; i++)
        {
            var other = _found[i]!;
            if (other.Object.Layer != Const.LayerPlayer && other.Body?.Get<Grabbable>() is not { IsLv2Grabbable: true }) continue;
            var away = (position - other.Bounds.Center).Flat().Normalized();
            if (away == Vector3.Zero) away = Vector3.UnitX;
            fetters.SetEnableKinematic(false);
            fetters.Rigidbody.Velocity = away * MetresPerSecond + Vector3.UnitY * fetters.Rigidbody.Velocity.Y;
            return true;
        }
        return false;
    }
}
