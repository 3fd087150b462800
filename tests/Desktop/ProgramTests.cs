using System.Diagnostics;
using System.Threading;
using System.Threading.Tasks;

namespace Tests;

public sealed class ProgramTests : IDisposable
{
    readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("home");

    public void Dispose() => _home.Delete(recursive: true);

    [Fact]
    public async Task The_program_runs_once_without_display_sound_card_and_gamepad_and_saves_when_it_is_asked_to_end()
    {
        using var program = Start(display: "offscreen");
        var errors = program.StandardError.ReadToEndAsync();
        try
        {
            Assert.True(SpinWait.SpinUntil(() =>
                program.HasExited || _home.GetFiles("saves.json", SearchOption.AllDirectories).Length > 0, 60_000));
            using var second = Start(display: "offscreen");
            Assert.Equal("The game is already running.", (await second.StandardError.ReadToEndAsync()).Trim());

            Process.Start("sh", ["-c", $"kill -TERM {program.Id}"]).WaitForExit();
            Assert.True(program.WaitForExit(30_000));
            Assert.Equal(0, program.ExitCode);
            Assert.DoesNotContain($"{LogLevel.Error}: ", await errors);
        }
        finally
        {
            if (!program.HasExited) program.Kill();
        }
    }

    [Theory]
    [InlineData("HUP")]
    [InlineData("QUIT")]
    public void Where_nothing_can_be_saved_the_game_starts_and_its_last_save_at_the_end_tries_again(string signal)
    {
        // A file where the data folder should be.
        var obstacle = new FileInfo(Path.Combine(_home.FullName, "data"));
        obstacle.Create().Dispose();
        using var program = Start(display: "offscreen", dataFolder: obstacle.FullName);
        try
        {
            Assert.Contains("saves.json could not be saved", program.StandardError.ReadLine());
            obstacle.Delete();
            Process.Start("sh", ["-c", $"kill -{signal} {program.Id}"]).WaitForExit();
            Assert.True(program.WaitForExit(30_000));
            Assert.Single(_home.GetFiles("saves.json", SearchOption.AllDirectories));
        }
        finally
        {
            if (!program.HasExited) program.Kill();
        }
    }

    [Fact]
    public async Task Without_OpenGL_the_player_is_told_so_with_the_reason()
    {
        using var program = Start(display: "dummy");
        var output = await program.StandardError.ReadToEndAsync();
        await program.WaitForExitAsync();
        Assert.Equal(1, program.ExitCode);
        Assert.StartsWith("The game needs OpenGL 3.3", output);
        Assert.Equal(2, output.Split('\n', StringSplitOptions.RemoveEmptyEntries).Length);
    }

    Process Start(string display, string? dataFolder = null)
    {
        // A shell's background jobs, as in ./test, ignore SIGINT and SIGQUIT, and so does all that they start.
        string[] command = ["--default-signal", "dotnet", Path.Combine(AppContext.BaseDirectory, "Desktop.dll")];
        var start = new ProcessStartInfo("env", command) { RedirectStandardError = true };
        start.Environment["SDL_VIDEO_DRIVER"] = display;
        // No message box, and the system's language: English.
        foreach (var name in (string[])["DISPLAY", "WAYLAND_DISPLAY", "LANGUAGE"]) start.Environment.Remove(name);
        start.Environment["LC_ALL"] = "C.UTF-8";
        start.Environment["HOME"] = start.Environment["XDG_DATA_HOME"] = dataFolder ?? _home.FullName;
        return Process.Start(start)!;
    }
}
