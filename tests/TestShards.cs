using System.Globalization;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestCaseOrderer("Tests.TestShards", "Tests")]

namespace Tests;

/// <summary>
/// Only one game can run in a process, so <c>./test</c> starts several processes.
/// With the environment variable SHARD set to "2/8", this process runs only the third of eight equal shares of each test class.
/// </summary>
public sealed class TestShards : ITestCaseOrderer
{
    public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> testCases) where T : ITestCase
    {
        var ordered = testCases.OrderBy(c => c.DisplayName, StringComparer.Ordinal)
            .ThenBy(c => c.UniqueID, StringComparer.Ordinal).ToList();
        if (Environment.GetEnvironmentVariable("SHARD")?.Split('/') is not [var shard, var shards] || ordered.Count == 0) return ordered;

        var index = int.Parse(shard, CultureInfo.InvariantCulture);
        var count = int.Parse(shards, CultureInfo.InvariantCulture);
        // Each class starts at another shard, or the first shard would get the most tests.
        var offset = ordered[0].TestMethod.TestClass.Class.Name.Sum(letter => letter);
        return ordered.Where((_, i) => (i + offset) % count == index);
    }
}
