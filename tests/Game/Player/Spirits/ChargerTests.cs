/*
 * Tests the chargers from which a hand takes spirits: taking, merging two into a level 2 spirit,
 * refilling, and reuse through a pool. Put builds a charger in the hand room, and the tests press
 * at objects and then look at the charger's IsEnabled and the right hand's HoldSpirit. A charger
 * becomes empty when its spirit is taken and refills only some time after that spirit has left the
 * hand, so many tests depend on the order of presses and on the seconds run between them.
 */
using Content;
using static Game.Spirit;

namespace Tests;

public sealed class ChargerTests : IDisposable
{
    readonly HandRoom _room = new();

    public void Dispose() => _room.Dispose();

    /// <summary>
    /// The default z puts chargers side by side in one row. Tests that need one behind another or a
    /// sword in between vary the depth.
    /// </summary>
    static Charger Put(SpiritType element, float x, float z = 5) => SceneObject.Create($"Charger{x}", o =>
    {
        o.Transform.Position = new Vector3(x, 0, z);
        ChargerModel.Build(o, element);
    }).Get<Charger>()!;

    [Fact]
    public void Two_chargers_make_a_level_2_spirit_and_recharge_after_the_shot()
    {
        var first = Put(SpiritType.Fire, x: -2);
        var second = Put(SpiritType.Fire, x: 2);
        // Without gravity the box stays hanging at its height until the shot arrives.
        var box = Gym.Box(Scenes.Active, "Target", new Vector3(0.3f, 1.3f, 8.9f), Vector3.One, mass: 10,
            build: o => o.Get<Body>()!.UseGravity = false);
        var target = SpiritTarget.Build(box);
        var hits = new List<(bool IsLevelUp, float At)>();
        target.OnInvokeSpirit += hit => hits.Add((hit.IsLevelUp, Clock.Now));

        _room.Press(first.Object);
        _room.Press(second.Object);
        Assert.True(_room.Right.HoldSpirit is { IsLevelUp: true });
        // Three seconds are longer than the refill takes after a shot, so this shows that the time
        // does not run while the spirit is held.
        _room.Game.Run(seconds: 3);
        Assert.False(first.IsEnabled || second.IsEnabled);

        _room.Game.RightHand.AimAt(target.Object);
        _room.Game.Step(2);
        var shot = Clock.Now;
        _room.Game.RightHand.Press(Button.Trigger);
        // Still empty 1.3 s after the trigger and full by 1.6 s, which places the refill between
        // the two.
        _room.Game.Run(seconds: 1.3f);
        Assert.False(first.IsEnabled || second.IsEnabled);
        _room.Game.Run(seconds: 0.3f);
        Assert.True(first.IsEnabled && second.IsEnabled);

        var (isLevelUp, at) = Assert.Single(hits);
        Assert.True(isLevelUp);
        Assert.InRange(at - shot, 0.4f, 0.6f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_at_a_charger_whose_spirit_is_growing_back_is_not_kept_for_later(bool holdsAnother)
    {
        var used = Put(SpiritType.Fire, x: -2);
        var other = Put(SpiritType.Fire, x: 2);
        _room.Press(used.Object);
        // A press at a bare spot shoots the held spirit, and this starts the dead time of the
        // charger it came from.
        _room.Press(SceneObject.Create("Aside", o => o.Transform.Position = new(0, 1, 9)));
        if (holdsAnother) _room.Press(other.Object);
        Assert.Equal((false, holdsAnother), (used.IsEnabled, _room.Right.HoldSpirit != null));
        // With another spirit in hand this press shoots it, and without one it does nothing. The
        // hand is empty either way.
        _room.Press(used.Object);
        Assert.Null(_room.Right.HoldSpirit);
        // Long enough for the used charger to refill. If the earlier press had been stored, the
        // hand would now hold its spirit.
        _room.Game.Run(seconds: 1.5f);
        Assert.Equal((true, null), (used.IsEnabled, _room.Right.HoldSpirit));
    }

    [Fact]
    public void A_hand_takes_from_the_charger_behind_an_empty_one()
    {
        var near = Put(SpiritType.Fire, x: 0.3f, z: 4);
        var far = Put(SpiritType.Fire, x: 0.3f, z: 7);
        _room.Press(near.Object);
        _room.Press(far.Object);
        // Level 2 proves that the press reached the far charger. Had the empty one in front taken
        // it, no second spirit would have been merged.
        Assert.True(_room.Right.HoldSpirit is { IsLevelUp: true });
    }

    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 4)]
    [InlineData(true, 7)]
    public void A_spirit_is_shot_at_a_sword_that_stands_before_a_charger_or_behind_an_empty_one(bool isEmpty, float swordZ)
    {
        var source = Put(SpiritType.Fire, x: -2);
        // For an empty charger the source itself is used, since the press below drains it.
        // Otherwise it is a second, full one that could strengthen the held spirit.
        var charger = isEmpty ? source : Put(SpiritType.Fire, x: 2);
        _room.Press(source.Object);
        // The chargers stand at z = 5, so a sword at 4 is in front and one at 7 is behind.
        Gym.Box(Scenes.Active, "Sword", charger.Transform.Position with { Z = swordZ }, new Vector3(1, 4, 0.1f), mass: 10, build: o =>
        {
            o.Layer = Const.LayerBossGimmick;
            o.Get<Body>()!.IsKinematic = true;
            SpiritTarget.Build(o);
        });
        _room.Press(charger.Object);
        // An empty hand means the spirit was shot. Merging with the charger would have left a
        // level 2 spirit in it.
        Assert.Null(_room.Right.HoldSpirit);
        Assert.Equal(ClickRefusal.None, _room.Right._ControlAction!.Refusal);
    }

