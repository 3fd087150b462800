/*
 * Runs the same play in two child processes, one rendering and one not, and compares their printed
 * lines, so that rendering which disturbs the simulation shows up as a differing line.
 */
using System.Diagnostics;
using System.Threading.Tasks;

namespace Tests;

public class ReplayTests
{
    [Fact]
    public async Task Two_processes_that_play_the_same_end_the_same_to_the_bit()
    {
        var seconds = RunLength.Of(brief: 20, full: 600);
        var runs = await Task.WhenAll(Play(render: false), Play(render: true));
        // A line is expected for each second, so two runs that both stop early in the same way
        // still fail.
        Assert.Equal(seconds, runs[0].Length);
        Assert.Equal(runs[0], runs[1]);

        async Task<string[]> Play(bool render)
        {
            string[] arguments = [typeof(ReplayTests).Assembly.Location, nameof(RandomPlay), $"{seconds}", $"{render}"];
            using var game = Process.Start(new ProcessStartInfo("dotnet", arguments)
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
            // Errors are read while the output drains; read one after the other, a full pipe could
            // block the child for good.
            var errors = game.StandardError.ReadToEndAsync();
            var output = await game.StandardOutput.ReadToEndAsync();
            Assert.Equal("", await errors);
            return output.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        }
    }
}
