namespace Tests;

static class AreaStart
{
    /// <summary>Puts player and partner at the start of an area, and returns a scripted player for it.</summary>
    public static HeadsetScriptedPlayer StartIn(this GameDriver game, string area)
    {
        game.Object(area).Get<Area>()!.JumpTo();
        var player = new HeadsetScriptedPlayer(game) { Area = area };
        player.Wait(seconds: 2);
        return player;
    }
}
