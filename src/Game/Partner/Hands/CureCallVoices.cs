namespace Game;

/// <summary>The partner's calls for the cure, chosen by her wounds and by the player's distance.</summary>
public sealed class CureCallVoices
{
    /// <summary>The voices for a player nearer than the first distance, and for one within the second.</summary>
    public sealed record Calls(GroupId? NearFlavor = null, GroupId? FarFlavor = null, float NearDist = 5, float FarDist = 10);

    public Calls _LightWound = new(), _HeavyWound = new();
    public float _CureCallFlavorCoolTime = 30;

    readonly ScreenText _text;
    SoundManager.Handle? _voice;
    float _coolSeconds;
    bool _isCalling, _wasOpen;

    public CureCallVoices() => _text = new ScreenText { When = () => _isCalling, Level = ScreenText.Urgency.Reminder };

    public bool IsEnabled { get; set; } = true;

    /// <summary>
    /// In a boss fight she calls only while this is true, but then at once and however far away the player is. Otherwise it is null.
    /// </summary>
    public Func<bool>? Opening { get; set; }

    public bool IsTimely => Opening?.Invoke() != false;

    /// <param name="isWounded">She could heal the player if he came to her.</param>
    /// <param name="isCalling">She is waiting for the player's hands.</param>
    /// <param name="isHealing">She holds them, and won't ask for them again at once.</param>
    public void Step(Partner partner, bool isWounded, bool isCalling, bool isHealing, float playerDistance)
    {
        var isOpen = Opening?.Invoke() == true;
        _isCalling = Opening == null ? isCalling : isOpen && isWounded && !isHealing;
        _coolSeconds = isHealing ? _CureCallFlavorCoolTime : isOpen && !_wasOpen ? 0 : _coolSeconds - Clock.Delta;
        _wasOpen = isOpen;
        if (!IsEnabled || !_isCalling) return;

        if (Player.Instance.ContainsJoinHandBounds())
        {
            if (_voice != null) partner.VocalizationController.StopVoice(fadeTime: 0, _voice);
            _voice = null;
        }
        else if (_coolSeconds <= 0 && !partner.IsPlayingDamageVoice)
        {
            var calls = partner.GameHealth.IsHeavyWound ? _HeavyWound : _LightWound;
            var isHeard = isOpen || playerDistance <= calls.FarDist;
            Call(partner, playerDistance < calls.NearDist ? calls.NearFlavor : isHeard ? calls.FarFlavor : null);
        }
    }

    void Call(Partner partner, GroupId? voices)
    {
        var speaker = partner.VocalizationController;
        if (ScreenTexts.InstanceOrNull?.CanShow(_text) == false) return;
        if (voices?.Get() is not { Length: > 0 } id || !speaker.PlayVoice(id, _text)) return;
        _voice = speaker.SoundAgent?.Handle;
        _coolSeconds = _CureCallFlavorCoolTime;
    }
}
