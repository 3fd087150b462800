namespace Game;

/// <summary>Ends the effects of the Giant's entrance, whether it was watched or skipped.</summary>
public sealed class BossGiantEffectManager : Component
{
    public SceneObject[] _AppearEffects = [];

    /// <summary>Controls how many stones fall from the Giant.</summary>
    public Animator _DropStoneAnimator = null!;

    public void OnStartBattle()
    {
        foreach (var effect in _AppearEffects) effect.SetActive(false);
        _DropStoneAnimator.SetTrigger("SetAmountLv0");
    }
}
