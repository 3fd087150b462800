namespace Content;

/// <summary>A pass that winds up between rows of statues. Some walk while nobody sees them, and her new eyes can hold them.</summary>
public static class Chapter5Map1
{
    public static readonly MapRecipe Recipe = new("Ch5_Map1", WatchersPass.BuildMouth, WatchersPass.BuildHead, WatchersPass.BuildSaddle)
    {
        SunYawDegrees = 158,
        SunElevationDegrees = 48,
    };
}
