using static Content.GimmickParts;
using static Content.Kit;
using static Game.Spirit;

namespace Content;

public static class GongPiece
{
    /// <summary>Plays a damped swing of the bone "Disc" on the trigger "Strike".</summary>
    internal static readonly AnimatorController Controller = MakeController();

    /// <summary>
    /// A bronze disc that activates its targets when a spirit hits it. With an element it accepts only that one, and shows a barrier
    /// against the others.
    /// </summary>
    public static SceneObject Gong(this Kit kit, Vector3 at, float yaw, SpiritType? element, params SceneObject[] opens) =>
        Build(kit, at, yaw, element, needsStrong: false, opens);

    /// <summary>A gong that accepts only a strong spirit of its element. It bears the element's symbol twice.</summary>
    public static SceneObject StrongGong(this Kit kit, Vector3 at, float yaw, SpiritType element, params SceneObject[] opens) =>
        Build(kit, at, yaw, element, needsStrong: true, opens);

    static SceneObject Build(Kit kit, Vector3 at, float yaw, SpiritType? element, bool needsStrong, SceneObject[] opens) =>
        kit.Put("Gong", at, yaw, o =>
        {
            const float Height = 1.6f;
            const float Radius = 0.8f;
            MakeSpiritTarget(o);
            // A little larger than the disc, so that a shot at its rim counts.
            AddSolidBox(o, new Vector3(0, Height, 0), new Vector3(Radius * 2.3f, Radius * 2.3f, 0.12f));
            kit.AddStaticMesh(o, m => AddGongStand(m, kit.Palette, Height, Radius));
            var animator = o.Add<Animator>();
            var disc = animator.Bone("Disc", at: new Vector3(0, Height + Radius, 0)).Object;
            kit.AddSharedMesh(disc, $"Gong {element} {needsStrong}",
                m => AddGongDisc(m.From(new Vector3(0, -Radius, 0)), Radius, element, needsStrong));
            var rays = AddRays(kit, disc, Radius);
            animator.Controller = Controller;

            var barrier = o.Add<SpiritBarrierInvoker>();
            string EventFor(SpiritType type) => element is { } only && only != type ? "WRONG" : "STRUCK";
            var isRightElement = false;
            // A refused spirit shows only the barrier, without its burst.
            o.Get<SpiritCollisionController>()!.OnInvokeSpirit += hit =>
            {
                isRightElement = EventFor(hit.SpiritType) == "STRUCK";
                hit.IsSuppressPostInvoke = !isRightElement || needsStrong && !hit.IsLevelUp;
            };
            var onHit = OnSpiritHit(EventFor);
            if (needsStrong) onHit.FireEvent = onHit.EarthEvent = onHit.WindEvent = "WRONG";
            var firstBarrier = needsStrong ? BarrierPool.Type.BossFireLv2 : BarrierPool.Type.MobFireLv1;
            o.Add<StateMachine>(m =>
            {
                m.State("Still", onHit).On("STRUCK", "Sound").On("WRONG", "Ward").On(Activate, "Lit");
                m.State("Sound", PlaySound(o, "SE_MAP_GONG"), new SetAnimatorTrigger { Parameter = "Strike" }).Then("Lit");
                m.State("Lit", new ActivateObject { Object = rays }, SendEventTo(Activate, opens)).Then("Still");
                m.State("Ward",
                    new Call(() => barrier.Invoke(firstBarrier + (int)(element ?? 0),
                        o.Transform.PointToWorld(new Vector3(0, Height, -0.1f)), -o.Transform.Forward, null)),
                    new Call(() => Timers.Run(barrier, Explain(o, isTooWeak: isRightElement, when: () => !rays.Active)))).Then("Still");
            });
        });

    /// <summary>Has her say something else than the general rule when the gong refuses a spirit.</summary>
    public static SceneObject WhenRefused(this SceneObject gong, Func<string> talkId)
    {
        gong.Add(new RefusalAdvice(talkId));
        return gong;
    }

    /// <summary>Has her explain a refusal, as soon as she can get a word in.</summary>
    static IEnumerator<Wait> Explain(SceneObject gong, bool isTooWeak, Func<bool> when)
    {
        const float PatienceSeconds = 5, RepeatSeconds = 12;
        var talkId = gong.Get<RefusalAdvice>()?.TalkId() ?? (isTooWeak ? "VO_P0001_GongTooWeak" : "VO_P0001_GongColour");
        var text = PartnerLines.Answer(when);
        var deadline = Clock.Now + PatienceSeconds;
        while (Clock.Now < deadline && !PartnerLines.HasSaid(talkId, RepeatSeconds) && !PartnerLines.SayInBackground(talkId, text))
            yield return Wait.Frame;
    }

