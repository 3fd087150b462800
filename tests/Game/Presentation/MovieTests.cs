/*
 * Drives a movie player through loading, playing, pausing and stopping, and checks which callbacks
 * run and which scenes stay loaded. A movie is prepared first and can be played once the prepare
 * callback has run. Leftovers are found by looking for loaded scenes whose names begin with
 * Movie_.
 */
namespace Tests;

public sealed class MovieTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();
    readonly MoviePlayer _player = SceneObject.Create("Cinema").Add<MoviePlayer>();

    public void Dispose() => _game.Dispose();

    static IEnumerable<string> LoadedMovies => Scenes.All.Select(s => s.Name).Where(name => name.StartsWith("Movie_"));

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_movie_that_is_replaced_or_stopped_while_it_loads_is_unloaded_and_never_reports(int frames)
    {
        var reports = "";
        _player.PrepareMovie("Movie_Stay", loadByAddress: true, () => reports += "first");
        // The count is split into frames before and after the replacement: 0 gives 0 and 0, 1
        // gives 0 and 1, 2 gives 1 and 0.
        _game.Step(frames / 2);
        _player.PrepareMovie("Movie_Stay", loadByAddress: false, () => reports += "second");
        _game.Step(frames % 2);
        _player.StopMovie();
        _player.StopMovie();
        _game.Step(6);
        Assert.Equal("", reports);
        Assert.Empty(LoadedMovies);
    }

    [Fact]
    public void A_movie_pauses_with_the_game_and_unloads_itself_at_its_end()
    {
        bool isPrepared = false, hasEnded = false;
        _player.PrepareMovie("Movie_Prologue", loadByAddress: false, () => isPrepared = true);
        _game.Expect("PrepareMovieが完了するまで再生できません");
        _player.PlayMovie("", null);
        Assert.Single(_game.Errors);
        _game.RunUntil(() => isPrepared);

        _player.PlayMovie("BGM_MOVIE_PROLOGUE", null);
        // A repeated call while the movie plays must still have its end callback run; the first
        // call passed none.
        _player.PlayMovie("BGM_MOVIE_PROLOGUE", () => hasEnded = true);
        var video = _game.Run(seconds: 1).The<VideoPlayer>();
        Framework.Instance.SetPause(true, Framework.PauseType.General);
        _game.Run(seconds: 1);
        Assert.Equal(1, video.Time, 1);
        Framework.Instance.SetPause(false, Framework.PauseType.General);

        _game.RunUntil(() => hasEnded, seconds: 19.1f).Step(2);
        Assert.Empty(LoadedMovies);
    }
}
