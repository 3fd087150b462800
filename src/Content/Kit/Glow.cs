namespace Content;

/// <summary>Lets renderers shine as strongly as its animator says: 0 not at all, 1 fully.</summary>
[Runs(Late = 100)]
sealed class Glow : Component
{
    public const string Strength = "Glow";

    public Animator Animator = null!;
    public Renderer[] Renderers = [];

    float _shown = -1;

    protected override void LateStep()
    {
        var strength = Animator.GetFloat(Strength);
        if (strength == _shown) return;
        _shown = strength;
        foreach (var renderer in Renderers) renderer.Values.Set("_EmissionScale", strength);
    }
}
