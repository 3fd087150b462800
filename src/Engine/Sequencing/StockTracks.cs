namespace Engine;

/// <summary>Animates a float along a curve. The last value remains after the clip.</summary>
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

/// <summary>Plays another object's directors in sync with this sequence.</summary>
public class ControlClip : Clip<ControlClip.Behaviour>
{
    public Exposed<SceneObject> Source;
    public bool SearchChildren;

    protected List<Director> FindDirectors(Director director)
    {
        if (Source.Resolve(director) is not { } source) return [];
        return SearchChildren ? source.GetAll<Director>() : source.Get<Director>() is { } own ? [own] : [];
    }

    public sealed class Behaviour : ClipBehaviour<ControlClip>
    {
        List<Director> _controlled = [];
        float _time;

        public override void OnBuild(Director director)
        {
            _controlled = Clip.FindDirectors(director);
            _controlled.Remove(director);
        }

        public override void OnStart(ClipFrame frame)
        {
            _time = frame.Time;
            foreach (var director in _controlled) director.PlayControlled();
        }

        public override void OnFrame(ClipFrame frame)
        {
            foreach (var director in _controlled) director.AdvanceControlled(frame.Time - _time);
            _time = frame.Time;
        }

        public override void OnStop(ClipFrame frame, StopReason why)
        {
            foreach (var director in _controlled)
                if (why == StopReason.Pause) director.Pause();
                else director.Stop();
        }
    }
}

public sealed class ControlTrack : Track<ControlClip>;
