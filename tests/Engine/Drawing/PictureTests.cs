namespace Tests;

public sealed class PictureTests : IDisposable
{
    static readonly Mesh Wall = new MeshBuilder().Plate(1, 1).Build("Wall");

    readonly List<string> _errors = [];
    readonly Screen _screen;

    public PictureTests()
    {
        Loop.Begin();
        Log.Heard += (level, text) => { if (level == LogLevel.Error) _errors.Add(text); };
        SceneObject.Create("Eye", o => o.Add<Camera>());
        _screen = Screen.OffScreen(64, 64);
    }

    public void Dispose()
    {
        _screen.Dispose();
        Loop.End();
        Assert.Empty(_errors);
    }

    static MeshRenderer Show(Color color, float distance, Action<MeshRenderer>? set = null, float size = 40, Blend blend = Blend.Opaque)
    {
        MeshRenderer? made = null;
        SceneObject.Create("Wall", o =>
        {
            o.Transform.Position = new Vector3(0, 0, distance);
            o.Transform.LocalScale = new Vector3(size);
            made = o.Add<MeshRenderer>(r =>
            {
                r.Mesh = Wall;
                r.Materials = [new Material("Wall", color) { Shader = "Unlit", Blend = blend }];
                set?.Invoke(r);
            });
        });
        return made!;
    }

    Color Middle()
    {
        _screen.Draw();
        return _screen.Read()[32, 32];
    }

    static void Near(Color expected, Color actual) =>
        Assert.True(Vector4.Distance(expected, actual) < 0.02f, $"expected {expected}, drawn {actual}");

    [Fact]
    public void Later_layers_lie_over_nearer_things_of_the_earlier_ones()
    {
        Show(new Color(1, 0, 0), 2);
        Near(new Color(1, 0, 0), Middle());
        Show(new Color(0, 1, 0), 30, r => r.Pass = Pass.Menus);
        Near(new Color(0, 1, 0), Middle());
        Show(new Color(0, 0, 0, 0.5f), 5, r => r.Pass = Pass.Overlay, blend: Blend.Transparent);
        Near(new Color(0, 0.5f, 0), Middle());
        Show(new Color(1, 1, 1), 50, r => r.Pass = Pass.OnBlack);
        Near(new Color(1, 1, 1), Middle());
    }
}
