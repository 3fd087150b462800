using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class PanelPiece
{
    const float ConsoleMetres = 1.9f;

    /// <summary>
    /// A seal with a console behind it, which only the partner can work. Its targets are activated for a moment when she gets off there,
    /// and again whenever the player clicks the console or taps the fetters while she stands at it.
    /// </summary>
    public static SceneObject Panel(this Kit kit, Vector3 at, float yaw, float activeSeconds, params SceneObject[] opens)
    {
        var o = kit.Put("Panel", at, yaw);
        var local = kit.ForChild(o);
        var place = local.Seal(default).GetInChildren<FettersPlace>(inactive: true)!;
        place._Constraint = FettersPlace.Constraint.DismountForward;

        var panel = BuildConsole(local, place);
        var stateMachine = o.Add<StateMachine>(m =>
        {
            m.State("Wait").On("WORK", "Work");
            m.State("Work", new SetPartnerActionRetryable(), PlaySound(panel.Object, "SE_MAP_LEVER"), SendEventTo(Activate, opens),
                new WaitTime { Seconds = activeSeconds }).Then("Rest");
            m.State("Rest", SendEventTo(Deactivate, opens)).Then("Wait");
        });
        panel._OnActivate = () => stateMachine.Send("WORK");
        panel._CanActivate = () => stateMachine.ActiveState == "Wait";
        place._DismountEvent = () =>
        {
            // After a tap the fetters still lie in the socket; fitting them again would make her mount.
            place.FitGrabbable.SetLastFittedGrabbable(Partner.Instance.Fetters.Grabbable);
            Partner.Instance.Fetters.RequestDelayMount();
            stateMachine.Send("WORK");
        };
        return o;
    }

    /// <summary>
    /// The hints of a panel that must be worked more than once. While it is needed, the partner asks to be set down there, and once she
    /// is, for a click on the console.
    /// </summary>
    public static void PanelHints(this Kit kit, Vector3 at, Vector3 size, SceneObject panel, string setMeDownTalkId, Func<bool> isNeeded)
    {
        var place = panel.GetInChildren<FettersPlaceWatcher>(inactive: true)!;
        kit.Hint(at, size, setMeDownTalkId, afterSeconds: 20, when: () => !place.IsLaid && isNeeded(), about: panel.Name);
        kit.Hint(at, size, "VO_P0001_HintConsole", afterSeconds: 9, when: () => place.IsLaid && isNeeded(), about: "Console");
    }

    static PartnerGimmickRetryable BuildConsole(Kit kit, FettersPlace place)
    {
        var o = kit.Put("Console", new(0, 0, ConsoleMetres));
        o.Layer = Const.LayerPointable;
        AddSolidBox(o, new Vector3(0, 0.4f, 0), new Vector3(0.5f, 0.8f, 0.44f));
        AddSolidBox(o, new Vector3(0, 0.86f, -0.06f), new Vector3(0.9f, 0.24f, 0.46f));
        o.Add(new SphereCollider { Center = new Vector3(0, 1.6f, 0.1f), Radius = 0.29f });
        o.Add<DiveInObject>();
        o.Add(new NavObstacle { Radius = 0.25f });
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).Prism(6, 0.42f, 0.16f, 0.03f).Paper(kit.Palette.Stone)
                .Prism(6, 0.24f, 0.8f, 0.03f, top: 0.7f);
            m.Lacquer(kit.Palette.Accent).At(0, 0.82f, -0.06f, new Vector3(-25, 0, 0)).Box(new Vector3(0.9f, 0.09f, 0.46f), 0.03f);
            m.Lacquer(Palette.Ink).At(0, 0.8f, 0.1f).Prism(6, 0.04f, 0.55f);
            SpiritShapes.AddRing(m.Lacquer(Palette.Gold).At(0, 1.6f, 0.1f, FaceFront), 0.26f, 0.05f, 0.06f);
        });

        var animator = o.Add(new Animator { Controller = LeverPiece.Controller });
        animator.Bone("Arm");
        AnimateEmission(animator, kit.AddEmissiveMesh(o.Child("Gem"), "PanelGem", m => m.At(0, 1.6f, 0.1f).Sphere(0.17f, 6)));
        var panel = o.Add(new PartnerGimmickRetryable
        {
            _FettersPlace = place,
            PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone,
        });
        ReactToPointer(panel, animator);
        panel._StrongReactionCondition._ConditionType = PointReactionConditions.ConditionType.PartnerPanel;
        panel._StrongReactionCondition._PartnerReady = true;
        return panel;
    }
}
