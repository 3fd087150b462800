using static Game.BossKirinSpot;

namespace Driver;

/// <summary>
/// Steps out of the way of flying blocks, pulls the partner from the gravity ball, swings the bell when the Kirin lands behind one, and
/// then shoots a core.
/// </summary>
public sealed class KirinTactic() : BossTactic(Chapter3Map5.Recipe)
{
    const float BellReachMetres = 6, SwingDegrees = 26, BlockMarginMetres = 3.4f;

    /// <summary>Far enough from the partner for most blocks aimed at the player to miss her.</summary>
    static readonly Vector3 Post = KirinStage.At(-110, 4.5f);

    Func<bool> _isDown = null!, _isAbsorbing = null!, _canSwing = null!, _isBlockFlying = null!;
    List<Pendulum> _bells = [];
    Vector3 _blockFrom, _blockTo;

    BossKirin Kirin => (BossKirin)Boss;
    BossKirinSpot? FlyingSpot => Array.Find(Kirin.SpotList._Spots, spot => spot.IsFlying);

    Pendulum? BellAtKirin => Kirin is { IsStunning: false, CurrentSpot: { IsHidden: false } spot }
        ? _bells.Find(bell => Vector3.Distance(bell._Pivot.Position.Flat(), spot.StandLocator.Position.Flat()) < BellReachMetres)
        : null;

    /// <summary>Pulls a bell back and lets it go.</summary>
    public bool Swing(Pendulum bell)
    {
        if (!Catch(bell._Grabbable)) return false;
        Human.SetPull(true);
        Human.WaitUntil(() => bell.Angle > SwingDegrees, seconds: 2.5f);
        LetGo();
        return true;
    }

    /// <summary>Takes hold of an object with the magnet, after getting rid of any spirit.</summary>
    bool Catch(Grabbable grabbable)
    {
        var collider = grabbable.Object.GetInChildren<Collider>()!;
        Human.LookAt(() => collider.Bounds.Center);
        if (Human.Spirit != null) Human.PullTrigger();
        if (!Human.WaitUntil(() => Player.Instance.RightHandDevice.Pointer.CurrentPointable == grabbable, seconds: 1.5f))
            return false;
        Human.SetTrigger(true);
        if (Human.WaitUntil(() => grabbable.IsBeingGrabbed, seconds: 0.2f)) return true;
        LetGo();
        return false;
    }

    protected override void Begin()
    {
        _bells = Game.All<Pendulum>();
        _isDown = Human.Senses.Cue(() => Kirin.IsStunning && !IsGettingUp);
        _isAbsorbing = Human.Senses.Cue(() => Kirin.AbsorbBeamRoot.ActiveSelf);
        _canSwing = Human.Senses.Cue(() => BellAtKirin != null);
        _isBlockFlying = Human.Senses.Cue(TrackBlock);
        Human.Evasion.Hazards.Add(OffBlockPath);
    }

    protected override void Move()
    {
        bool IsCalled() => _isAbsorbing() || _isDown() || _canSwing();

        if (_isAbsorbing()) Rescue();
        else if (_isDown()) ShootCore();
        else if (_canSwing() && BellAtKirin is { } bell)
        {
            if (Swing(bell)) Human.WaitUntil(_isDown, seconds: 3, watching: Kirin.LeftCore.Object);
        }
        else if (!Human.WaitUntil(IsCalled, seconds: 0.5f, watching: Kirin.LeftCore.Object) && !Kirin.TractorBeamRoot.ActiveSelf
            && DistanceTo(Post) > 2)
        {
            Human.WalkTo(Post, IsCalled, seconds: 1);
        }
    }

    bool IsGettingUp => Kirin.Animator.Current() is var state && (state.IsNamed("Stun_Damage") || state.IsNamed("Stun_StandUp"));

    void ShootCore()
    {
        if (!Human.Charge(Spirit.SpiritType.Wind, isStrong: true, seconds: 6)) return;
        var core = new[] { Kirin.LeftCore, Kirin.RightCore }.Where(c => c.CurrentHp > 0)
            .MinBy(c => Vector3.Distance(c.Transform.Position, Feet));
        if (core == null || !Human.WaitUntil(() => core.IsActiveCore, seconds: 1, watching: core.Object)) return;
        if (Human.Shoot(core.Object, seconds: 1.5f)) Human.WaitUntil(() => !_isDown(), seconds: 2);
        else Human.WalkTo(KirinStage.At(180, 2), seconds: 1);
    }

    void Rescue()
    {
        if (!Catch(Fetters)) return;
        var toBall = (Kirin.GravityBallEffect.Transform.Position - Fetters.Transform.Position).Flat().Normalized();
        var aside = Maths.Euler(0, 100, 0).Rotate(toBall);
        Human.LookAt(() => HumanSenses.Eyes.Position + aside * 10);
        Human.WaitUntil(() => !Kirin.AbsorbBeamRoot.ActiveSelf, seconds: 6);

        // Set her down across the terrace from the post.
        Human.LookAt(() => KirinStage.At(110, 3, 0.6f));
        Human.Wait(2);
        LetGo();
        Human.Wait(0.5f);
    }

    void LetGo()
    {
        Human.SetPull(false);
        Human.SetTrigger(false);
        Human.Step();
    }

    /// <summary>A block heads for where the player stood when it set off.</summary>
    bool TrackBlock()
    {
        if (FlyingSpot is not { CurrentState: not State.BombBullet } spot) return false;
        if (spot.LastBulletSpeed < 1)
        {
            _blockFrom = spot.Grabbable.Transform.Position;
            _blockTo = Feet;
        }
        return true;
    }

    /// <summary>A swing curves towards the block's home, so the other side is the safe one.</summary>
    Vector3 OffBlockPath()
    {
        if (!_isBlockFlying() || FlyingSpot is not { } spot) return Vector3.Zero;
        var side = Vector3.Cross(Vector3.UnitY, _blockTo - _blockFrom).Normalized();
        var towards = spot.CurrentState == State.CurveBullet ? _blockFrom - spot.StandLocator.Position : KirinStage.Center - _blockTo;
        if (Vector3.Dot(side, towards) < 0) side = -side;
        return Vector3.Dot(Feet - _blockTo, side) < BlockMarginMetres ? side : Vector3.Zero;
    }
}
