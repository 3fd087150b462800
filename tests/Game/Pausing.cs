namespace Tests;

static class Pausing
{
    /// <summary>Pauses the game, runs that many frames, and resumes it.</summary>
    public static GameDriver PauseFor(this GameDriver game, int frames)
    {
        Framework.Instance.SetPause(true, Framework.PauseType.General);
        game.Step(frames);
        Framework.Instance.SetPause(false, Framework.PauseType.General);
        return game;
    }
}
