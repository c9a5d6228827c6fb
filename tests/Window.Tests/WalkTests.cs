namespace Tests;

/// <summary>Follows every list in docs/walks, each in a program of its own, several side by side.</summary>
public sealed class WalkTests
{
    private static readonly string Folder = Path.GetFullPath("../../../../../docs/walks", AppContext.BaseDirectory);

    /// <summary>Cases run one after the other, so the first of them sets all going and each waits for its own.</summary>
    private static readonly Lazy<Dictionary<string, Task>> Running = new(() =>
    {
        var few = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;
        return Names.ToDictionary(walk => walk, walk => new TaskFactory(few).StartNew(() => Follow(walk)));
    });

    private static IEnumerable<string> Names => Directory.GetFiles(Folder, "*.txt").Select(file => Path.GetFileNameWithoutExtension(file)).Order();

    public static TheoryData<string> Walks => [.. Names];

    [Theory]
    [MemberData(nameof(Walks))]
    public Task A_player_can_follow(string walk) => Running.Value[walk];

    private static void Follow(string walk)
    {
        using var program = new RealProgram();
        var list = Path.Combine(Folder, walk + ".txt");
        var (exitCode, log) = program.Run("--play", list);
        Assert.True(exitCode == 0, log);
        var pictures = File.ReadLines(list).Where(line => line.StartsWith("shot ", StringComparison.Ordinal)).Select(line => line["shot ".Length..].Trim());
        Assert.All(pictures, picture => Assert.True(File.Exists(program.PathOf(picture)), picture));
    }
}
