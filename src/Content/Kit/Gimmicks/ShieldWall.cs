using static Content.Kit;

namespace Content;

/// <summary>A lattice of tiles that stops enemy attacks. It loses tiles as it takes damage, and collapses with the last.</summary>
public sealed class ShieldWall : Component
{
    const float ShakeSeconds = 0.4f, RiseSeconds = 0.6f;

    public BoxCollider Collider = null!;

    /// <summary>The visible part and the navigation obstacles.</summary>
    public SceneObject Screen = null!;

    /// <summary>In the order in which they break.</summary>
    public SceneObject[] Tiles = [];
    public ParticleSystem Shards = null!;

    float _shakeSecondsLeft, _riseSecondsLeft;

    /// <summary>Raised with false when the wall collapses, and with true when it is rebuilt.</summary>
    public event Action<bool>? StandingChanged;

    public bool IsStanding => Collider.Enabled;

    /// <summary>Raises a collapsed wall before its time.</summary>
    public void Rebuild() => Get<StateMachine>()!.Send("REBUILD");

    /// <summary>Shows a hit that leaves the wall this fraction of its strength.</summary>
    public void ShowHit(float intact)
    {
        var broken = Tiles.Length - (int)MathF.Ceiling(intact * Tiles.Length);
        for (var i = 0; i < Tiles.Length; i++) Tiles[i].SetActive(i >= broken);
        Shards.Play();
        _shakeSecondsLeft = ShakeSeconds;
    }

    public void SetStanding(bool isStanding)
    {
        Collider.Enabled = isStanding;
        Screen.SetActive(isStanding);
        foreach (var tile in Tiles) tile.SetActive(isStanding);
        _riseSecondsLeft = isStanding ? RiseSeconds : 0;
        StandingChanged?.Invoke(isStanding);
    }

    protected override void Step()
    {
        if (_shakeSecondsLeft <= 0 && _riseSecondsLeft <= 0) return;
        _shakeSecondsLeft = MathF.Max(_shakeSecondsLeft - Clock.Delta, 0);
        _riseSecondsLeft = MathF.Max(_riseSecondsLeft - Clock.Delta, 0);
        Screen.Transform.LocalRotation = Maths.Euler(9 * _shakeSecondsLeft * MathF.Sin(_shakeSecondsLeft * 45), 0, 0);
        Screen.Transform.LocalScale = new Vector3(1, Easing.EaseOutBack(0.05f, 1, 1 - _riseSecondsLeft / RiseSeconds), 1);
    }
}

public static class ShieldWallPiece
{
    const float Thickness = 0.3f, TileMetres = 0.7f;

    /// <summary>
    /// A wall that collapses once attacks have dealt it <paramref name="strength"/> damage, and then activates its targets. With
    /// <paramref name="rebuildSeconds"/> it rises again.
    /// </summary>
    public static ShieldWall ShieldWall(this Kit kit, Vector3 at, float strength, float yaw = 0, float width = 2.8f, float height = 2.4f,
        float rebuildSeconds = float.PositiveInfinity, params SceneObject[] opens)
    {
        var o = kit.Put("ShieldWall", at, yaw);
        o.Tag = Const.TagShieldWall;
        o.Add<Lattice>();
        o.Add(new Body { IsKinematic = true });
        o.Add(new NavArea { Area = NavGeometry.Movable });
        var center = new Vector3(0, height / 2, 0);
        var size = new Vector3(width, height, Thickness);
        AddSolidBox(o, center, size);
        kit.AddStaticMesh(o, m => m.Paper(kit.Palette.Stone * 0.7f).At(0, 0.04f, 0).Box(new Vector3(width + 0.5f, 0.12f, 0.6f), 0.04f));

        var screen = o.Child("Screen");
        var columns = Math.Max((int)MathF.Round(width / TileMetres), 2);
        var rows = Math.Max((int)MathF.Round(height / TileMetres), 2);
        kit.AddSharedMesh(screen, $"ShieldWall {width} {height}", m => AddLattice(m, width, height, columns, rows));
        GimmickParts.AddNavObstacles(screen, center, size);
        var shards = ScrapEffects.AddBurst(o.Child("Shards", s => s.Transform.LocalPosition = center), kit.Palette.Accent,
            count: 16, speed: 6, size: 0.3f);
        shards.Force = Physics.Gravity;
        var wall = o.Add(new ShieldWall
        {
            Collider = o.Get<BoxCollider>()!,
            Screen = screen,
            Tiles = BuildTiles(kit, screen, new Vector2(width / columns, height / rows), columns, rows),
            Shards = shards,
        });
        o.Add(new FsmVariableDispatcher { _Fsm = o.Add<StateMachine>(m => BuildGraph(m, wall, strength, rebuildSeconds, opens)) });
        return wall;
    }

