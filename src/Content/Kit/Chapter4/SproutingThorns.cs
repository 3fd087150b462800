using static Content.Kit;

namespace Content;

public static class SproutingThornsPiece
{
    const float Radius = 1.5f;
    const float RestSeconds = 3, WarningSeconds = 5, ThornSeconds = 2;
    const int ThornDamage = 6;

    static readonly Color Thorn = Color.Hex("#E0457B");

    /// <summary>
    /// Hostile ground in a box, centred on the position: wherever the partner rests, a circle warns and thorns shoot up, but not
    /// while she heals the player. It sleeps until <paramref name="wakes"/> is true, and deactivation ends it for good.
    /// </summary>
    public static SceneObject SproutingThorns(this Kit kit, Vector3 at, Vector3 size, Func<bool> wakes) =>
        kit.Put("SproutingThorns", at, 0, o =>
        {
            var spot = o.Child("Spot");
            var warning = spot.Child("Warning", w => WarningCircle.Build(w, Thorn).SetRadius(Radius));
            var thorns = spot.Child("Thorns", t =>
            {
                t.Add(new SphereCollider { Radius = Radius, IsTrigger = true });
                t.Add(new DamageArea
                {
                    Damage = ThornDamage,
                    _DamageTarget = DamageArea.Targets.Partner,
                    _IntervalTime = ThornSeconds + 1,
                    _DamageSEID = "SE_MAP_THORNS",
                });
                kit.AddSharedMesh(t, "SproutingThorns", AddThorns);
            });
            var buried = thorns.Transform.LocalPosition = Vector3.UnitY * -Radius;
            warning.SetActive(false);
            thorns.SetActive(false);
            o.Add<StateMachine>(m =>
            {
                m.State("Asleep", new Check(wakes) { YesEvent = "WAKE", EveryFrame = true }).On("WAKE", "Watch");
                m.State("Watch", Show(warning, false), Show(thorns, false),
                    new Check(IsResting) { YesEvent = "RESTS", EveryFrame = true }).On("RESTS", "Stir");
                m.State("Stir", new Check(IsResting) { NoEvent = "MOVED", EveryFrame = true },
                    new WaitTime { Seconds = RestSeconds, FinishEvent = "STAYED" }).On("MOVED", "Watch").On("STAYED", "Warn");
                m.State("Warn", new Call(() => spot.Transform.Position = Partner.Instance.Transform.Position), Show(warning, true),
                    PlaySound(spot, "SE_MAP_RING_WARN"), new Check(() => Partner.IsCureUnderWay) { YesEvent = "HEALS", EveryFrame = true },
                    new WaitTime { Seconds = WarningSeconds, FinishEvent = "SPROUT" }).On("HEALS", "Watch").On("SPROUT", "Sprout");
                m.State("Sprout", Show(warning, false), Show(thorns, true), PlaySound(spot, "SE_MAP_THORNS_SPROUT"),
                    MoveLocal(thorns, default, seconds: 0.15f), new WaitTime { Seconds = ThornSeconds }).Then("Wither");
                m.State("Wither", MoveLocal(thorns, buried, seconds: 0.5f)).Then("Watch");
                m.State("Dead", Show(warning, false), Show(thorns, false));
                m.On(Deactivate, "Dead");
            });

            bool IsResting() => !Partner.IsCureUnderWay && !Partner.Instance.Fetters.Grabbable.IsBeingGrabbed
                && Vector3.LessThanAll(Vector3.Abs(o.Transform.PointToLocal(Partner.Instance.Transform.Position)), size / 2);
        });

    static ActivateObject Show(SceneObject it, bool active) => new() { Object = it, Active = active };

    static void AddThorns(MeshBuilder m)
    {
        const int Count = 26;
        for (var i = 0; i < Count; i++)
        {
            var foot = Maths.Polar(i * 137.5f, Radius * MathF.Sqrt((i + 1f) / Count) * 0.9f, -0.1f);
            m.Lacquer(Color.Lerp(Palette.Ink, Thorn, m.RandomRange(0.3f, 1)), glow: 0.2f)
                .At(foot, new Vector3(m.RandomRange(5, 25), i * 137.5f, 0)).Cone(5, 0.13f, m.RandomRange(0.7f, 1.4f));
        }
    }
}
