/*
 * Places the posts, wave, thunder, warning circle and surge first, then hands them to a state
 * machine that shares them through closures. It cycles through Calm, Charge and Strike, and here
 * only Calm listens for Press. The surge is switched on by the callback given to the thunder
 * effect, not by a state action.
 */
using Game.Effect;
using static Content.EffectsGarden;

namespace Content;

/// <summary>A wave of light joins two posts. The button charges them with lightning, and then a thunderbolt strikes between them.</summary>
static class StormExhibit
{
    public static void Build(Kit kit)
    {
        var anchors = Array.ConvertAll(Kit.Sides, side => kit.ArcPost(new(side * 2.6f, 0, 5)).Get<LightningEffectAnchor>()!);
        var lightning = kit.Root.Add(new LightningEffectSimpleController { _AnchorPairList = [new(anchors[0], anchors[1])] });
        // The ends match the spheres on top of the posts, which ArcPost puts at height 2.26. If
        // the posts move, these two points must move with them.
        var wave = WaveLine.Build(kit.Put("Wave", default), Palette.Jade,
            kit.Put("WaveStart", new(-2.6f, 2.26f, 5)).Transform, kit.Put("WaveEnd", new(2.6f, 2.26f, 5)).Transform);
        var thunder = Thunder.Build(kit.Put("Thunder", default));
        var warning = kit.Put("Warning", new(0, 0, 3.6f), 0, o => WarningCircle.Build(o, Lightning.Violet).SetRadius(1.2f));
        var surge = AddSurge(kit, warning.Transform.LocalPosition);
        warning.SetActive(false);

        AddControl(kit, m =>
        {
            m.State("Calm", new Call(wave.EnableLine)).On(Press, "Charge");
            // The wait is the last action, so the lightning and the circle are already showing
            // during the 2 seconds before Strike.
            m.State("Charge", new Call(wave.DisableLine), new Call(lightning.StartEffect), new ActivateObject { Object = warning },
                new WaitTime { Seconds = 2 }).Then("Strike");
            m.State("Strike", new Call(Strike), new Call(lightning.StopEffect), new ActivateObject { Object = warning, Active = false },
                Kit.PlaySound(warning, "SE_MAP_GONG"), new WaitTime { Seconds = 1 }).Then("Calm");
        });

        // The start is given in the circle's own space, 24 up and off to one side, so the bolt
        // follows wherever the circle is placed.
        void Strike() => thunder.StartEffect(
            warning.Transform.PointToWorld(new(2, 24, 8)), warning.Transform.Position, _ => surge.SetActive(true));
    }

    /// <summary>A harmful beam that runs along the ground from the point of impact, away from the player.</summary>
    static SceneObject AddSurge(Kit kit, Vector3 at) => kit.Put("Surge", at, 0, o =>
    {
        // Inactive from the start, so that the beam does no harm and does not stretch until the
        // callback in Strike.
        o.SetActive(false);
        var beam = o.Child("Beam");
        beam.Add(new DamageArea { Damage = 5, _IntervalTime = 1 });
        beam.Add(new LineRenderer
        {
            Materials = [EffectMaterials.Ribbon],
            WorldSpace = false,
            Width = 0.5f,
            Colors = new((0, Lightning.Violet))
        })
            .Set([new Vector3(0, 0.3f, 0), new Vector3(0, 0.3f, 1)]);
        o.Add(new BoxColliderStretcher { _Colliders = [Kit.AddTriggerBox(beam, default, new(0.5f, 1, 1))], _EndLength = 4, _Time = 0.6f });
    });
}
