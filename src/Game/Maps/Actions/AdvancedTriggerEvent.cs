/*
 * Turns trigger contacts into a single event that finishes the action. Contacts of the owner come
 * in through OnTrigger, those of another object through a TriggerEventDispatcher that Watch
 * subscribes to, and both reach HandleContact. That method has Classify decide whether the
 * collider is a target, checks the timing that Trigger asks for, and passes a match to
 * SendTriggerEvent. Stay times are kept per collider and last until Exit.
 */
namespace Game;

/// <summary>
/// Waits until a collider enters, stays in or leaves a trigger. The player and the fetters have filters of their own; any other collider
/// must meet every condition that is set.
/// </summary>
public sealed class AdvancedTriggerEvent : FsmAction
{
    enum TargetType { None, Fetters, Player, Object }

    /// <summary>The object whose trigger is watched.</summary>
    public OwnerOr ColliderOwnerObject;

    /// <summary>A collider that is already inside counts as entering.</summary>
    public ContactKind Trigger;

    /// <summary>Seconds that a collider must stay inside without interruption.</summary>
    public Var<float> RequireTime;
    public bool OnlyFetters, OnlyPlayer;
    [Names(Named.Tag)] public Var<string> CollideTag;

    /// <summary>In kilograms.</summary>
    public Var<float> RequireMass;

    /// <summary>Only this object's collider counts.</summary>
    public Var<SceneObject?> RequireCollider;

    /// <summary>A substring of the object's name.</summary>
    public Var<string> RequireName;

    /// <summary>Must be the collider's object or that of its rigid body.</summary>
    public Var<SceneObject?> RequireGameObject;
    public bool EffectiveEvenOnBeingGrabbed;

    public EventTarget? TargetFsm;
    [Names(Named.Event)] public string? SendEvent, FettersEvent, PlayerEvent;
    public Var<SceneObject?> StoreCollider;

    /// <summary>Permanently disables contact between the watched collider and colliders that can never match.</summary>
    public bool IgnoreNonTargetColliders;
    public bool NeverIgnorePlayer = true, NeverIgnoreFetters = true;
    public bool AcceptColliders = true, AcceptTriggers = true;

    /// <summary>
    /// Kept in fields so that Unwatch removes the same delegates that Watch added.
    /// </summary>
    readonly Action<Collider, TriggerEventDispatcher> _entered, _stayed, _left;
    readonly Dictionary<Collider, float> _stayTimes = [];
    SceneObject? _watched;
    Collider? _ownCollider;
    TriggerEventDispatcher? _dispatcher;

    public AdvancedTriggerEvent()
    {
        _entered = (other, _) => HandleContact(ContactKind.Enter, other);
        _stayed = (other, _) => HandleContact(ContactKind.Stay, other);
        _left = (other, _) => HandleContact(ContactKind.Exit, other);
    }

    public override void Enter()
    {
        FsmActionUtils.Assert(OnlyFetters || OnlyPlayer || HasConditions, this, "検知対象未設定");
        Watch();
    }

    public override void Step()
    {
        if (ColliderOwnerObject.Of(this) != _watched) Watch();
    }

    public override void Exit()
    {
        Unwatch();
        _stayTimes.Clear();
    }

    public override void OnTrigger(ContactKind kind, Collider other)
    {
        if (_watched == Owner) HandleContact(kind, other);
    }

    void Watch()
    {
        Unwatch();
        _watched = ColliderOwnerObject.Of(this);
        // Fetched for the owner too, because HasLeft and Ignore need the collider whichever way
        // the contact came in.
        _ownCollider = _watched?.Get<Collider>();
        // OnTrigger already delivers the owner's contacts, so subscribing as well would count each
        // stay twice.
        if (_watched == null || _watched == Owner) return;
        _dispatcher = _watched.GetOrAddComponent<TriggerEventDispatcher>();
        _dispatcher.TriggerEnterListener += _entered;
        _dispatcher.TriggerStayListener += _stayed;
        _dispatcher.TriggerExitListener += _left;
    }

    void Unwatch()
    {
        if (_dispatcher == null) return;
        _dispatcher.TriggerEnterListener -= _entered;
        _dispatcher.TriggerStayListener -= _stayed;
        _dispatcher.TriggerExitListener -= _left;
        _dispatcher = null;
    }

    void HandleContact(ContactKind kind, Collider other)
    {
        // For Enter and Stay, exits are let through, since they must still clear the collider's
        // stay time below.
        if (IsFinished || Trigger == ContactKind.Exit && kind != ContactKind.Exit) return;

        var type = Classify(other, out var mayCountLater);
        if (type == TargetType.None)
        {
            // A body that is only too light is spared, because an ignored pair would report no
            // contact once its mass sufficed.
            if (IgnoreNonTargetColliders && !mayCountLater) Ignore(other);
            return;
        }
        // A grabbed object doesn't count. With Enter, it can still count after its release inside,
        // because stay contacts are accepted as well.
        var isHeld = !EffectiveEvenOnBeingGrabbed && other.Body?.Get<Grabbable>() is { IsBeingGrabbed: true };
        var counts = !isHeld && Trigger switch
        {
            ContactKind.Enter => kind != ContactKind.Exit,
            ContactKind.Exit => HasLeft(other),
            _ => kind == ContactKind.Stay && HasStayed(other),
        };
        // Being grabbed or leaving resets the time, so the next stay starts again from zero.
        if (counts) SendTriggerEvent(type, other);
        else if (isHeld || kind == ContactKind.Exit) _stayTimes.Remove(other);
    }

