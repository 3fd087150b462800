using static Content.GimmickParts;
using static Content.Kit;
using static Engine.Maths;
using static Game.Spirit;

namespace Content;

public static class BladeSealPiece
{
    const string Fallen = "FALLEN";
    const float RingMetres = 1.5f, HiltHeight = 2.3f, SwordScale = 0.7f;

    /// <summary>
    /// Swords stuck round a seal, named "Blade1" and so on. Each falls to a spirit of its element, and the seal takes the fetters once
    /// all are gone. Returns a test for whether any is left.
    /// </summary>
    public static Func<bool> BladeSeal(this Kit kit, SceneObject seal, params SpiritType[] elements)
    {
        var socket = seal.GetInChildren<FettersPlace>(inactive: true)!.Object;
        var marker = seal.Transform.Find("Sign")!.Object;
        socket.SetActive(false);
        marker.SetActive(false);
        var counter = kit.Graph(m =>
        {
            for (var left = elements.Length; left > 0; left--) m.State($"Left{left}").On(Fallen, $"Left{left - 1}");
            m.State("Left0", new ActivateObject { Object = socket }, new ActivateObject { Object = marker },
                PlaySound(seal, "SE_MAP_BOWL"));
        }, "BladeCounter");
        for (var i = 0; i < elements.Length; i++)
        {
            var yaw = (i + 0.5f) * 360 / elements.Length;
            BuildBlade(kit, kit.Put($"Blade{i + 1}", seal.Transform.LocalPosition + Polar(yaw, RingMetres), yaw), elements[i], counter);
        }
        return () => !socket.ActiveSelf;
    }

    static void BuildBlade(Kit kit, SceneObject o, SpiritType element, SceneObject counter)
    {
        MakeSpiritTarget(o);
        var sword = o.Child("Sword", s =>
        {
            s.Transform.LocalRotation = Maths.Euler(12, 0, 0);
            s.Add(new BoxCollider { Center = Vector3.UnitY * 1.6f, Size = new Vector3(0.5f, 3, 0.5f) });
            kit.AddSharedMesh(s, $"SealingBlade {element}", m => AddBlade(m, element));
        });
        var barrier = o.Add<SpiritBarrierInvoker>();
        o.Get<SpiritCollisionController>()!.OnInvokeSpirit += hit => hit.IsSuppressPostInvoke = hit.SpiritType != element;
        o.Add<StateMachine>(m =>
        {
            m.State("Stuck", OnSpiritHit(type => type == element ? "STRUCK" : "WRONG")).On("STRUCK", "Fly").On("WRONG", "Ward");
            m.State("Ward", new Call(() => barrier.Invoke(BarrierPool.Type.MobFireLv1 + (int)element,
                sword.Transform.PointToWorld(Vector3.UnitY * HiltHeight), -Player.Instance.FaceTransform!.Forward, null))).Then("Stuck");
            m.State("Fly", PlaySound(o, "SE_SWORD_HIDE"), SendEventTo(Fallen, counter), MoveLocal(sword, new(0, 14, 3), seconds: 0.7f))
                .Then("Gone");
            m.State("Gone", new ActivateObject { Object = sword, Active = false });
        });
    }

    /// <summary>A sword point down, with the element's symbol above its pommel.</summary>
    static void AddBlade(MeshBuilder m, SpiritType element)
    {
        var sword = new MeshBuilder().With(s => SwordModel.AddShape(s)).Build("Sword");
        m.Add(sword, 0, Matrix4x4.CreateScale(SwordScale) * Matrix4x4.CreateFromQuaternion(Maths.Euler(90, 0, 0))
            * Matrix4x4.CreateTranslation(0, HiltHeight - 0.3f, 0));
        m.Paper(SpiritElement.Of(element).Color, glow: 0.8f).At(0, 1.1f, 0).Box(new Vector3(0.1f, 1.6f, 0.16f));
        m.At(0, HiltHeight + 0.6f, 0.07f, FaceFront);
        if (element == SpiritType.Wind) SpiritShapes.AddRing(m, 0.26f, 0.14f, 0.12f, 12);
        else m.Prism(element == SpiritType.Fire ? 3 : 4, 0.34f, 0.14f);
    }
}
