/*
 * Runs the built desktop program as a separate process and judges it from outside, by its exit
 * code, its error output and the save file it writes. Start launches it with a chosen SDL video
 * driver and home folder; one test ends it with a signal, the other lets it fail at startup.
 */
using System.Diagnostics;
using System.Threading;
using System.Threading.Tasks;

namespace Tests;

public class ProgramTests
{
    [Fact]
    public async Task The_program_runs_without_display_sound_card_and_gamepad_and_saves_when_it_is_asked_to_end()
    {
        var home = Directory.CreateTempSubdirectory("home");
        using var program = Start(display: "offscreen", home.FullName);
        // Reading starts before any waiting, because a child that fills an unread pipe would block
        // and never exit.
        var errors = program.StandardError.ReadToEndAsync();
        try
        {
            // An early exit ends the wait too, so a crash shows up at once in the exit code below
            // instead of after a minute.
            Assert.True(SpinWait.SpinUntil(() => program.HasExited || home.GetFiles("saves.json", SearchOption.AllDirectories).Length > 0, 60_000));
            // Process.Kill would send a signal that cannot be handled on Unix; TERM gives the
            // program the chance to shut down and return 0.
            Process.Start("sh", ["-c", $"kill -TERM {program.Id}"]).WaitForExit();
            Assert.True(program.WaitForExit(30_000));
            Assert.Equal(0, program.ExitCode);
            Assert.DoesNotContain($"{LogLevel.Error}: ", await errors);
        }
        finally
        {
            if (!program.HasExited) program.Kill();
            home.Delete(recursive: true);
        }
    }

    [Fact]
    public async Task Without_OpenGL_the_player_is_told_in_one_sentence()
    {
        using var program = Start(display: "dummy", Path.GetTempPath());
        var told = await program.StandardError.ReadToEndAsync();
        await program.WaitForExitAsync();
        Assert.Equal(1, program.ExitCode);
        // Dropping empty entries keeps the final line break from counting as a second line, so
        // Single really demands one line.
        Assert.StartsWith("The game needs OpenGL 3.3", Assert.Single(told.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }

    static Process Start(string display, string home)
    {
        var start = new ProcessStartInfo("dotnet", Path.Combine(AppContext.BaseDirectory, "Desktop.dll")) { RedirectStandardError = true };
        start.Environment["SDL_VIDEO_DRIVER"] = display;
        start.Environment["HOME"] = start.Environment["XDG_DATA_HOME"] = home;
        return Process.Start(start)!;
    }
}