    bool HasStayed(Collider other)
    {
        // Each stay contact adds one Clock.Delta, the first included, so a required time of 0 is
        // met at once. The small tolerance absorbs rounding: with steps of 0.02 and a required
        // 0.1, the fifth contact counts even if the sum falls just short.
        var time = _stayTimes[other] = _stayTimes.GetValueOrDefault(other) + Clock.Delta;
        return time >= RequireTime.Value - 1e-5f;
    }

    /// <summary>Guards against the false exits that a collider reports while it is being resized.</summary>
    bool HasLeft(Collider other)
    {
        // The exit is real only if the other collider's position is outside the watched one and
        // the watched one's nearest point is outside the other. For a sphere of radius 1 whose
        // centre is 0.5 from the watched surface, that nearest point still lies within the sphere,
        // so the exit is rejected; at 1.5 it is accepted.
        if (_ownCollider == null) return true;
        var center = other.Transform.Position;
        var near = _ownCollider.ClosestPoint(center);
        return near != center && other.ClosestPoint(near) != near;
    }

    void SendTriggerEvent(TargetType type, Collider other)
    {
        // Only a null PlayerEvent or FettersEvent falls back to SendEvent. If the resulting name
        // is null or empty, nothing is stored and the action keeps waiting.
        var name = type switch { TargetType.Player => PlayerEvent, TargetType.Fetters => FettersEvent, _ => null } ?? SendEvent;
        if (string.IsNullOrEmpty(name)) return;
        StoreCollider.Value = other.Object;
        Finish(name, TargetFsm);
    }

    /// <summary><paramref name="mayCountLater"/> is set for rigid bodies, since one that is too light may gain mass.</summary>
    TargetType Classify(Collider other, out bool mayCountLater)
    {
        mayCountLater = false;
        // The order matters: a player or fetters match skips the conditions and the mass check.
        // With its flag off, either can still match as an ordinary object.
        var type = OnlyPlayer && IsPlayer(other) ? TargetType.Player
            : OnlyFetters && !IsPlayer(other) && IsFetters(other) ? TargetType.Fetters
            : MeetsConditions(other) ? TargetType.Object : TargetType.None;
        if (type == TargetType.None || !(other.IsTrigger ? AcceptTriggers : AcceptColliders)) return TargetType.None;
        if (type != TargetType.Object || RequireMass.Value <= 0) return type;

        // Reached only when all other conditions are met, so only mass is left to decide. A
        // collider without a body has no mass to compare and fails.
        mayCountLater = other.Body != null;
        return other.Body?.Mass >= RequireMass.Value ? type : TargetType.None;
    }

    /// <summary>
    /// References to destroyed objects count as unset here, as does a RequireCollider object that
    /// has no collider.
    /// </summary>
    bool HasIdentityFilter =>
        HasText(CollideTag) || HasText(RequireName) || OnlyCollider != null || RequireGameObject.Value.Alive() != null;

    bool HasConditions => HasIdentityFilter || RequireMass.Value > 0;
    Collider? OnlyCollider => RequireCollider.Value.Alive()?.Get<Collider>();

    bool MeetsConditions(Collider other)
    {
        // With no condition set nothing matches here, which leaves just the player and fetters
        // flags to select targets.
        if (!HasConditions) return false;
        // A mass-only filter (a pressure plate) ignores the player.
        if (!HasIdentityFilter && Player.IsExists && other.Transform.IsSelfOrDescendantOf(Player.Instance.Transform)) return false;

        var it = other.Object;
        if (HasText(CollideTag) && !it.AdvancedCompareTag(CollideTag.Value)) return false;
        if (OnlyCollider is { } only && other != only) return false;
        if (HasText(RequireName) && !it.Name.Contains(RequireName.Value, StringComparison.Ordinal)) return false;
        return RequireGameObject.Value.Alive() is not { } wanted || it == wanted || other.Body?.Object == wanted;
    }

    void Ignore(Collider other)
    {
        // The player and the fetters are exempt by default, since a lasting ignore would also
        // silence them for later uses of this trigger.
        if (_ownCollider == null || NeverIgnorePlayer && IsPlayer(other) || NeverIgnoreFetters && IsFetters(other)) return;
        Physics.IgnorePair(other, _ownCollider);
    }

    static bool HasText(Var<string> setting) => !string.IsNullOrEmpty(setting.Value);
    static bool IsPlayer(Collider other) => other.Object.Layer == Const.LayerPlayer;
    /// <summary>
    /// Without living fetters the right side is null, which no collider's object equals.
    /// </summary>
    static bool IsFetters(Collider other) => other.Object == Partner.Instance.Fetters.Alive()?.Object;
}
