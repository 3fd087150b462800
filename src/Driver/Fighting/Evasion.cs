namespace Driver;

/// <summary>Works out which way a scripted player should step to avoid the dangers that it has noticed.</summary>
public sealed class Evasion(HumanSenses senses)
{
    const float LookAheadSeconds = 1.6f;
    const float BulletMarginMetres = 0.75f, BlastMarginMetres = 0.8f;
    const float MeleeDistanceMetres = 3.2f;

    /// <summary>A direction is only taken if there is this much ground along it.</summary>
    const float ProbeMetres = 0.8f;

    static readonly float[] Detours = [0, 45, -45, 90, -90, 135, -135, 180];

    /// <summary>Further dangers, such as a boss's. Each returns a direction to flee in, or zero while it doesn't threaten.</summary>
    public List<Func<Vector3>> Hazards { get; } = [];

    static Vector3 Head => HumanSenses.Eyes.Position;

    /// <summary>The direction out of a circle on the ground; zero outside it.</summary>
    public static Vector3 OutOf(Vector3 centre, float radius)
    {
        var away = (Head - centre).Flat();
        if (away.Length() >= radius) return Vector3.Zero;
        return away.Length() > 0.1f ? away.Normalized() : HumanSenses.Eyes.Right.Flat().Normalized();
    }

    /// <summary>The direction off the track of something that will pass within the radius soon; zero if it won't.</summary>
    public static Vector3 OffTrack(Vector3 position, Vector3 velocity, float radius)
    {
        var toHead = (Head - position).Flat();
        var along = velocity.Flat();
        var seconds = along.LengthSquared() > 0.01f ? Vector3.Dot(toHead, along) / along.LengthSquared() : -1;
        var miss = toHead - along * seconds;
        if (seconds is < 0 or > LookAheadSeconds || miss.Length() > radius) return Vector3.Zero;
        return miss.Length() > 0.1f ? miss.Normalized() : Vector3.Cross(Vector3.UnitY, along).Normalized();
    }

    /// <summary>The walkable direction nearest to the wanted one.</summary>
    public static Vector3 Walkable(Vector3 wanted)
    {
        var feet = Player.Instance.Transform.Position;
        foreach (var yaw in Detours)
        {
            var direction = Maths.Euler(0, yaw, 0).Rotate(wanted);
            if (!NavMesh.Ray(feet, feet + direction * ProbeMetres, Player.Instance.NavMeshQueryFilter, out _)) return direction;
        }
        return wanted;
    }

    /// <summary>Zero while nothing threatens. On its way somewhere, the player runs past a striker that isn't about to strike.</summary>
    public Vector3 Direction(bool isOnTheWay = false)
    {
        var sum = Vector3.Zero;
        foreach (var (bullet, seen) in senses.Bullets)
            if (seen.IsSensed) sum += OffTrack(seen.Position, seen.Velocity, bullet.SphereCollider.Bounds.Size.X / 2 + BulletMarginMetres);
        foreach (var (point, seen) in senses.Blasts)
            if (seen.IsKnown) sum += OutOf(seen.Position, point._AttackCollider.Radius + BlastMarginMetres);
        foreach (var (mob, seen) in senses.Mobs)
        {
            if (!seen.IsSensed || mob._MobMeleeWeapon is not { } weapon) continue;
            if (!isOnTheWay || weapon.WeaponThreat!.Enabled) sum += OutOf(seen.Position, MeleeDistanceMetres);
        }
        foreach (var hazard in Hazards) sum += hazard();
        return sum.Length() < 0.01f ? Vector3.Zero : Walkable(sum.Normalized());
    }
}
