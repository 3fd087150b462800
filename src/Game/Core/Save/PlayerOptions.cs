namespace Game;

/// <summary>What the player can choose in the options, and what the levels shown there mean for the engine.</summary>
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

    /// <summary>Degrees per second.</summary>
    public const float SmoothTurnSpeedMin = 50, SmoothTurnSpeedMax = 500, SmoothTurnSpeedDefault = 300;
    public const int SmoothTurnSpeedMaxLevel = 100;
    public static int SmoothTurnSpeedMinLevel => (int)(SmoothTurnSpeedMin * SmoothTurnSpeedMaxLevel / SmoothTurnSpeedMax);
    public static int SmoothTurnSpeedLevelDefault => GetSmoothTurnSpeedLevel(SmoothTurnSpeedDefault);

    public const MoveMode PlayerMoveModeDefault = MoveMode.FreeMove;
    public const ForwardDirection PlayerMoveDirectionBaseDefault = ForwardDirection.Head;
    public const MoveSpeed PlayerMoveSpeedDefault = MoveSpeed.Normal;
    public const TurnMode PlayerTurnModeDefault = TurnMode.Snap;
    public const InputMode PlayerInputModeDefault = InputMode.Normal;

    public const int SoundVolumeMin = 0, SoundVolumeMax = 10;
    public const int BGMVolumeDefault = 8, SEVolumeDefault = 8, VoiceVolumeDefault = 8;
    public const int VibrationStrengthDefault = 10;
    public const bool EnableSnapEffectDefault = true;

    /// <summary>Centimetres; the options step through them by the unit.</summary>
    public const int PlayerHeightMin = -20, PlayerHeightMax = 20, PlayerHeightDefault = 0, PlayerHeightUnit = 4, PlayerHeightIndexMax = 10;

    public const QualityMode2 TextureLevelDefault = QualityMode2.High;
    public const QualityMode3 LODDistanceLevelDefault = QualityMode3.Standard;
    public const QualityMode3 ShadowLevelDefault = QualityMode3.Standard;
    public const QualityMode3 ShaderLevelDefault = QualityMode3.Standard;

    /// <summary>Per cent.</summary>
    public const int ResolutionScaleMin = 50, ResolutionScaleMax = 150, ResolutionScaleDefault = 100;

    public static float GetSmoothTurnSpeed(int level) =>
        Math.Clamp(level * SmoothTurnSpeedMax / SmoothTurnSpeedMaxLevel, SmoothTurnSpeedMin, SmoothTurnSpeedMax);

    public static int GetSmoothTurnSpeedLevel(float speed) =>
        Math.Clamp((int)MathF.Round(speed * SmoothTurnSpeedMaxLevel / SmoothTurnSpeedMax), SmoothTurnSpeedMinLevel, SmoothTurnSpeedMaxLevel);

    /// <summary>How many of the finest picture sizes are left out.</summary>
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
