using System.Diagnostics;
using System.Threading.Tasks;

namespace Tests;

public class ReplayTests
{
    [Fact]
    public async Task Two_processes_that_play_the_same_end_the_same_to_the_bit()
    {
        var seconds = RunLength.Of(brief: 20, full: 600);
        var runs = await Task.WhenAll(Play(isSeen: false), Play(isSeen: true));
        Assert.Equal(seconds, runs[0].Length);
        Assert.Equal(runs[0], runs[1]);

        async Task<string[]> Play(bool isSeen)
        {
            using var game = Process.Start(new ProcessStartInfo("dotnet", [typeof(ReplayTests).Assembly.Location, nameof(RandomPlay), $"{seconds}", $"{isSeen}"])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
            var errors = game.StandardError.ReadToEndAsync();
            var told = await game.StandardOutput.ReadToEndAsync();
            Assert.Equal("", await errors);
            return told.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        }
    }
}
