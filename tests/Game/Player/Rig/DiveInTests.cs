namespace Tests;

/// <summary>Moves the head into thin walls and dynamic objects in front of the player, always within a metre of the root.</summary>
public sealed class DiveInTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public DiveInTests()
    {
        Player.Instance.EnterMap(isIngame: false);
        _game.Step(2);
    }

    public void Dispose() => _game.Dispose();

    static bool IsInside => Player.Instance.DiveInControl.IsInsideObject;
    static bool IsDark => Player.Instance.DiveInControl._BlackBoxStatic.Active;

    static DiveInObject Block(float from, float to, bool isMoving = false) => SceneObject.Create("Block", o =>
    {
        o.Transform.Position = new Vector3(0, 1.5f, (from + to) / 2);
        o.Add(new BoxCollider { Size = new Vector3(4, 3, to - from) });
        var look = o.Add<MeshRenderer>();
        o.Add(new DiveInObject { _RendererList = [look], _IsDynamicObject = isMoving });
    }).Get<DiveInObject>()!;

    static bool IsHidden(DiveInObject it) => it._RendererList[0]!.ForcedOff;

    void MoveHead(float z)
    {
        var from = Devices.Head.Position.Z;
        for (var i = 1; i <= 20; i++)
        {
            _game.Head.MoveTo(new Vector3(0, 1.6f, Maths.Lerp(from, z, i / 20f)));
            _game.Step();
        }
        _game.Step(2);
    }

    [Fact]
    public void A_wall_can_only_be_left_where_the_head_entered()
    {
        var wall = Block(0.2f, 0.5f);
        MoveHead(0.3f);
        Assert.True(IsInside && IsDark && IsHidden(wall));
        MoveHead(0);
        Assert.False(IsInside || IsDark || IsHidden(wall));

        MoveHead(0.9f);
        Assert.True(IsInside && IsDark && IsHidden(wall));
        MoveHead(0);
        Assert.False(IsInside || IsDark || IsHidden(wall));
    }

    [Fact]
    public void A_dynamic_object_can_be_left_anywhere_and_a_deactivated_one_releases_the_head()
    {
        var beast = Block(0.2f, 0.5f, isMoving: true);
        MoveHead(0.3f);
        Assert.True(IsInside && !IsDark && Player.Instance.DiveInControl._BlackBoxDynamic.Active);
        MoveHead(0.9f);
        Assert.False(IsInside);

        MoveHead(0.3f);
        beast.Object.SetActive(false);
        _game.Step();
        Assert.False(IsInside || IsHidden(beast));
    }

    [Fact]
    public void On_a_screen_somebody_right_behind_the_player_does_not_darken_the_view()
    {
        _game.UseDesktopControls();
        _game.Step(2);
        Block(-0.3f, 0.1f, isMoving: true);
        _game.Step(3);
        Assert.True(IsInside && !IsDark && !Player.Instance.DiveInControl._BlackBoxDynamic.Active);
    }

    [Fact]
    public void From_one_wall_into_the_next_it_stays_dark()
    {
        var first = Block(0.2f, 0.5f);
        var second = Block(0.45f, 1);
        MoveHead(0.47f);
        Assert.True(IsHidden(first) && IsHidden(second));
        second.SetRenderersEnabled(false, originalId: -1);
        first.Object.Destroy();
        _game.Step(2);
        Assert.True(IsInside && IsDark);

        // Another requester keeps the second wall hidden.
        Player.Instance.WarpTo(Vector3.UnitX * 30, Quaternion.Identity);
        Assert.True(!IsInside && IsHidden(second));
        second.SetRenderersEnabled(true, originalId: -1);
        Assert.False(IsHidden(second));
    }
}
