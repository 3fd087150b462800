using static Content.Kit;
using static Game.Spirit;

namespace Content;

public static class ChangingHoopPiece
{
    /// <summary>A hoop that converts spirits of one element into another. The position is the centre of the ring.</summary>
    public static SceneObject ChangingHoop(this Kit kit, Vector3 at, float yaw, SpiritType from, SpiritType to, float radius = 0.75f) =>
        kit.Put("ChangingHoop", at, yaw, o =>
        {
            AddTriggerBox(o, default, new Vector3(radius * 1.7f, radius * 1.7f, 0.4f));
            kit.AddStaticMesh(o, m =>
            {
                m.Lacquer(Palette.Ink).At(0, 0, 0, new Vector3(90, 0, 0));
                SpiritShapes.AddRing(m, radius, 0.1f, 0.14f, 24);
                m.Lacquer(kit.Palette.Accent).At(0, -at.Y, 0).Prism(8, 0.24f, 0.14f, 0.03f)
                    .At(0, 0.1f - at.Y, 0).Prism(8, 0.07f, at.Y - radius - 0.06f);
                AddElementMarks(m, from, to, radius);
            });
            var light = o.Child("Light", l =>
            {
                l.SetActive(false);
                l.Transform.LocalRotation = Maths.Euler(90, 0, 0);
                kit.AddEmissiveMesh(l, $"Hoop {radius}", m => SpiritShapes.AddRing(m, radius * 0.94f, 0.04f, 0.2f, 24));
            });
            o.Add<StateMachine>(m =>
            {
                // It changes spirits in every state, because a second one may follow closely.
                SpiritMetamorphor Change() => new() { SourceType = from, TargetType = to, FinishEvent = "CHANGED" };
                m.State("Wait", Change(), new ActivateObject { Object = light, Active = false }).On("CHANGED", "Glow");
                m.State("Glow", Change(), new ActivateObject { Object = light }, new WaitTime { Seconds = 0.4f, FinishEvent = "FADED" })
                    .On("CHANGED", "Glow").On("FADED", "Wait");
            });
        });

    /// <summary>Studs in the colour that the hoop takes; a lining and a crest in the colour and form that it makes.</summary>
    static void AddElementMarks(MeshBuilder m, SpiritType from, SpiritType to, float radius)
    {
        m.Paper(SpiritElement.Of(from).Color, 0.5f);
        for (var roll = 30; roll < 360; roll += 60)
        {
            var stud = Maths.Euler(0, 0, roll).Rotate(Vector3.UnitY * (radius + 0.05f));
            m.At(stud.X, stud.Y, 0.1f, FaceFront).Prism(4, 0.075f, 0.2f);
        }
        SpiritShapes.AddRing(m.Paper(SpiritElement.Of(to).Color, 0.6f).At(0, 0, 0, FaceFront), radius - 0.1f, 0.13f, 0.08f, 24);
        m.At(0, radius + 0.32f, 0.04f, FaceFrontPointUp);
        if (to == SpiritType.Wind) SpiritShapes.AddRing(m, 0.21f, 0.08f, 0.08f, 14);
        else m.Prism(to == SpiritType.Fire ? 3 : 4, 0.27f, 0.08f);
    }
}
