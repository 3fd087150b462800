namespace Game;

/// <summary>A warning circle on the ground. Its mesh has a radius of one metre.</summary>
public sealed class GroundWarningAreaEffect : Component
{
    public void SetRadius(float radius) => Transform.LocalScale = new Vector3(radius, 1, radius);
}
