namespace Tests;

static class SoundPlaces
{
    /// <summary>
    /// From now on, a sound whose ID begins like this fails the test if it starts further from the object, measured on the ground.
    /// </summary>
    public static void AssertHeardWithin(this Transform it, float metres, string idStart) => Audio.Started += source =>
    {
        if (source.Clip!.Name.StartsWith(idStart, StringComparison.Ordinal))
            Assert.InRange((source.Pose.Position - it.Position).Flat().Length(), 0, metres);
    };
}
