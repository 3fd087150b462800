namespace Game
{
    /// <summary>Marks a span of a sequence for its authors. It has no effect, except that the sequence lasts at least as long.</summary>
    public sealed class PlaceHolder : Clip<PlaceHolderBehaviour>
    {
        public string _Comment = "";
    }

    public sealed class PlaceHolderBehaviour : ClipBehaviour;
}

#pragma warning disable CA1050 // Usable in any sequence without importing a track namespace.
public sealed class PlaceHolderTrack : Track<Game.PlaceHolder>;
