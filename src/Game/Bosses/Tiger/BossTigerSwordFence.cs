using System.Diagnostics.CodeAnalysis;
using Game.Effect;

namespace Game;

/// <summary>
/// Links pairs of planted swords with lightning. A live fence has triggers and can be collected by a rod; a notice fence only warns.
/// </summary>
public sealed class BossTigerSwordFence : Component
{
    /// <summary>Indices into the locators, and so into the swords.</summary>
    public readonly record struct LocatorPair(int LocatorIndex1, int LocatorIndex2);
    public sealed class LocatorPairArray : List<LocatorPair>;

    /// <summary>A layout, of at most as many pairs as there are locators.</summary>
    public sealed record Pattern(string Name, LocatorPairArray LocatorPairs);

    sealed record Fence(BoxCollider FenceTrigger, LightningEffectAnchor LightningAnchor, SoundAgent LightningSoundAgent);

    const float Height = 3, Thickness = 1, CenterHeight = 1;

    public BossTiger _Tiger = null!;

    /// <summary>One section: a box trigger with a lightning anchor, a sound agent, and whatever makes it hurt.</summary>
    public Template _FenceTrigger = null!;

    readonly LightningLines _lines = new();
    Transform[] _locators = [];
    Fence[] _fences = [];
    List<BossTigerSword> _swords = [];
    Routine? _deactivation;
    int _currentPatternIndex;

    /// <summary>Whether the swords are planted.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Whether a pattern is up.</summary>
    public bool IsActive { get; private set; }
    public bool ForNotice { get; private set; }

    public void SetSwordLocators(Transform[] swordLocators)
    {
        _locators = swordLocators;
        _fences = [.. swordLocators.Select((_, i) =>
        {
            var o = _FenceTrigger.Create(Transform);
            o.Name = $"SwordFence{i}-{i + 1}";
            o.SetActive(false);
            return new Fence(o.Get<BoxCollider>()!, o.Get<LightningEffectAnchor>()!, o.Get<SoundAgent>()!);
        })];
    }

    public Transform[] GetSwordLocators() => _locators;

    /// <summary>Takes over the swords; sword i stands at locator i.</summary>
    public void Setup(List<BossTigerSword> swords)
    {
        _swords = swords;
        _currentPatternIndex = 0;
        IsReady = true;
    }

    /// <param name="patternIndex">Negative for the next pattern in turn.</param>
    /// <param name="activeTime">In seconds; 0 for no limit.</param>
    public void Activate(int patternIndex, float activeTime, bool forNotice)
    {
        var patterns = _Tiger.SwordFencePatterns;
        if (patterns.Length == 0)
        {
            Log.Warning($"{_Tiger.Name} has no fence patterns.");
            return;
        }
        if (IsActive) Deactivate();
        else _Tiger.OnStartAttack(BossTiger.AttackKind.InvokeSwordFence);

        if (patternIndex < 0)
        {
            patternIndex = _currentPatternIndex;
            _currentPatternIndex = (_currentPatternIndex + 1) % patterns.Length;
        }
        var pairs = patterns[patternIndex].LocatorPairs;
        for (var i = 0; i < pairs.Count; i++) Raise(_fences[i], pairs[i], forNotice);
        if (activeTime > 0) _deactivation = Timers.After(this, activeTime, Deactivate);
        ForNotice = forNotice;
        IsActive = true;
    }

    public void Deactivate()
    {
        _lines.DisconnectAll();
        foreach (var fence in _fences)
        {
            fence.LightningSoundAgent.Stop(fadeTime: 0.5f);
            fence.FenceTrigger.Object.SetActive(false);
        }
        _deactivation?.Stop();
        IsActive = false;
    }

    /// <summary>Takes the pattern down and fades the swords out.</summary>
    public void Release()
    {
        if (IsActive) Deactivate();
        foreach (var sword in _swords) sword.Hide(immediately: false);
        _swords = [];
        IsReady = false;
    }

    /// <summary>Succeeds for any live fence, even if none of its sections is in range.</summary>
    public bool TryGetCollectableLightnings(Vector3 collectPos, float collectRange,
        [NotNullWhen(true)] out LightningEffectAnchor[]? anchors)
    {
        anchors = IsActive && !ForNotice ? AnchorsNear(collectPos, collectRange) : null;
        return anchors != null;
    }

    protected override void OnDestroy() => _lines.DisconnectAll();

    LightningEffectAnchor[] AnchorsNear(Vector3 position, float range) =>
    [
        .. _fences.Where(fence => fence.FenceTrigger.Object.ActiveSelf)
            .Where(fence => Vector3.DistanceSquared(fence.FenceTrigger.Transform.Position, position) <= range * range)
            .Select(fence => fence.LightningAnchor),
    ];

    void Raise(Fence fence, LocatorPair pair, bool forNotice)
    {
        var from = _locators[pair.LocatorIndex1].Position;
        var to = _locators[pair.LocatorIndex2].Position;
        var trigger = fence.FenceTrigger;
        trigger.Transform.Position = (from + to) / 2;
        trigger.Transform.AddLocalPositionY(CenterHeight);
        trigger.Transform.LookAt(from + Vector3.UnitY * CenterHeight);
        trigger.Size = new Vector3(Thickness, Height, Vector3.Distance(from, to));
        trigger.Enabled = !forNotice;
        trigger.Object.Name = $"FenceTrigger{pair.LocatorIndex1}-{pair.LocatorIndex2}";
        trigger.Object.SetActive(true);

        var first = _swords[pair.LocatorIndex1];
        var second = _swords[pair.LocatorIndex2];
        _lines.Connect(first.LightningEffectAnchor, second.LightningEffectAnchor, alertMode: forNotice);
        first.OnActivateSwordFence();
        second.OnActivateSwordFence();
        if (!forNotice)
            fence.LightningSoundAgent.Play3D("SE_BOSS_05_ELECTRIC_FENCE_ENERGY_LOOP", volume: 0.25f, isLoop: true, fadeInTime: 0.33f);
    }
}
