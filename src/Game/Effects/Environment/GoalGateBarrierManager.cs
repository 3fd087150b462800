namespace Game.Effect;

/// <summary>Each time it is enabled, fades a barrier out and then deactivates the barrier and itself.</summary>
public sealed class GoalGateBarrierManager : Component
{
    public float _FadeOutTime = 3;
    public List<Renderer> _GoalGateBarrierRendererList = [];

    float _timer;

    protected override void OnEnable()
    {
        foreach (var renderer in _GoalGateBarrierRendererList) renderer.Object.SetActive(true);
        _timer = _FadeOutTime;
    }

    protected override void LateStep()
    {
        var fade = _timer > 0 ? _timer / _FadeOutTime : 0;
        _timer -= Clock.Delta;
        foreach (var renderer in _GoalGateBarrierRendererList)
        {
            if (fade > 0) renderer.Values.Set("_Fade", fade);
            else renderer.Object.SetActive(false);
        }
        if (fade <= 0) Object.SetActive(false);
    }
}
