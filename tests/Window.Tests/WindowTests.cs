namespace Tests;

public sealed class WindowTests : IDisposable
{
    private readonly RealProgram program = new();

    /// <summary>Each page is looked at by the program itself: empty pictures and missing letters are errors.</summary>
    [Fact]
    public void Draws_every_page_of_the_gallery()
    {
        var pages = new[] { "控件", "图标", "列表", "文字", "弹窗", "人物", "动效" };
        Follow([.. pages.SelectMany((page, i) => new[] { $"tap {page}", "wait 0.5", $"shot {program.PathOf($"{i}.png")}" })], "--screen", "Gallery");
        Assert.Equal(pages.Length, Directory.GetFiles(program.Folder, "*.png").Length);
    }

    [Fact]
    public void A_list_of_steps_that_cannot_be_followed_fails_with_its_line()
    {
        var list = program.PathOf("steps.txt");
        File.WriteAllText(list, "# a walk\nwait 0.1\ntip 进入游戏\n");
        var (exitCode, log) = program.Run("--screen", "kit/Dialog", "--play", list);
        Assert.Equal(1, exitCode);
        Assert.Contains($"{list}:3: expected", log);
    }

    private void Follow(string[] steps, params string[] arguments)
    {
        var list = program.PathOf("steps.txt");
        File.WriteAllLines(list, steps);
        var (exitCode, log) = program.Run([.. arguments, "--play", list]);
        Assert.True(exitCode == 0, log);
    }

    public void Dispose() => program.Dispose();
}
