using Game.Effect;
using static Content.Kit;

namespace Content;

public static class LightningPostPiece
{
    const float Height = 2.6f;

    /// <summary>
    /// A post that holds lightning from the start, and keeps its targets active until a lightning rod drains it. Activating it charges it
    /// again, as does the recharge time, if one is given; deactivating it drains it.
    /// </summary>
    public static SceneObject LightningPost(this Kit kit, Vector3 at, float? rechargeSeconds, params SceneObject[] powers) =>
        kit.Put("LightningPost", at, 0, o =>
        {
            AddSolidBox(o, new Vector3(0, Height / 2, 0), new Vector3(0.7f, Height, 0.7f));
            kit.AddStaticMesh(o, m => AddPost(m, kit.Palette));
            var head = o.Child("Head", h => h.Transform.LocalPosition = new Vector3(0, Height + 0.1f, 0));
            var charge = head.Child("Charge", c =>
            {
                c.SetActive(false);
                c.AddShadowlessMesh(kit.SharedMesh("PostCharge", m => m.Paint(Lightning.Violet, glow: 1).Sphere(0.42f, 6, roughness: 0.3f)),
                    SpiritElement.Shine);
                c.Add(new ConstantRotation { DegreesPerSecond = new Vector3(310, 470, 0) });
                c.Add(new PointLight { Color = Lightning.Violet, Range = 6 });
                ThunderStrike.AddSparks(c.Child("Sparks"), radius: 0.7f);
            });

            var discharger = new ElectricDischarger
            {
                _AbsorbedAnchor =
                    head.Add(new LightningEffectAnchor { _EmitterSize1D = 0.2f, _SizeMinMax = new(0.5f, 0.8f), _MaxCount = 3 }),
            };
            o.Add<GimmickActivator>();
            discharger._FSM = o.Add<StateMachine>(m =>
            {
                m.State("Idle");
                m.State("Live", new ActivateObject { Object = charge }, PlaySound(o, "SE_MAP_POST_CHARGE"), SendEventTo(Activate, powers));
                m.State("Drained", new ActivateObject { Object = charge, Active = false }, SendEventTo(Deactivate, powers))
                    .Then(rechargeSeconds == null ? "Idle" : "Recharge");
                m.State("Recharge", new WaitTime { Seconds = rechargeSeconds ?? 0 }).Then("Charge");
                m.State("Charge", new Call(discharger.Activate));
                m.State("Drain", new Call(discharger.Deactivate));
                m.On("ON", "Live").On("OFF", "Drained").On(Activate, "Charge").On(Deactivate, "Drain");
            });
            o.Add(discharger);
        });

    static void AddPost(MeshBuilder m, Palette palette)
    {
        m.Paper(palette.Stone * 1.2f).Prism(6, 0.6f, 0.3f, 0.05f).At(0, 0.3f, 0).Prism(6, 0.36f, 1, 0.04f, top: 0.7f);
        m.Lacquer(Palette.Ink).At(0, 1.2f, 0).Prism(6, 0.12f, Height - 1.6f);
        for (var i = 0; i < 3; i++)
        {
            m.Lacquer(Palette.Paper).At(0, 1.4f + 0.26f * i, 0).Lathe(8, new(0.1f, -0.05f), new(0.36f, 0), new(0.1f, 0.14f));
            m.Lacquer(Palette.Gold).At(0, Height - 0.45f, 0, new Vector3(0, i * 120, 0))
                .Tube([default, new(0, 0.2f, 0.48f), new(0, 0.7f, 0.55f), new(0, 1.1f, 0.25f)], 0.045f, 4);
        }
    }
}
