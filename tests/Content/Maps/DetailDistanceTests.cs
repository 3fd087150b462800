/*
 * Switches all renderers of a map off and takes the draw calls of that view as the baseline. Then
 * it shows the parts of one solid collider at a time, looks at them from 60 units away and expects
 * more draw calls than the baseline. Each pass hides its parts again, or they would count for the
 * next collider.
 */
namespace Tests;

/// <summary>Software rendering starts at the shortest detail distance.</summary>
public sealed class DetailDistanceTests
{
    [Theory]
    [MemberData(nameof(MapLayoutTests.Maps), MemberType = typeof(MapLayoutTests))]
    public void Whatever_stops_a_shot_is_drawn_from_afar_at_the_shortest_detail_distance(string map)
    {
        using var game = GameDriver.Enter(map);
        RenderSettings.Current.Shadows = false;
        RenderSettings.Current.LodBias = PlayerOptions.LODBiasValue(PlayerOptions.QualityMode3.Low);
        foreach (var renderer in game.All<Renderer>()) renderer.ForcedOff = true;
        var skyOnly = DrawCalls();
        foreach (var collider in game.All<Collider>().Where(c => !c.IsTrigger && c.Bounds.Size.Length() > 0.5f))
        {
            // Scenery is never left out, and nobody sees himself from afar.
            var all = collider.Object.GetAll<MeshRenderer>(inactive: false);
            // Statically batched parts drop out here, and a collider left with no parts is
            // skipped.
            MeshRenderer[] parts = [.. all.Where(r => r.Enabled && !r.IsPartOfStaticBatch)];
            if (parts.Length == 0 || collider.Object.GetInParents<Player>() != null) continue;

            foreach (var part in parts) part.ForcedOff = false;
            Camera.Main!.Transform.SetPose(collider.Bounds.Center - Vector3.UnitZ * 60, Quaternion.Identity);
            Assert.True(DrawCalls() > skyOnly, collider.Object.Path);
            foreach (var part in parts) part.ForcedOff = true;
        }

        int DrawCalls()
        {
            // The count is read only after a fresh look.
            game.Look(16, 16);
            return game.Cost.DrawCalls;
        }
    }
}
