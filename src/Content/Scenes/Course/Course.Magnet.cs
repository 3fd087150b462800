namespace Content;

// Stations about objects carried with the magnet.
static partial class Course
{
    /// <summary>The crate is too light for the plate until the rain soaks it.</summary>
    static void Rain(Kit kit)
    {
        kit.Crate(new(-1.9f, 0, 3.6f), size: 0.7f);
        kit.Plate(new(0.4f, 0, 5.6f), mass: 20, kit.Flag(new(3, 0, 6.4f)));
        var rain = kit.Cloud(new(0.4f, 0, 5.6f));
        var cloud = kit.Graph(m =>
        {
            var crate = m.Var<SceneObject?>("Crate");
            m.State("Dry").On(Kit.Activate, "Rain");
            m.State("Rain",
                new ActivateObject { Object = rain },
                new AdvancedTriggerEvent
                {
                    ColliderOwnerObject = rain.Transform.Parent!.Object,
                    RequireName = "Crate",
                    StoreCollider = crate,
                    SendEvent = "WET"
                }).On("WET", "Soak");
            m.State("Soak",
                new AdvancedSetMass { GameObject = crate, Mass = 24 },
                new AdvancedSetMaterialColor { TargetObject = crate, ColorValue = Color.White * 0.6f },
                new AdvancedTriggerEvent
                {
                    Trigger = ContactKind.Exit,
                    ColliderOwnerObject = rain.Transform.Parent!.Object,
                    RequireGameObject = crate,
                    EffectiveEvenOnBeingGrabbed = true,
                    SendEvent = "OUT"
                }).On("OUT", "Shake");
            m.State("Shake", new AdvancedSetMass { GameObject = crate, Mass = 10 },
                new AdvancedSetMaterialColor { TargetObject = crate, ColorValue = Color.White }).Then("Rain");
            m.State("Stop", new ActivateObject { Object = rain, Active = false }).Then("Dry");
            m.On(Kit.Deactivate, "Stop");
        }, "Cloud");
        kit.Lever(new(2.6f, 0, 3), yaw: 0, cloud);
        kit.Cable(new(2.4f, 0, 3.2f), new(2.2f, 0, 5.6f), new(0.5f, 0, 6.7f));
        var help = kit.Graph(m =>
        {
            m.State("Wait").On(Kit.Activate, "Show").On(Kit.Deactivate, "Show");
            m.State("Show", new OpenMagnetTutorial()).Then("Wait");
        }, "Help");
        kit.Lever(new(-3.4f, 0, 2.2f), yaw: -20, help);
    }

    /// <summary>The egg must be carried low, since the wind above breaks the grab. The honey below slows it down.</summary>
    static void Nest(Kit kit)
    {
        var basket = kit.Basket(new(-2.4f, 0, 3.2f));
        var egg = kit.Within("Inside", new(-2.4f, 0, 3.2f)).Egg(default);
        egg.Transform.SetParent(basket.Transform);
        var free = kit.Graph(m =>
        {
            var found = m.Var<SceneObject?>("Found");
            m.State("Shut").On(Kit.Activate, "Open");
            m.State("Open", new GetGrabbableComponentInChildren
            {
                OwnerObject = basket,
                StoreGameObject = found,
                ExistCompEvent = "EGG",
                NoCompEvent = "EMPTY",
            }).On("EGG", "Free").On("EMPTY", "Shut");
            m.State("Free",
                new SetPointableEnabled { Pointable = found, Enable = true },
                new Call(() => egg.Transform.SetParent(kit.Root.Transform))).Then("Shut");
        }, "Lid");
        kit.Lever(new(-3.3f, 0, 2), yaw: -20, free);

        var honey = kit.Haze("Honey", new(0, 1.1f, 4.6f), new(1.3f, 2.2f, 3), Color.Hex("#F2B134"), Vector3.UnitY * -0.5f);
        var wind = kit.Haze("Gale", new(0, 3.3f, 4.6f), new(1.3f, 2, 6), Palette.Jade, Vector3.UnitZ * 7);
        kit.Graph(m =>
        {
            m.State("Out", new ChangeMagnetFollowSpeed { Action = ChangeMagnetFollowSpeed.Actions.Revert, GrabbableObject = egg },
                ObjectTrigger(honey, egg, ContactKind.Enter)).On("PASSED", "In");
            m.State("In", new ChangeMagnetFollowSpeed { GrabbableObject = egg, Value = 1.2f }, ObjectTrigger(honey, egg, ContactKind.Exit))
                .On("PASSED", "Out");
        }, "Sweet");
        kit.Graph(m =>
        {
            m.State("Blow", ObjectTrigger(wind, egg, ContactKind.Enter)).On("PASSED", "Tear");
            m.State("Tear", new ForcedEndGrab { Grabbable = egg }, new WaitTime { Seconds = 0.5f }).Then("Blow");
        }, "Wind");

        var nest = kit.Nest(new(2.2f, 0, 5.4f));
        var fit = nest.Get<FitGrabbable>()!;
        var glow = nest.Transform.Find("Glow")!.Object;
        var flag = kit.Flag(new(3.2f, 0, 7));
        var graph = kit.Graph(m =>
        {
            var laid = m.Var<SceneObject?>("Laid");
            m.State("Empty", new IsGrabbing { TargetGrabbable = egg, YesEvent = "CARRIED", EveryFrame = true }).On("CARRIED", "Call");
            m.State("Call",
                new ActivateObject { Object = glow },
                new IsGrabbing { TargetGrabbable = egg, NoEvent = "DROPPED", EveryFrame = true }).On("DROPPED", "Hush");
            m.State("Hush", new ActivateObject { Object = glow, Active = false }).Then("Empty");
            m.State("Look",
                new GetFittingGrabbable { Target = fit, StoreGameObject = laid, FittingEvent = "EGG", NotFittingEvent = "NOTHING" })
                .On("EGG", "Keep").On("NOTHING", "Hush");
            m.State("Keep", new WaitTime { Seconds = 1.8f }).Then("Warm");
            m.State("Warm", new ActivateObject { Object = glow }, new SetPointableEnabled { Pointable = laid, Enable = false },
                new AdvancedSetIsKinematic { GameObject = laid, IsKinematic = true }, Kit.SendEventTo(Kit.Activate, flag));
            m.On("LAID", "Look");
        });
        fit._OnPreFitEvent = () => graph.Get<StateMachine>()!.Send("LAID");
    }

