namespace Engine;

/// <summary>Writes a value over time; its last one stays.</summary>
public sealed class CurveClip(Curve curve, Action<float> set) : Clip<CurveClip.Behaviour>
{
    readonly Curve _curve = curve;
    readonly Action<float> _set = set;

    public sealed class Behaviour : ClipBehaviour<CurveClip>
    {
        public override void OnFrame(ClipFrame frame) => Clip._set(Clip._curve.At(frame.Time));
    }
}

public sealed class CurveTrack : Track<CurveClip>;

/// <summary>Plays the directors of an object in step with its own sequence.</summary>
public class ControlClip : Clip<ControlClip.Behaviour>
{
    public Exposed<SceneObject> Source;
    public bool SearchBelow;

    protected List<Director> FindDirectors(Director director)
    {
        if (Source.Resolve(director) is not { } source) return [];
        return SearchBelow ? source.GetAll<Director>() : source.Get<Director>() is { } own ? [own] : [];
    }

    public sealed class Behaviour : ClipBehaviour<ControlClip>
    {
        List<Director> _led = [];
        float _time;

        public override void OnBuild(Director director)
        {
            _led = Clip.FindDirectors(director);
            _led.Remove(director);
        }

        public override void OnStart(ClipFrame frame)
        {
            _time = frame.Time;
            foreach (var director in _led) director.PlayLed();
        }

        public override void OnFrame(ClipFrame frame)
        {
            foreach (var director in _led) director.Follow(frame.Time - _time);
            _time = frame.Time;
        }

        public override void OnStop(ClipFrame frame, StopReason why)
        {
            foreach (var director in _led)
                if (why == StopReason.Pause) director.Pause();
                else director.Stop();
        }
    }
}

public sealed class ControlTrack : Track<ControlClip>;
