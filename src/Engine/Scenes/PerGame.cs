namespace Engine;

/// <summary>A class-wide value that belongs to the running game: the next game in the same process starts with a fresh one.</summary>
public sealed class PerGame<T>(Func<T> create)
{
    int _game = -1;
    T _value = default!;

    public ref T Value
    {
        get
        {
            if (_game != Loop.Game)
            {
                _game = Loop.Game;
                _value = create();
            }
            return ref _value;
        }
    }
}
