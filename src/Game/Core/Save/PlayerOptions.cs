namespace Game;

/// <summary>The player's options: their values, defaults and conversion to engine settings.</summary>
public static class PlayerOptions
{
    public enum MoveMode { FreeMove, WarpMove }
    public enum ForwardDirection { Head, HeadOnStart, Hand, HandOnStart }
    public enum MoveSpeed { Normal, Slow }
    public enum TurnMode { Snap, Smooth }
    public enum PlayStyle { Sitting, Standing }
    public enum InputMode { Normal, Reverse }
    public enum DifficultyMode { Normal, Shield }
    public enum QualityMode2 { Low, High }
    public enum QualityMode3 { Low, Standard, High }

    // Degrees per second.
    public const float SmoothTurnSpeedMin = 50;
    public const float SmoothTurnSpeedMax = 500;
    public const float SmoothTurnSpeedDefault = 300;

    public const int SmoothTurnSpeedMaxLevel = 100;
    public static int SmoothTurnSpeedMinLevel => (int)(SmoothTurnSpeedMin * SmoothTurnSpeedMaxLevel / SmoothTurnSpeedMax);
    public static int SmoothTurnSpeedLevelDefault => GetSmoothTurnSpeedLevel(SmoothTurnSpeedDefault);

    public const MoveMode PlayerMoveModeDefault = MoveMode.FreeMove;
    public const ForwardDirection PlayerMoveDirectionBaseDefault = ForwardDirection.Head;
    public const MoveSpeed PlayerMoveSpeedDefault = MoveSpeed.Normal;
    public const TurnMode PlayerTurnModeDefault = TurnMode.Snap;
    public const InputMode PlayerInputModeDefault = InputMode.Normal;

    public const int SoundVolumeMin = 0;
    public const int SoundVolumeMax = 10;
    public const int BGMVolumeDefault = 8;
    public const int SEVolumeDefault = 8;
    public const int VoiceVolumeDefault = 8;
    public const int VibrationStrengthDefault = 10;
    public const bool EnableSnapEffectDefault = true;

    // Height offset in centimetres, adjusted in steps of PlayerHeightUnit.
    public const int PlayerHeightMin = -20;
    public const int PlayerHeightMax = 20;
    public const int PlayerHeightDefault = 0;
    public const int PlayerHeightUnit = 4;
    public const int PlayerHeightIndexMax = 10;

    public const QualityMode2 TextureLevelDefault = QualityMode2.High;
    public const QualityMode3 LODDistanceLevelDefault = QualityMode3.Standard;
    public const QualityMode3 ShadowLevelDefault = QualityMode3.Standard;
    public const QualityMode3 ShaderLevelDefault = QualityMode3.Standard;

    // Per cent.
    public const int ResolutionScaleMin = 50;
    public const int ResolutionScaleMax = 150;
    public const int ResolutionScaleDefault = 100;

    /// <summary>The quality levels that a new player starts with: the lowest where the processor renders.</summary>
    public static T StartingLevel<T>(T level) where T : struct, Enum => Device.HasSoftwareRendering ? default : level;

    public static float GetSmoothTurnSpeed(int level) =>
        Math.Clamp(level * SmoothTurnSpeedMax / SmoothTurnSpeedMaxLevel, SmoothTurnSpeedMin, SmoothTurnSpeedMax);

    public static int GetSmoothTurnSpeedLevel(float speed) => Math.Clamp(
        (int)MathF.Round(speed * SmoothTurnSpeedMaxLevel / SmoothTurnSpeedMax), SmoothTurnSpeedMinLevel, SmoothTurnSpeedMaxLevel);

    /// <summary>The number of top mipmap levels to skip.</summary>
    public static int TextureLevelValue(QualityMode2 level) => level == QualityMode2.Low ? 1 : 0;

    public static float LODBiasValue(QualityMode3 level) => level switch
    {
        QualityMode3.Low => 1.65f,
        QualityMode3.High => 10,
        _ => 2.9f,
    };

    public static int ShadowQualityValue(QualityMode3 level) => level == QualityMode3.Low ? 0 : 2;
    public static int ShadowGraphicsTierValue(QualityMode3 level) => level == QualityMode3.High ? 2 : 1;
}
