namespace Engine;

/// <summary>A shape that can be touched, hit by casts or, as a trigger, entered.</summary>
public abstract class Collider : Component
{
    public bool IsTrigger;

    /// <summary>The body it moves with: the nearest one on its object or above.</summary>
    public Body? Body => Object.GetAbove<Body>();
}
