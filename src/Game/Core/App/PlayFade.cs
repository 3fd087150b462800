/*
 * Enter starts the fade and, unless WaitFade is set, finishes at once; otherwise Step polls
 * ScreenFade and finishes when no fade is playing.
 */
namespace Game;

/// <summary>State machine action that plays a screen fade.</summary>
public sealed class PlayFade : FsmAction
{
    public enum Type { BlackOut, WhiteOut, FadeIn, Color }

    public Type FadeType = Type.BlackOut;
    public Var<Color> FadeColor = Color.Black;
    public Var<float> FadeDuration = 1;
    public Var<bool> WaitFade = false;

    public override void Enter()
    {
        if (TargetColor(FadeType, FadeColor.Value) is { } color) ScreenFade.Play(color, FadeDuration.Value, 0);
        else Log.Warning("PlayFade : 不明なフェードタイプです");
        if (!WaitFade.Value) Finish();
    }

    public override void Step()
    {
        if (WaitFade.Value && !ScreenFade.IsPlaying()) Finish();
    }

    /// <summary>
    /// Null marks an unknown type: Enter then logs a warning and plays nothing, but the action can
    /// still finish.
    /// </summary>
    internal static Color? TargetColor(Type type, Color custom) => type switch
    {
        Type.BlackOut => Color.Black,
        Type.WhiteOut => Color.White,
        Type.FadeIn => Color.Clear,
        Type.Color => custom,
        _ => null,
    };
}
