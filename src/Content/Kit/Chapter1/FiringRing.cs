using static Content.Kit;

namespace Content;

public static class FiringRingPiece
{
    const float Radius = 1.7f;
    const float SettleSeconds = 1;
    const float WarningSeconds = 5;
    const float BurnSeconds = 2.5f;
    const int BurnDamage = 10;

    static readonly Color Ember = Color.Hex("#FF5A36");

    /// <summary>
    /// A seal in a ring of embers. The fetters on it activate the targets for good, and also light the ring: it warns, then burns, again
    /// and again until she is carried off.
    /// </summary>
    public static SceneObject FiringRing(this Kit kit, Vector3 at, params SceneObject[] opens)
    {
        var ring = kit.Put("FiringRing", at, 0, o =>
        {
            kit.AddStaticMesh(o, AddEmbers);
            var warning = o.Child("Warning", w => WarningCircle.Build(w, Ember).SetRadius(Radius));
            var flames = o.Child("Flames", AddFlames);
            warning.SetActive(false);
            flames.SetActive(false);
            o.Add<StateMachine>(m =>
            {
                m.State("Cold", Show(warning, false), Show(flames, false)).On(Activate, "Settle");
                m.State("Settle", Show(flames, false), new WaitTime { Seconds = SettleSeconds }).On(Deactivate, "Cold").Then("Warn");
                m.State("Warn", SendEventTo(Activate, opens), Show(warning, true), PlaySound(o, "SE_MAP_RING_WARN"),
                    new SayInBackground
                    {
                        TalkId = "VO_P0001_HintFiringRings",
                        When = IsHeating,
                        Level = ScreenText.Urgency.Prompt,
                        CooldownSeconds = 30
                    },
                    new WaitTime { Seconds = WarningSeconds }).On(Deactivate, "LastBurn").Then("Burn");
                m.State("Burn", Burn()).On(Deactivate, "Cold").Then("Settle");
                // Once lit, the ring flares even if she is gone, which shows what she was spared.
                m.State("LastBurn", new WaitTime { Seconds = 2 }).On(Activate, "Warn").Then("Flare");
                m.State("Flare", Burn()).On(Activate, "Settle").Then("Cold");

                bool IsHeating() => m.ActiveState is "Settle" or "Warn" or "Burn";
            });

            FsmAction[] Burn() =>
                [Show(warning, false), Show(flames, true), PlaySound(o, "SE_MAP_RING_BURN"), new WaitTime { Seconds = BurnSeconds }];
        });
        kit.Seal(at, ring);
        return ring;

        static ActivateObject Show(SceneObject it, bool active) => new() { Object = it, Active = active };
    }

    static void AddEmbers(MeshBuilder m)
    {
        for (var i = 0; i < 18; i++)
        {
            var position = Maths.Polar(i * 20, Radius, 0.02f);
            if (i % 2 == 0) m.Paper(Palette.Ink);
            else m.Paper(Ember, glow: 0.5f);
            m.At(position, new Vector3(0, i * 20, 0)).Box(new Vector3(0.5f, 0.07f, 0.24f), 0.025f);
        }
    }

    static void AddFlames(SceneObject o)
    {
        o.Add(new CapsuleCollider { Radius = Radius, Height = 2 * Radius, Center = Vector3.UnitY * 0.5f, IsTrigger = true });
        o.Add(new DamageArea { Damage = BurnDamage, _IntervalTime = BurnSeconds + 1 });
        o.Add(new PointLight { Color = Ember, Range = 8 });
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.InkedScraps],
            Shape = EmitterShape.Ring,
            Extent = new Vector3(Radius * 0.9f),
            Rate = 140,
            Capacity = 140,
            Life = new(0.5f, 0.9f),
            Speed = new(0, 0.3f),
            Size = new(0.14f, 0.34f),
            Spin = new(-300, 300),
            Force = Vector3.UnitY * 7,
            ColorOverLife = new Gradient((0, Palette.PaleGold), (0.35f, Ember), (1, Palette.Red)),
        });
    }
}
