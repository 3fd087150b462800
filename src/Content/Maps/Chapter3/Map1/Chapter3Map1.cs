namespace Content;

/// <summary>
/// A string of small isles under sails. Three times the dark ball comes for the partner, each time further from the player.
/// </summary>
public static class Chapter3Map1
{
    public static readonly MapRecipe Recipe = new("Ch3_Map1", SabisWarning.Build, OneIsleOff.Build, ShutteredLookout.Build)
    {
        SunYawDegrees = 70,
        SunElevationDegrees = 30,
    };
}
