namespace Game;

/// <summary>The mob table: one row of behaviour values for each kind and element. Units are metres, seconds and degrees.</summary>
public sealed class MobParamSO : SODictionary<MobParamSO.Data>
{
    public sealed record Data
    {
        public string Id = "";

        /// <summary>The pool that its mobs come from.</summary>
        public string Species = "";
        public Mob.MoveType MoveType;
        public Mob.AttackType AttackType;

        /// <summary>Patrols the spawner's waypoints while it has no target.</summary>
        public bool IsMove;

        /// <summary>Chases its target, up to <see cref="MoveRadius"/> from the spawner.</summary>
        public bool IsDetectionMove;
        public float MoveRadius;

        public float PartnerDetectionDistance, PlayerDetectionDistance;
        public MobAI.DetectionPriority DetectionPriority;

        /// <summary>The largest angle between the mob's forward and a target that it sees.</summary>
        public float ViewAngle;
        public float MoveSpeed;

        /// <summary>Period and peak-to-peak height of a flyer's bobbing.</summary>
        public float HoveringCycleTime, HoveringHeight;

        /// <summary>The duration of a turn on the spot.</summary>
        public float TurnToMoveInterval;

        /// <summary>How long a target must be in range before an attack, and the cooldown between attacks.</summary>
        public float FirstAttackInterval, AttackInterval;
        public int InitialHitPoint;

        /// <summary>The only element that hurts it, and the element of the charger that it drops.</summary>
        public Spirit.SpiritType WeakSpiritType, DeadPopSpiritType;
        public bool DropCharger, NoRespawnAfterDrop;

        /// <summary>After this time an untouched charger turns back into the mob; 0 means never.</summary>
        public float NonTouchChargerRespawnTime;

        /// <summary>The delay between the release of the charger's spirit and the respawn.</summary>
        public float SpiritReleasedRespawnTime;
        public float AttackDistance;

        /// <summary>Takes a random step of at least 1 m after each attack.</summary>
        public bool CanMovePostAttack;
        public float MovePostAttackMaxDistance;

        /// <summary>How long it goes for the player after a hit by a wrong element, and the pause before that can happen again.</summary>
        public float ReactionAttackDuration, ReactionAttackCoolTime;

        // Settings of the mob's PartnerThreatObject.
        public float PartnerReactionDistance, PartnerNervousMotionDistance, PartnerGuardMotionDistance;
        public bool NotCancelPartnerTalk, NotContinuePartnerReaction;

        public int MeleeDamageAmount;
        public string? BulletID;

        /// <summary>The time between the shots of a burst.</summary>
        public float BurstInterval;

        /// <summary>The scatter of a burst, as a fraction of the distance to the target.</summary>
        public float MinDisturbanceRadius, MaxDisturbanceRadius;

        /// <summary>The height of a lobbed shot above its start, halfway to the target.</summary>
        public float ParabolicHeight;

        public float BerserkerMoveSpeed, BerserkerAttackInterval;
        public int BerserkerMeleeDamageAmount;

        public bool Chases => IsDetectionMove && MoveType != Mob.MoveType.Stationary;
    }

    public override string GetId(Data row) => row.Id;
}
