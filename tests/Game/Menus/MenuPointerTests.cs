namespace Tests;

/// <summary>Two buttons in front of the player on the title screen, with both menu hands free.</summary>
public sealed class MenuPointerTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();
    readonly VRUIButton _left, _right;
    readonly List<string> _events = [];

    public MenuPointerTests()
    {
        _left = Button("A", -0.5f);
        _right = Button("B", 0.5f);
        _game.LeftHand.AimAt("SafePoint");
        _game.RightHand.AimAt("SafePoint").Press(Engine.Button.Trigger);
    }

    public void Dispose() => _game.Dispose();

    static VRUIPointer Pointer(Const.LeftOrRight hand) =>
        (hand == Const.LeftOrRight.Left ? Player.Instance._MenuLeftHand : Player.Instance._MenuRightHand).Pointer;

    VRUIButton Button(string name, float x) => SceneObject.Create(name, o =>
    {
        o.Layer = Const.LayerUI;
        o.Transform.Position = Player.Instance.Transform.PointToWorld(new Vector3(x, Devices.EyeHeight, 2));
        o.Add(new PlateCollider { Size = new Vector3(0.4f, 0.2f, 0.01f) });
        o.Add(new VRUIButton
        {
            _ButtonRenderer = o.Add<MeshRenderer>(),
            _EventOnClick = () => _events.Add($"{name} clicked"),
            _EventOnLongPress = () => _events.Add($"{name} held"),
        });
    }).Get<VRUIButton>()!;

    int Hovers => _game.Sounds.Count(s => s == "SE_UI_HOVER");

    [Fact]
    public void The_second_hand_is_inactive_until_the_first_leaves_its_button()
    {
        var before = Hovers;
        _game.RightHand.AimAt("A");
        _game.Step(3);
        _game.LeftHand.AimAt("B").Press(Engine.Button.Trigger);
        Assert.Equal((true, false, 1), (_left.IsBeingPointed, _right.IsBeingPointed, Hovers - before));
        Assert.True(Pointer(Const.LeftOrRight.Left).IsInactivePointing);
        Assert.Empty(_events);

        _game.RightHand.AimAt("SafePoint");
        _game.Step(3);
        Assert.Equal((false, true, 2), (_left.IsBeingPointed, _right.IsBeingPointed, Hovers - before));
        _game.LeftHand.Press(Engine.Button.Trigger);
        Assert.Equal(["B clicked"], _events);
    }

    [Fact]
    public void A_click_begins_and_ends_on_the_same_button()
    {
        _game.RightHand.AimAt("A");
        _game.Step(2);
        _game.RightHand.Hold(Engine.Button.Trigger);
        _game.Step(2);
        _game.RightHand.AimAt("B");
        _game.Step(2);
        _game.RightHand.Release(Engine.Button.Trigger);
        _game.Step(2);
        Assert.Empty(_events);

        // Menus must work while the game is paused.
        Framework.Instance.SetPause(true, Framework.PauseType.Option);
        _game.RightHand.Hold(Engine.Button.Trigger);
        _game.Run(seconds: 1.25f);
        _game.RightHand.Release(Engine.Button.Trigger);
        _game.Step(2);
        Assert.Equal(["B held", "B held", "B held", "B clicked"], _events);
    }

    [Fact]
    public void A_click_may_destroy_its_button_and_hide_both_hands()
    {
        _left._EventOnClick = () =>
        {
            _left.Object.Destroy();
            Player.Instance.SetHandType(Player.HandType.HandDevice);
        };
        _game.RightHand.AimAt("A").Press(Engine.Button.Trigger);
        _game.Run(seconds: 0.5f);
        Assert.False(Pointer(Const.LeftOrRight.Right).IsActivePointing);

        Player.Instance.SetHandType(Player.HandType.MenuHand);
        _game.RightHand.AimAt("SafePoint");
        _game.LeftHand.AimAt("B").Press(Engine.Button.Trigger);
        Assert.Equal(["B clicked"], _events);
    }
}
