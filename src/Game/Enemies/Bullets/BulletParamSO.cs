namespace Game;

/// <summary>The bullet table of mobs and bosses.</summary>
public sealed class BulletParamSO : SODictionary<BulletParamSO.Data>
{
    public sealed record Data
    {
        public string Id = "";

        /// <summary>Metres per second.</summary>
        public float Speed;
        public int DamageAmount;
        public float SizeScale;
        [Names(Named.Sound)] public string? ShootSEID, LoopSEID;

        /// <summary>The greatest turn rate of a homing or large bullet, in degrees per second.</summary>
        public float HomingRate;

        /// <summary>The number of level 1 spirits that destroy a large bullet.</summary>
        public int Durability;

        public float BerserkerSpeed;
        public int BerserkerDamageAmount;
        public float BerserkerHomingRate;
    }

    public override string GetId(Data row) => row.Id;
}
