namespace Game.Effect;

/// <summary>One end of a line of lightning.</summary>
public sealed class LightningEffectAnchor : Component;

/// <summary>Keeps the lines of lightning between anchors.</summary>
public sealed class LightningEffectManager : SingletonMonoBehaviour<LightningEffectManager>
{
    public enum LightningSpiritType { None, Fire, Earth, Wind }

    readonly List<(LightningEffectAnchor Start, LightningEffectAnchor End)?> _lines = [];

    /// <summary>Gives the number of the line, by which it is known until it is cut.</summary>
    public int LightningConnect(LightningEffectAnchor start, LightningEffectAnchor end, LightningSpiritType spiritType, bool move, bool alertMode)
    {
        var index = _lines.IndexOf(null);
        if (index < 0)
        {
            index = _lines.Count;
            _lines.Add(null);
        }
        _lines[index] = (start, end);
        return index;
    }

    /// <summary>Cuts the first line between these two.</summary>
    public void LightningDisconnect(LightningEffectAnchor start, LightningEffectAnchor end) => LightningDisconnect(_lines.IndexOf((start, end)));

    public void LightningDisconnect(int index)
    {
        if (index >= 0 && index < _lines.Count) _lines[index] = null;
    }

    public bool IsConnected(LightningEffectAnchor start, LightningEffectAnchor end) => _lines.Contains((start, end));
}
