namespace Tests;

/// <summary>Plays the test course's talk stations with mouse and keyboard, carrying the partner onto each seal.</summary>
public sealed class TalkStationTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Test_Gimmicks");
    readonly DesktopScriptedPlayer _bot;

    public TalkStationTests() => _bot = new DesktopScriptedPlayer(_game);

    public void Dispose() => _game.Dispose();

    static bool IsAsking => Partner.Instance.AI.CurrentCommand is PartnerCommandDialog;

    bool IsOn(string gimmick) => _game.Machine(gimmick).ActiveState is "On" or "Up";

    void ArriveAt(string station)
    {
        var origin = _game.Object(_bot.Area = station).Transform;
        Player.Instance.Transform.SetPose(origin.PointToWorld(new Vector3(0, 0, 0.2f)), origin.Rotation);
        Partner.Instance.Teleport(origin.PointToWorld(new Vector3(0.4f, 0, 3.4f)), origin.Rotation * Maths.Euler(0, 180, 0));
        _bot.Wait(seconds: 0.5f);
    }

    void Answer(KeyCode key)
    {
        _bot.Wait(() => IsAsking);
        _game.Press(key);
        _bot.Wait(() => !IsAsking);
        _bot.Wait(seconds: 0.2f);
    }

    [Fact]
    public void She_can_be_asked_twice_and_then_gives_her_tour()
    {
        ArriveAt("QuestionStation");
        _bot.Carry("Fetters", to: "QuestionSeal");
        Answer(KeyCode.Y);
        Assert.True(IsOn("AskedLamp"));

        _bot.Carry("Fetters", to: "TourSeal");
        _bot.Wait(() => IsOn("TourLamp") && IsOn("TourStation/Flag"));

        _bot.Carry("Fetters", to: "QuestionSeal");
        Answer(KeyCode.N);
        Assert.False(IsOn("AskedLamp"));
    }

    [Fact]
    public void A_nod_counts_while_she_reminds_the_player_to_answer()
    {
        ArriveAt("QuestionStation");
        _bot.Carry("Fetters", to: "QuestionSeal");
        _bot.Wait(() => _game.Texts.Contains("Look at me, and nod or shake your head."), seconds: 20);
        _game.Press(KeyCode.Y);
        _bot.Wait(() => IsOn("AskedLamp"), seconds: 3);
    }

    [Fact]
    public void Lifting_her_in_the_middle_of_a_shot_loses_nothing()
    {
        ArriveAt("ArcheryStation");
        _game.Machine("ArcheryStation/Shutter").On(Kit.Deactivate, null).Send(Kit.Activate);
        _bot.Carry("Fetters", to: "BowSeal");
        _bot.Wait(() => Partner.Instance.IsGimmickOperating);
        _bot.Carry("Fetters", to: "ArcheryPlate");
        Assert.False(IsOn("ArcheryStation/Flag") || Partner.Instance.IsGimmickOperating);

        _bot.Carry("Fetters", to: "BowSeal");
        _bot.Wait(() => IsOn("ArcheryStation/Flag"));
    }
}
