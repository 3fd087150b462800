namespace Content;

/// <summary>The first scene; it lasts only until the framework has started.</summary>
static class Boot
{
    /// <summary>The persistent objects that outlive every scene.</summary>
    public static readonly Template Framework = new("System/Framework", o =>
    {
        o.Tag = "SingletonObject";
        o.Add<Framework>();
        o.Add<SceneController>();
        o.Add<VRManager>();
    });

    public static void Build(Scene scene) => scene.Create("Boot", o =>
    {
        o.Add<Initializer>();
        o.Add<BootScene>();
    });
}
