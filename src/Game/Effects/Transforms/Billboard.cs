namespace Game;

/// <summary>Turns its object to the camera, about the vertical axis only.</summary>
public sealed class Billboard : Component
{
    protected override void Step()
    {
        if (Camera.Main is { } camera) Transform.LookAt(camera.Transform.Position with { Y = Transform.Position.Y });
    }
}
