/*
 * Builds the lock that keeps a sword cage shut, as a state machine with a Show and a Wait state
 * for each entry of Order. An Activate event closes it; then each Show announces an element, and
 * the Wait after it listens for a strong spirit of that element. A handler on the collision
 * controller reads the machine's active state to turn other spirits away, without sending the
 * machine an event. The last hit leads to Broken, which opens the cage, lets go of the fetters and
 * activates the next gimmick.
 */
using static Content.Kit;
using static Game.Spirit;

namespace Content;

static class CageLockPiece
{
    /// <summary>The time between the last two hits.</summary>
    const int LastHitSeconds = 20;
    const float Radius = 1.1f;

    /// <summary>
    /// The switch below gives its default arm, with the countdown, to every index from 3 on, so a
    /// fifth entry would need an arm of its own for index 3. OnHit knows only Fire, Earth and Wind;
    /// a wait for another element could not be ended by a hit.
    /// </summary>
    static readonly SpiritType[] Order = [SpiritType.Fire, SpiritType.Earth, SpiritType.Wind, SpiritType.Fire];

    /// <summary>
    /// The lock above a cage of swords. Once activated it holds the fetters until strong spirits have hit it in the order that it shows.
    /// </summary>
    /// <param name="closed">An object that appears when the lock closes.</param>
    /// <param name="halfBroken">An object that appears after the second hit.</param>
    /// <param name="broken">A gimmick that is activated when the cage falls.</param>
    public static SceneObject CageLock(
        this Kit kit, Vector3 at, EventSwordCage cage, SceneObject closed, SceneObject halfBroken, SceneObject broken) =>
        kit.Put("CageLock", at + Vector3.UnitY * SwordModel.EventCageLockHeight, 0, o =>
        {
            GimmickParts.MakeSpiritTarget(o);
            var target = o.Child("Target", t => t.Add(new SphereCollider { Radius = Radius }));
            // The collider and the dial both belong to target, so neither is there until Close
            // switches it on.
            target.SetActive(false);
            var dial = new LockDial(kit, target.Child("Dial"), Array.ConvertAll(Order, e => SpiritElement.Of(e).Color), LastHitSeconds);
            var barrier = o.Add<SpiritBarrierInvoker>();
            var last = Order.Length - 1;
            var lastWait = $"Wait{last}";
            // Set on entering Close and read on entering Broken. Both calls are lambdas over this
            // variable, because it is still null while the machine is being built.
            IDisposable? pointingHold = null;
            var stateMachine = o.Add<StateMachine>(m =>
            {
                m.State("Open").On(Activate, "Close");
                m.State("Close", new ActivateObject { Object = target }, new ActivateObject { Object = closed },
                    new Call(() => pointingHold = Partner.Instance.Fetters.HoldPointing(o, blackMode: true))).Then("Show0");
                foreach (var (i, element) in Order.Index())
                {
                    m.State($"Show{i}", PlaySound(o, "SE_MAP_GONG"), new Call(() =>
                    {
                        // The name of the enum value doubles as the effect's trigger, so renaming
                        // one means renaming the other.
                        cage._CageEffect.SetTrigger($"{element}");
                        dial.ShowHitsTaken(i);
                    })).Then($"Wait{i}");
                    FsmAction[] extra = i switch
                    {
                        0 => [new SayInBackground { TalkId = "VO_P0001_HintCage", When = () => target.Active, Subject = "CageLock" }],
                        1 => [],
                        2 => [new ActivateObject { Object = halfBroken }],
                        _ =>
                        [
                            new SayInBackground
                            {
                                TalkId = "VO_P0001_CageHurry",
                                When = () => m.ActiveState == lastWait,
                                Subject = "CageLock",
                            },
                            dial.CountDown("LATE"),
                        ],
                    };
                    var wait = m.State($"Wait{i}", [OnHit(element), .. extra]).On("HIT", i < last ? $"Show{i + 1}" : "Broken");
                    // Running out of time costs one hit, not all of them: Wait3 falls back to
                    // Show2, so Wind must land again before Fire, and the next Wait3 starts with a
                    // full count.
                    if (i == last) wait.On("LATE", $"Show{i - 1}");
                }
                m.State("Broken", new Call(() => Release(cage, pointingHold)), PlaySound(o, "SE_THUNDER_STRIKE"),
                    SendEventTo(Activate, broken),
                    new Call(() => PaperDissolve.Remove(target)));
            });
            kit.Hint(at, size: new(40, 8, 50), "VO_P0001_HintCage", afterSeconds: 40, when: () => target.Active, about: "CageLock");
            kit.Hint(at, size: new(40, 8, 32), "VO_P0001_HintStepIn", afterSeconds: 25,
                when: () => stateMachine.ActiveState == "Open" && !cage.Object.Active, about: "CageScene");

            // Refusals are shown outside the state machine, where they can't restart the time limit.
            o.Get<SpiritCollisionController>()!.OnInvokeSpirit += hit =>
            {
                // The default is -1 because 0 is a real stage. Outside the Wait states the handler
                // leaves the hit alone.
                var stage = Enumerable.Range(0, Order.Length).FirstOrDefault(i => stateMachine.ActiveState == $"Wait{i}", -1);
                if (stage < 0 || hit.IsLevelUp && hit.SpiritType == Order[stage]) return;
                hit.IsSuppressPostInvoke = true;
                var toPlayer = (Player.Instance.FaceTransform!.Position - o.Transform.Position).Normalized();
                // The barrier takes the wanted element, not the thrown one. That element is added
                // to BossFireLv2 as an offset, so the barrier types must follow the numbering of
                // SpiritType. The position is the point of the collider's surface nearest the
                // player's face.
                barrier.Invoke(BarrierPool.Type.BossFireLv2 + (int)Order[stage], o.Transform.Position + toPlayer * Radius, toPlayer, null);
            };
        });

    static TriggerSpiritEvent OnHit(SpiritType element) => new()
    {
        Lv2FireEvent = element == SpiritType.Fire ? "HIT" : null,
        Lv2EarthEvent = element == SpiritType.Earth ? "HIT" : null,
        Lv2WindEvent = element == SpiritType.Wind ? "HIT" : null,
    };

    static void Release(EventSwordCage cage, IDisposable? pointingHold)
    {
        cage._CageEffect.SetTrigger("Disable");
        cage.Object.SetActive(false);
        foreach (var sword in cage._Swords) sword.Hide(immediately: false);
        pointingHold?.Dispose();
    }
}
