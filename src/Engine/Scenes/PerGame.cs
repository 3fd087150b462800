namespace Engine;

/// <summary>Lazily created static state of the running game. The next game in the same process gets a fresh value.</summary>
public sealed class PerGame<T>(Func<T> create)
{
    int _game = -1;
    T _value = default!;

    public ref T Value
    {
        get
        {
            if (_game != Loop.GameId)
            {
                // In this order, a factory that throws is tried again instead of leaving a stale value.
                _value = create();
                _game = Loop.GameId;
            }
            return ref _value;
        }
    }
}
