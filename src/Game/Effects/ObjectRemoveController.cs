namespace Game.Effect;

/// <summary>Lets an object vanish, by its own machine, and brings it back.</summary>
public sealed class ObjectRemoveController : Component
{
    /// <summary>What vanishes, and the cover that is drawn in its place meanwhile.</summary>
    public sealed record RemoveEffectData(Renderer TargetRenderer, Renderer CoverRenderer)
    {
        public void Revert()
        {
            TargetRenderer.Enabled = true;
            CoverRenderer.Object.SetActive(false);
        }
    }

    public StateMachine? _Fsm;
    public RemoveEffectData[] _EffectData = [];

    public void ShowObjectRemoveEffect() => _Fsm?.Send("REMOVE_OBJECT");

    public void RevertObjectRemoveEffect()
    {
        foreach (var effect in _EffectData) effect.Revert();
    }
}