    [Fact]
    public void A_charger_is_easier_to_hit_only_while_it_can_strengthen_a_spirit()
    {
        var first = Put(SpiritType.Fire, x: -2);
        var second = Put(SpiritType.Fire, x: 2);
        var other = Put(SpiritType.Wind, x: 0);
        Assert.Equal((false, false, false), Wide());
        _room.Press(first.Object);
        // Only the second charger is both full and of the held element. The first is empty, and
        // the third holds Wind.
        Assert.Equal((false, true, false), Wide());
        _room.Right.ForcedReleaseSpirit();
        Assert.Equal((false, false, false), Wide());

        // The first charger is still in its dead time when the next spirit is taken.
        _room.Press(second.Object);
        // The second charger is empty because its spirit is in the hand, so no full Fire charger
        // is left to merge with.
        Assert.Equal((false, false, false), Wide());
        _room.Game.Run(seconds: 1.6f);
        // The first has refilled by now and can strengthen the held spirit.
        Assert.Equal((true, false, false), Wide());
        first.Decompose();
        Assert.Equal((false, false, false), Wide());

        (bool, bool, bool) Wide() => (first._Lv2Collider!.Enabled, second._Lv2Collider!.Enabled, other._Lv2Collider!.Enabled);
    }

    [Fact]
    public void A_decomposed_charger_stays_empty_and_a_reset_one_is_like_new()
    {
        var charger = Put(SpiritType.Earth, 0);
        _room.Press(charger.Object);
        charger.Decompose();
        _room.Right.ForcedReleaseSpirit();
        // Longer than the usual refill of about 1.5 s, so the charger stays empty for good and is
        // not merely late.
        _room.Game.Run(seconds: 2);
        Assert.False(charger.IsEnabled);
        charger.ResetCharger();
        _room.Press(charger.Object);
        Assert.NotNull(_room.Right.HoldSpirit);
    }

    [Fact]
    public void A_pooled_charger_dissolves_and_is_reset_for_reuse()
    {
        var template = new Template("Wind", o => ChargerModel.Build(o, SpiritType.Wind));
        var pools = SceneObject.Create("Pools").Add(new ChargerPoolManager { _PoolOrders = [new(SpiritType.Wind, template)] });
        // The manager has no pools until it has run in a frame, so callers get null right after it
        // is created.
        Assert.Null(pools.GetChargerPool(SpiritType.Wind));
        _room.Game.Step(2);
        var charger = pools.GetChargerPool(SpiritType.Wind)!.Rent();
        charger.Transform.Position = new Vector3(0, 0, 4);
        _room.Game.Step();

        var gone = 0;
        Assert.True(charger.IsEnabled && charger.DeleteCharger(() => gone++));
        // At 2.9 s the mesh is hidden but the object is still active and the callback has not run.
        // Both change by 3.1 s, so the dissolve takes about three seconds.
        _room.Game.Run(seconds: 2.9f);
        Assert.Equal((0, false, false, true), (gone, charger.IsEnabled, charger._MeshRenderer!.Enabled, charger.Object.Active));
        _room.Game.Run(seconds: 0.2f);
        Assert.Equal((1, false), (gone, charger.Object.Active));

        // The pool hands out the same instance, which must have its renderer, collider and spirit
        // back.
        Assert.Same(charger, pools.GetChargerPool(SpiritType.Wind)!.Rent());
        Assert.True(charger.IsEnabled && charger._MeshRenderer.Enabled && charger._Collider!.Enabled);
        charger.Decompose();
        // Refused for a charger that is already decomposed, and the callback is dropped: the final
        // count of 2 comes from the first deletion and the forced one.
        Assert.False(charger.DeleteCharger(() => gone++));
        charger.ForceDeleteCharger(() => gone++);
        _room.Game.Run(seconds: 3.1f);
        Assert.Equal(2, gone);
        Assert.True(pools.GetChargerPool(SpiritType.Wind)!.Rent().IsEnabled);
    }

    [Fact]
    public void A_map_without_spirits_leaves_its_chargers_full()
    {
        _room.Game.Expect("プールがマップに存在しません");
        Map.Current!._MapSettings.SpiritPoolManager = null;
        var charger = Put(SpiritType.Earth, 0);
        _room.Press(charger.Object);
        // The press yields no spirit, so the charger must not be emptied for it.
        Assert.True(charger.IsEnabled && _room.Right.HoldSpirit == null);
        Assert.Contains("Earthが所属するプールがマップに存在しません", _room.Game.Errors);
    }
}
