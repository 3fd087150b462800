namespace Game;

public static partial class Const
{
    public enum SoundGroup { BGM, SE, SystemSE, Voice }

    [Flags]
    public enum SoundFunctions { DuckingTarget = 1, RandomLipSync = 1 << 24, LipMotionPlayer = 1 << 25 }

    /// <summary>Reverb presets, named after the mixer's snapshots.</summary>
    public enum SoundEnvironment { Default, IndoorStrongReverb, IndoorWeakReverb }
}
