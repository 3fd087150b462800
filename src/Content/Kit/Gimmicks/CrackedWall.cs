using static Content.Kit;

namespace Content;

public static class CrackedWallPiece
{
    const float Thickness = 0.7f;

    /// <summary>
    /// A loose wall that falls when a rock returned by a net hits it, or when it is activated, and then activates its targets. Aim the net
    /// at its child "Heart".
    /// </summary>
    public static SceneObject CrackedWall(this Kit kit, Vector3 at, float yaw, float width, float height, params SceneObject[] opens) =>
        kit.Put("CrackedWall", at, yaw, o =>
        {
            var centre = Vector3.UnitY * height / 2;
            var size = new Vector3(width, height, Thickness);
            var stones = o.Child("Stones");
            GimmickParts.AddKinematicBox(stones, centre, size);
            kit.AddDynamicMesh(stones, m => AddStones(m, kit.Palette, width, height));
            var reach = o.Child("Reach", r => r.Layer = Const.LayerBossGimmick);
            AddTriggerBox(reach, centre, size + Vector3.UnitZ);
            var heart = o.Child("Heart", h => h.Transform.LocalPosition = centre);
            var rubble = ScrapEffects.AddBurst(heart, kit.Palette.Stone * 1.3f, count: 70, speed: 7, size: 0.8f);
            rubble.Shape = EmitterShape.Box;
            rubble.Extent = size / 2;
            rubble.Force = Vector3.UnitY * -9;

            o.Add<GimmickActivator>();
            o.Add<StateMachine>(m =>
            {
                var rock = m.Var<SceneObject?>("Rock");
                m.State("Off", new WaitForRock { Volume = reach, State = BossDragonRock.State.Reflected, Store = rock })
                    .Then("Struck").On(Activate, "On");
                m.State("Struck", new Call(() => rock.Value!.Get<BossDragonRock>()!.Break()), new Call(() => rubble.Play()),
                    PlaySound(heart, "SE_BOSS_AROUND_STONE_CRUMBLE")).Then("On");
                m.State("On", new ActivateObject { Object = stones, Active = false }, SendEventTo(Activate, opens));
            });
        });

    /// <summary>Crooked blocks with a glowing crack down both faces.</summary>
    static void AddStones(MeshBuilder m, Palette palette, float width, float height)
    {
        var rows = Math.Max((int)MathF.Round(height / 0.75f), 2);
        for (var row = 0; row < rows; row++)
        {
            var count = Math.Max((int)MathF.Round(width / 1.2f), 2) + row % 2;
            for (var i = 0; i < count; i++)
                m.Paper(palette.Stone * m.RandomRange(1.05f, 1.35f))
                    .At(((i + 0.5f) / count - 0.5f) * width, (row + 0.5f) * height / rows, 0, new Vector3(0, 0, m.RandomRange(-4, 4)))
                    .Box(new Vector3(width / count, height / rows, Thickness * m.RandomRange(0.8f, 1)), 0.08f);
        }
        m.Paper(BulletModel.Hostile, glow: 0.7f).At(0, 0, 0);
        foreach (var side in Sides)
            m.Tube([.. Enumerable.Range(0, rows + 1)
                .Select(i => new Vector3(i % 2 * 0.6f - 0.3f, i * height / rows, side * Thickness / 2))],
                radius: 0.05f, sides: 4);
    }
}
