/*
 * Starts playback on a movie player that must have prepared its scene beforehand; otherwise
 * PlayMovie only logs an error. The clip's end does not stop the movie.
 */
namespace Game;

/// <summary>Cut-scene clip that starts the prepared movie, optionally with music.</summary>
public sealed class TLPlayMovie : Clip<TLPlayMovieBehaviour>
{
    public Exposed<MoviePlayer> _MoviePlayer;
    [Names(Named.Music)] public string _BGMID = "";
}

public sealed class TLPlayMovieBehaviour : ClipBehaviour<TLPlayMovie>
{
    MoviePlayer? _player;

    public override void OnBuild(Director director) => _player = Clip._MoviePlayer.Resolve(director);
    public override void OnStart(ClipFrame frame) => _player.Alive()?.PlayMovie(Clip._BGMID, null);
}
