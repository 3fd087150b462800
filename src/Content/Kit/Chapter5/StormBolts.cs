namespace Content;

public static class StormBoltsPiece
{
    /// <summary>Harmless lightning that strikes the same high point every few seconds.</summary>
    public static SceneObject StormBolts(this Kit kit, Vector3 at) => kit.Put("StormBolts", at, 0, o =>
    {
        var bolt = Thunder.Build(o.Child("Thunder"));
        o.Add<StateMachine>(m =>
        {
            (float Seconds, Vector3 Cloud)[] strikes = [(3, new(-22, 30, 6)), (7, new(18, 34, 10)), (5, new(-6, 38, -8))];
            foreach (var (i, (seconds, cloud)) in strikes.Index())
            {
                m.State($"Wait{i}", new WaitTime { Seconds = seconds }).Then($"Strike{i}");
                m.State($"Strike{i}", Kit.PlaySound(o, "SE_MAP_FAR_THUNDER"),
                    new Call(() => bolt.StartEffect(o.Transform.PointToWorld(cloud), o.Transform.Position, null)))
                    .Then($"Wait{(i + 1) % strikes.Length}");
            }
        });
    });
}
