/*
 * Switches a lightning connection and its damage area together, then may undo that once. Enter
 * applies the requested state and picks the matching timer; Step counts it down, flips the state
 * and finishes. Without an effect manager, Enter warns and finishes before changing anything.
 */
using Game.Effect;
using static Game.Effect.LightningEffectManager;

namespace Game;

/// <summary>Turns the lightning between two anchors and its damage area on or off, optionally reverting after a delay.</summary>
public sealed class SetLightningEnabled : FsmAction
{
    public Var<SceneObject?> StartAnchor, EndAnchor;
    public Var<bool> Enable;
    public LightningSpiritType SpiritType;
    public Var<bool> Move;

    /// <summary>Seconds until it turns back on after being disabled, or back off after being enabled.</summary>
    public Var<float> AutoEnableTimer, AutoDisableTimer;
    public Var<SceneObject?> DamageArea;

    bool _isOn;
    float _remainingSeconds;

    public override void Enter()
    {
        if (!LightningEffectManager.IsExists)
        {
            FsmActionUtils.LogWarning(this, "LightningEffectManager が見つからない");
            Finish();
            return;
        }
        Switch(Enable.Value);
        // Chosen by the state just applied: enabling with AutoDisableTimer 2 turns it off 2
        // seconds later. Zero or less keeps the state and finishes now.
        _remainingSeconds = _isOn ? AutoDisableTimer.Value : AutoEnableTimer.Value;
        if (_remainingSeconds <= 0) Finish();
    }

    public override void Step()
    {
        if ((_remainingSeconds -= Clock.Delta) > 1e-5f) return;
        Switch(!_isOn);
        Finish();
    }

    void Switch(bool on)
    {
        _isOn = on;
        // Runs before the anchors are checked, so the area switches even when an anchor is invalid
        // and only an error is logged for the lightning.
        DamageArea.Value.Alive()?.SetActive(on);
        if (AnchorOf(StartAnchor) is not { } start || AnchorOf(EndAnchor) is not { } end)
            FsmActionUtils.LogError(this, "StartAnchor、もしくはEndAnchor は LightningEffectAnchor ではない");
        else if (on) LightningEffectManager.Instance.LightningConnect(start, end, SpiritType, Move.Value, alertMode: false);
        else LightningEffectManager.Instance.LightningDisconnect(start, end);
    }

    static LightningEffectAnchor? AnchorOf(Var<SceneObject?> it) => it.Value.Alive()?.Get<LightningEffectAnchor>();
}
