namespace Content;

/// <summary>White puffs that rise from a boss while it rests. They tell the player that there is time to be healed.</summary>
sealed class BossSteam(BossBase boss, Renderer body) : Component
{
    static readonly Mesh Puff = new MeshBuilder().Paper(Color.White, glow: 0.35f).Sphere(0.5f, 7).Build("Puff");

    readonly ParticleSystem _puffs = new()
    {
        Materials = Surfaces.All[..1],
        Mesh = Puff,
        PlaysOnEnable = false,
        Surface = body,
        Rate = 30,
        Life = new(1.5f, 2.5f),
        Speed = new(0.4f, 1),
        Size = new(0.7f, 1.6f),
        Spin = new(-60, 60),
        Force = Vector3.UnitY * 2.5f,
        Color = Color.White,
        SizeOverLife = Curve.Through((0, 0.3f), (0.4f, 1), (1, 0)),
    };

    protected override void Wake() => Object.Add(_puffs);

    protected override void Step()
    {
        if (boss.IsResting == _puffs.IsEmitting) return;
        if (boss.IsResting) _puffs.Play();
        else _puffs.StopEmitting();
    }
}
