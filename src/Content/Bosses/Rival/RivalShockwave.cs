namespace Content;

/// <summary>Moves the shockwave level over the floor until a shield wall stops it or its time is up.</summary>
sealed class RivalShockwave : Component
{
    const float Speed = 10, LifeSeconds = 2.1f;
    const int WallDamage = 10;

    float _age;

    protected override void OnEnable() => _age = 0;

    protected override void Step()
    {
        Transform.Position += Transform.Forward.Flat().Normalized() * (Speed * Clock.Delta);
        if ((_age += Clock.Delta) > LifeSeconds) Object.SetActive(false);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != Const.TagShieldWall) return;
        GimmickUtils.DispatchDamageToFsmVariable(other.Object, Object, WallDamage);
        Object.SetActive(false);
    }
}