    /// <summary>Attacks report their damage through the variables "Damage" and "CollideObject".</summary>
    static void BuildGraph(StateMachine m, ShieldWall wall, float strength, float rebuildSeconds, SceneObject[] opens)
    {
        var damage = m.Var<float>("Damage");
        var left = m.Var("Strength", strength);
        m.Var<SceneObject?>("CollideObject");
        m.State("Standing", new Compare<float> { Value = damage, To = 0f, GreaterEvent = "HIT", EveryFrame = true }).On("HIT", "Hit");
        m.State("Hit",
            new Add<float> { Variable = left, Amount = damage, Subtract = true },
            new SetValue<float> { Variable = damage, Value = 0f },
            new Call(() => wall.ShowHit(intact: left.Value / strength)),
            PlaySound(wall.Object, "SE_MAP_SHIELD_HIT"),
            new Compare<float> { Value = left, To = 0f, GreaterEvent = "HOLDS", EqualEvent = "BREAKS", LessEvent = "BREAKS" })
            .On("HOLDS", "Standing").On("BREAKS", "Broken");
        List<FsmAction> collapse = [new Call(() => wall.SetStanding(false)), PlaySound(wall.Object, "SE_MAP_SHIELD_BREAK")];
        if (opens.Length > 0) collapse.Add(SendEventTo(Activate, opens));
        m.State("Broken", [.. collapse, new WaitTime { Seconds = rebuildSeconds }]).Then("Rebuild").On("REBUILD", "Rebuild");
        m.State("Rebuild", new SetValue<float> { Variable = left, Value = strength }, new Call(() => wall.SetStanding(true)),
            PlaySound(wall.Object, "SE_MAP_SHIELD_RISE")).Then("Standing");
    }

    static void AddLattice(MeshBuilder m, float width, float height, int columns, int rows)
    {
        m.Lacquer(Palette.Ink);
        for (var i = 1; i < columns; i++) m.At(width * i / columns - width / 2, height / 2, 0).Box(new Vector3(0.06f, height, 0.16f));
        for (var i = 1; i < rows; i++) m.At(0, height * i / rows, 0).Box(new Vector3(width, 0.06f, 0.16f));
        foreach (var side in Sides)
            m.Lacquer(Palette.Red).At(side * width / 2, 0, 0).Prism(6, 0.15f, height, 0.02f)
                .Lacquer(Palette.Gold).At(side * width / 2, 0, 0).Prism(6, 0.2f, 0.3f, 0.03f);
        var eaves = width / 2 + 0.35f;
        m.Lacquer(Palette.Red).At(0, 0, 0).Beam(new(-eaves, height, 0), new(eaves, height, 0), new(0.36f, 0.16f), rise: 0.18f);
    }

    /// <summary>The tiles break from the top down, in a scattered order within each row.</summary>
    static SceneObject[] BuildTiles(Kit kit, SceneObject screen, Vector2 size, int columns, int rows) =>
    [
        .. from row in Enumerable.Range(0, rows)
           from column in Enumerable.Range(0, columns)
           orderby (column * 5 + row * 3) % 4 * 0.5f - row
           select screen.Child("Tile", tile =>
           {
               tile.Transform.LocalPosition = new Vector3((column + 0.5f - columns / 2f) * size.X, (row + 0.5f) * size.Y, 0);
               kit.AddSharedMesh(tile, $"ShieldTile {size}", m => m
                   .Paper(Palette.Paper).Box(new Vector3(size.X - 0.07f, size.Y - 0.07f, 0.14f), 0.03f)
                   .Lacquer(kit.Palette.Accent).At(0, 0, 0, new Vector3(0, 0, 45)).Box(new Vector3(0.26f, 0.26f, 0.22f), 0.03f));
           }),
    ];
}
