using static Content.Kit;

namespace Content;

/// <summary>Colliders, lights and state machines that several gimmicks share.</summary>
public static class GimmickParts
{
    /// <summary>
    /// Adds a state machine that runs one set of actions on activation and another on deactivation. Either interrupts the other.
    /// </summary>
    public static StateMachine AddOnOffStateMachine(SceneObject o, FsmAction[] on, FsmAction[] off)
    {
        o.Add<GimmickActivator>();
        return o.Add<StateMachine>(m =>
        {
            m.State("Off").On(Deactivate, null);
            m.State("TurnOn", on).Then("On").On(Activate, null);
            m.State("On").On(Activate, null);
            m.State("TurnOff", off).Then("Off").On(Deactivate, null);
            m.On(Activate, "TurnOn").On(Deactivate, "TurnOff");
        });
    }

    /// <summary>
    /// Makes a part a kinematic solid that pushes bodies aside. With <paramref name="blocksPaths"/> it also cuts the navigation mesh.
    /// </summary>
    public static void AddKinematicBox(SceneObject part, Vector3 center, Vector3 size, bool blocksPaths = true)
    {
        part.Add(new Body { IsKinematic = true });
        part.Add(new NavArea { Area = NavGeometry.Movable });
        AddSolidBox(part, center, size);
        if (blocksPaths) AddNavObstacles(part, center, size);
    }

    /// <summary>Cuts a box out of the navigation mesh with a row of round obstacles.</summary>
    public static void AddNavObstacles(SceneObject part, Vector3 center, Vector3 size)
    {
        var count = Math.Max((int)MathF.Round(size.X / 0.7f), 1);
        for (var i = 0; i < count; i++)
            part.Child("NavObstacle", b =>
            {
                b.Transform.LocalPosition = center with { X = center.X + ((i + 0.5f) / count - 0.5f) * size.X, Y = center.Y - size.Y / 2 };
                b.Add(new NavObstacle { Radius = size.X / count / 2, Height = size.Y });
            });
    }

    /// <summary>Lets spirits hit the object's colliders.</summary>
    public static void MakeSpiritTarget(SceneObject o)
    {
        var body = o.Add(new Body { IsKinematic = true });
        o.Add(new SpiritCollisionController { _Rigidbody = body });
    }

    /// <summary>Adds a shared mesh that glows in the palette's light colour.</summary>
    public static MeshRenderer AddEmissiveMesh(this Kit kit, SceneObject o, string name, Action<MeshBuilder> shape) =>
        o.AddShadowlessMesh(kit.SharedMesh(name, m => shape(m.Paper(kit.Palette.Light))),
            new Material("Light", Color.White * 0.4f) { Emission = kit.Palette.Light });

    /// <summary>Adds an inactive child with a glowing mesh. Activate it to show that the gimmick is working.</summary>
    public static SceneObject AddGlow(this Kit kit, SceneObject o, string name, Action<MeshBuilder> shape) => o.Child("Glow", glow =>
    {
        glow.SetActive(false);
        glow.AddShadowlessMesh(kit.SharedMesh(name, m => shape(m.Paper(kit.Palette.Light, glow: 0.7f))), Surfaces.Gimmicks[0]);
    });

    /// <summary>Drives the renderers' emission by the animator's curve.</summary>
    public static void AnimateEmission(Animator animator, params Renderer[] renderers) =>
        animator.Object.Add(new AnimatedEmission { Animator = animator, Renderers = renderers });

    /// <summary>
    /// Makes a pointable respond with a glow and a short vibration to a hand that can operate it: one that holds no spirit.
    /// </summary>
    public static void ReactToPointer(Pointable pointable, Animator animator)
    {
        pointable._EmissionAnimator = animator;
        pointable._StrongReactionCondition.SetConditions(noSpirit: true, lv1Spirits: 0, lv2Spirits: 0);
        pointable._StrongReactionSettings._Emission = PointReactionSettings.EmissionLevel.Strong;
        pointable._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
    }
}