    sealed class RefusalAdvice(Func<string> talkId) : Component
    {
        public Func<string> TalkId => talkId;
    }

    /// <summary>A glowing sunburst on the disc, shown from the first strike on.</summary>
    static SceneObject AddRays(Kit kit, SceneObject disc, float radius) => disc.Child("Rays", o =>
    {
        o.SetActive(false);
        o.Transform.LocalPosition = new Vector3(0, -radius, 0);
        o.Add(new PointLight { Color = kit.Palette.Light, Range = 5 });
        o.AddShadowlessMesh(kit.SharedMesh("GongRays", m =>
        {
            SpiritShapes.AddRing(m.Paper(Palette.PaleGold, 0.8f).At(0, 0, 0, FaceFront), radius * 0.56f, 0.2f, 0.3f, 18);
            for (var roll = 15; roll < 360; roll += 30)
            {
                var foot = Maths.Euler(0, 0, roll).Rotate(Vector3.UnitY * radius * 0.72f);
                m.Paper(Palette.Gold, 0.6f).At(foot.X, foot.Y, 0, new Vector3(0, 0, roll)).Prism(4, 0.07f, radius * 0.55f, top: 1.6f);
            }
        }), Surfaces.Gimmicks[0]);
    });

    static void AddGongStand(MeshBuilder m, Palette palette, float height, float radius)
    {
        var halfSpan = radius + 0.3f;
        var top = height + radius + 0.25f;
        m.Paper(palette.Stone * 0.75f);
        foreach (var side in Sides) m.At(side * halfSpan, 0, 0).Prism(8, 0.22f, 0.16f, 0.03f);
        m.Lacquer(palette.Accent);
        foreach (var side in Sides) m.At(side * halfSpan, 0.1f, 0).Prism(8, 0.075f, top - 0.1f);
        m.Lacquer(Palette.Ink)
            .At(0, 0, 0).Beam(new(-halfSpan - 0.3f, top, 0), new(halfSpan + 0.3f, top, 0), new(0.16f, 0.14f), 0.1f, 1.3f, 0.02f);
        m.Lacquer(Palette.Gold);
        foreach (var side in Sides) m.At(side * 0.3f, height + radius * 0.84f, 0).Prism(4, 0.012f, 0.4f);
    }

    /// <summary>The disc, with the symbol of the accepted element in its centre.</summary>
    static void AddGongDisc(MeshBuilder m, float radius, SpiritType? element, bool isTwin)
    {
        m.Lacquer(Color.Hex("#B98A3A")).At(0, 0, 0.04f, FaceFront).Prism(18, radius, 0.08f, 0.03f);
        // The symbol stands out best against ink.
        m.Lacquer(element == null ? Color.Hex("#8A5F2A") : Palette.Ink).At(0, 0, -0.035f, FaceFront).Prism(18, radius * 0.78f, 0.02f);
        m.Lacquer(element is { } type ? SpiritElement.Of(type).Color : Palette.Gold, element == null ? 0 : 0.5f);
        if (isTwin) SpiritShapes.AddRing(m.At(0, 0, -0.05f, FaceFront), radius * 0.86f, 0.05f, 0.08f, 18);
        foreach (var side in isTwin ? Sides : [0])
        {
            m.At(side * radius * 0.34f, 0, -0.05f, FaceFrontPointUp, size: isTwin ? 0.9f : element == null ? 1 : 1.6f);
            if (element == SpiritType.Wind) SpiritShapes.AddRing(m, radius * 0.36f, 0.05f, 0.05f, 18);
            else if (element == SpiritType.Fire) m.Prism(3, radius * (isTwin ? 0.34f : 0.45f), 0.06f, 0.02f);
            else m.Prism(element == SpiritType.Earth ? 4 : 10, radius * 0.34f, 0.06f, 0.02f);
        }
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("Gong").Triggers("Strike");
        var disc = controller.Layer("Disc");
        disc.AnyState.To("Swing").When("Strike").Over(0.05f);
        disc.State("Still", new AnimationClip(1));
        disc.State("Swing", new AnimationClip(4, p => p.Rotate("Disc", 17 * MathF.Exp(-1.1f * p.Time) * MathF.Sin(p.Time * 5))))
            .To("Still").Over(0.2f);
        return controller;
    }
}
