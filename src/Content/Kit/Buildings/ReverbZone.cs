namespace Content;

public static class ReverbZonePiece
{
    /// <summary>
    /// The gap between a zone and the walls around it. Leaving a zone ends the reverb, so the player must have left one room's zone before
    /// he enters the next one's.
    /// </summary>
    const float GapMetres = 0.25f;

    /// <summary>How far a zone reaches above and below its object.</summary>
    const float ReachMetres = 25;

    /// <summary>Makes sounds reverberate while the player is in the room around or below the object.</summary>
    public static SceneObject AddReverb(this SceneObject o, Const.SoundEnvironment reverb, float width, float length)
    {
        Kit.AddTriggerBox(o, default, new Vector3(width - 2 * GapMetres, 2 * ReachMetres, length - 2 * GapMetres));
        o.Add(new SoundEnvironment { _Environment = reverb });
        return o;
    }
}
