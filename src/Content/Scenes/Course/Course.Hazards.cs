using Game.Effect;

namespace Content;

// Stations about damage and healing.
static partial class Course
{
    /// <summary>
    /// Thorns guard the flag and block regeneration; the spring beside them heals.
    /// The plate behind them enables a warp stone that leads back.
    /// </summary>
    static void Thorns(Kit kit)
    {
        kit.Thorns(new(0.8f, 0, 4.6f), 5.4f, 1.6f);
        Enclose(kit, new(0.8f, 0, 6), 5.8f, 4.4f);
        var alarmLamp = kit.Lamp(new(1.6f, 0, 2.6f));
        var flag = kit.Flag(new(3.3f, 0, 6.8f));
        kit.Graph(m =>
        {
            m.State("Watch",
                new OnDamage { DamageSource = HealthSystem.DamageSource.Gimmick, CheckPartner = false, OnPlayerDamaged = "HURT" })
                .On("HURT", "Cry");
            m.State("Cry", Kit.SendEventTo(Kit.Activate, alarmLamp), new WaitTime { Seconds = 0.8f }).Then("Hush");
            m.State("Hush", Kit.SendEventTo(Kit.Deactivate, alarmLamp)).Then("Watch");
        }, "Alarm");
        var bed = kit.Zone("Bed", new(0.8f, 1, 4.6f), new Vector3(6, 2, 2.4f));
        kit.Graph(m =>
        {
            m.State("Out", new SetRegenerationActive(), PlayerTrigger(bed, ContactKind.Enter)).On("STEP", "In");
            m.State("In", new SetRegenerationActive { IsActive = false }, PlayerTrigger(bed, ContactKind.Exit)).On("STEP", "Out");
        }, "Poison");

        var spring = kit.Spring(new(-2.6f, 0, 4.8f));
        kit.Graph(m =>
        {
            m.State("Well", new HitPointMonitor
            {
                IsCheckHP = true,
                HPOperator = HitPointMonitor.Operator.LessThan,
                HPThreshold = 100,
                HPEvent = "HURT",
            }).On("HURT", "Ready");
            m.State("Ready", new AdvancedTriggerEvent
            {
                ColliderOwnerObject = spring,
                Trigger = ContactKind.Stay,
                RequireTime = 0.5f,
                OnlyPlayer = true,
                SendEvent = "DRINK"
            }).On("DRINK", "Heal");
            m.State("Heal", new CureHealth { CurrentKind = CureHealth.CureKind.Cure, CureValue = 10 }, new WaitTime { Seconds = 0.5f })
                .Then("Well");
        }, "Healing");

        var wasps = kit.Graph(m =>
        {
            var nest = m.Var<Vector3>("Nest");
            m.State("Sleep").On(Kit.Activate, "Sting").On(Kit.Deactivate, "Sting");
            m.State("Sting", new GetPosition { Position = nest },
                new DamageAction { Target = ReferenceResolver.Type.Player, Damage = 5, HitPosition = nest }).Then("Sleep");
        }, "Wasps");
        wasps.Transform.LocalPosition = new Vector3(-3.3f, 0, 2.2f);
        kit.Lever(new(-3.3f, 0, 2.2f), yaw: -20, wasps);

        var stone = kit.WarpStone(new(1.6f, 0, 7), new(0, 0, -1.5f));
        LockWarpStone(kit, stone, kit.Plate(new(-0.2f, 0, 6.8f), mass: 0, flag));
    }

    /// <summary>Disables the warp stone until the player steps on the plate. A lamp shows when it is enabled.</summary>
    static void LockWarpStone(Kit kit, SceneObject stone, SceneObject plate)
    {
        stone.Get<WarpStone>()!._IsEnabled = false;
        var lamp = kit.Lamp(new(2.4f, 0, 7.2f));
        kit.Graph(m =>
        {
            m.State("Asleep", PlayerTrigger(plate, ContactKind.Enter)).On("STEP", "Wake");
            m.State("Wake", new SetPointableEnabled { Pointable = stone, Enable = true });
        }, "Sleep");
        kit.Graph(m =>
        {
            m.State("Dark", new PointableEnableStatusChanged { Pointable = stone, ToEnabledEvent = "AWAKE" }).On("AWAKE", "Lit");
            m.State("Lit", Kit.SendEventTo(Kit.Activate, lamp));
        }, "Dream");
    }

    /// <summary>A lightning fence guards the plate. The lever turns it off for four seconds, and a lamp warns of the last one.</summary>
    static void Fence(Kit kit)
    {
        foreach (var side in Kit.Sides) kit.Wall(new(side * 2.45f, 0, 4.6f), 2.2f, 2.2f);
        Enclose(kit, new(0, 0, 6.5f), 3.8f, 3.6f);
        var left = kit.ArcPost(new(-1.1f, 0, 4.6f));
        var right = kit.ArcPost(new(1.1f, 0, 4.6f));
        var between = kit.Put("Between", new(0, 1, 4.6f), 0, o =>
        {
            Kit.AddTriggerBox(o, default, new Vector3(2.1f, 2, 0.5f));
            o.Add(new DamageArea { Damage = 10, _IntervalTime = 1, _DamageSEID = "SE_MAP_THORNS" });
            // Only the warp arc collides with this layer.
            o.Child("WarpStop", w => w.Layer = Const.LayerEventSpotSnap).Add(new BoxCollider { Size = new Vector3(2.1f, 2, 0.1f) });
        });
        kit.Plate(new(0, 0, 6.6f), mass: 0, kit.Flag(new(2.4f, 0, 6.8f)));
        var lamp = kit.Lamp(new(-1.8f, 0, 3));
        var graph = kit.Graph(m =>
        {
            m.State("Begin", SetLightning(true)).Then("On");
            m.State("On", Kit.SendEventTo(Kit.Deactivate, lamp)).On(Kit.Activate, "Off").On(Kit.Deactivate, "Off");
            m.State("Off", new SendEvent { Event = Kit.Activate, Target = new EventTarget(lamp), Delay = 3 }, SetLightning(false))
                .Then("On");

            SetLightningEnabled SetLightning(bool on) => new()
            {
                StartAnchor = left,
                EndAnchor = right,
                SpiritType = LightningEffectManager.LightningSpiritType.Wind,
                DamageArea = between,
                Enable = on,
                AutoEnableTimer = 4,
            };
        });
        kit.Lever(new(2.2f, 0, 2.4f), yaw: 10, graph);
        // Lets the player out again.
        kit.Lever(new(1.2f, 0, 7.6f), yaw: 20, graph).Name = "LeverWithin";
        kit.Cable(new(2, 0, 2.6f), new(1.2f, 0, 2.9f), new(1.1f, 0, 4.3f));
    }
}
