/*
 * Records the index of each connection made through the shared manager, so that one call can end
 * them all.
 */
using Game.Effect;

namespace Game;

/// <summary>Lightning connections that are taken down together.</summary>
public sealed class LightningLines
{
    readonly List<int> _indices = [];

    public void Connect(LightningEffectAnchor start, LightningEffectAnchor end, bool move = false, bool alertMode = false) =>
        _indices.Add(
            LightningEffectManager.Instance.LightningConnect(start, end, LightningEffectManager.LightningSpiritType.None, move, alertMode));

    public void DisconnectAll()
    {
        // Without a manager the indices are only dropped; clearing them keeps a repeated call from
        // disconnecting twice.
        if (LightningEffectManager.IsExists)
            foreach (var index in _indices) LightningEffectManager.Instance.LightningDisconnect(index);
        _indices.Clear();
    }
}
