namespace Content;

/// <summary>The first scene. It stands only until the framework is up.</summary>
static class Boot
{
    /// <summary>What outlives every scene.</summary>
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