    /// <summary>One lamp lights for a round object on the tray and the other for a large one. Lighting both raises the flag.</summary>
    static void Sorter(Kit kit)
    {
        kit.Crate(new(-3, 0, 3.4f), size: 0.35f, mass: 3);
        kit.Crate(new(-2.9f, 0, 5), size: 0.7f, mass: 12);
        kit.Ball(new(-1.8f, 0, 3), radius: 0.18f, mass: 3);
        kit.Ball(new(-1.6f, 0, 4.4f), radius: 0.45f, mass: 12);
        var tray = kit.Tray(new(1.4f, 0, 5.4f));
        var frame = kit.Put("Frame", new(1.4f, 1, 5.4f), 0, o => o.Add(new SphereCollider { Radius = 0.32f, IsTrigger = true }));
        var round = kit.Lamp(new(0.4f, 0, 3.6f));
        var large = kit.Lamp(new(2.4f, 0, 3.6f));
        var flag = kit.Flag(new(3.2f, 0, 7));
        kit.Graph(m =>
        {
            var item = m.Var<SceneObject?>("Thing");
            var radius = m.Var<float>("Radius");
            var size = m.Var<float>("Size");
            var gap = m.Var<float>("Gap");
            m.State("Empty", Kit.SendEventTo(Kit.Deactivate, round, large),
                new AdvancedTriggerEvent { ColliderOwnerObject = tray, RequireMass = 0.1f, StoreCollider = item, SendEvent = "LAID" })
                .On("LAID", "Ask");
            m.State("Ask", new GameObjectCompareLayer
            {
                OwnerObject = item,
                Layer = Const.LayerPointable,
                TrueEvent = "THING",
                FalseEvent = "SOMEBODY",
            }).On("THING", "Form").On("SOMEBODY", "Hold");
            m.State("Form",
                new SetValue<float> { Variable = radius, Value = 0f },
                new GetSphereColliderInfo { OwnerObject = item, StoreRadius = radius },
                new Compare<float> { Value = radius, To = 0f, GreaterEvent = "ROUND", EqualEvent = "SQUARE" })
                .On("ROUND", "Round").On("SQUARE", "Square");
            m.State("Round", Kit.SendEventTo(Kit.Activate, round),
                new GetRigidbodyBoundsInfo { OwnerObject = item, StoreBoxSqrDiagonal = size })
                .Then("Size");
            m.State("Square", new GetBoxColliderInfo { OwnerObject = item, StoreSizeSqrLength = size }).Then("Size");
            m.State("Size",
                new GetColliderBoundsInfo { OwnerObject = frame, StoreBoxSqrDiagonal = gap },
                new Compare<float> { Value = size, To = gap, GreaterEvent = "LARGE", LessEvent = "SMALL" })
                .On("LARGE", "Large").On("SMALL", "Hold");
            m.State("Large",
                Kit.SendEventTo(Kit.Activate, large),
                new Compare<float> { Value = radius, To = 0f, GreaterEvent = "BOTH", EqualEvent = "ONE" })
                .On("BOTH", "Right").On("ONE", "Hold");
            m.State("Right", Kit.SendEventTo(Kit.Activate, flag)).Then("Hold");
            m.State("Hold", ObjectTrigger(tray, item, ContactKind.Exit)).On("PASSED", "Empty");
        });
    }

    /// <summary>The plate is in a booth with a paper front. The lever lets the crate, and only the crate, pass through the paper.</summary>
    static void Booth(Kit kit)
    {
        var crate = kit.Crate(new(-2.2f, 0, 3.4f), size: 0.7f);
        var paper = kit.Booth(new(0.8f, 0, 5.8f));
        kit.Plate(new(0.8f, 0, 6), mass: 8, kit.Flag(new(3.2f, 0, 7)));
        var graph = kit.Graph(m =>
        {
            SetIgnoreCollisionEnabled IgnorePaper(bool ignore) => new()
            {
                OwnerObject = crate,
                Target = SetIgnoreCollisionEnabled.CollisionTarget.Targets,
                IsSetTargets = true,
                TargetColliders = [paper],
                IgnoreCollision = ignore,
            };
            AdvancedSetMaterialColor Paint(float strength) => new() { TargetObject = paper, ColorValue = Color.White.WithAlpha(strength) };
            m.State("Thick").On(Kit.Activate, "Thin");
            m.State("Thin", IgnorePaper(true), Paint(0.3f)).On(Kit.Deactivate, "Thicken");
            m.State("Thicken", IgnorePaper(false), Paint(0.95f)).Then("Thick");
        });
        kit.Lever(new(3, 0, 3), yaw: 10, graph);
        kit.Cable(new(2.8f, 0, 3.2f), new(2.6f, 0, 4.4f), new(1.9f, 0, 4.7f));
    }
}
