using static Content.Kit;

namespace Content;

/// <summary>The two leaves of the kiln's door, which slide into the wall and let out the light of the fire.</summary>
sealed class KilnDoorLeaves(Transform[] leaves, PointLight fire)
{
    /// <summary>From 0, shut, to 1.</summary>
    public void SetOpen(float amount)
    {
        for (var i = 0; i < leaves.Length; i++) leaves[i].LocalPosition = Vector3.UnitX * (Sides[i] * amount * KilnHall.DoorHalfWidth);
        fire.Intensity = 2 * amount;
        fire.Enabled = amount > 0;
    }
}
