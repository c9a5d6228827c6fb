/*
 * Runs the real program in a process of its own and judges it by exit code, log and the files it
 * leaves. Steps go into a text file that --play reads, and the folder is deleted after each test.
 */
namespace Tests;

public sealed class WindowTests : IDisposable
{
    private readonly RealProgram program = new();

    /// <summary>Each page is looked at by the program itself: empty pictures and missing letters are errors.</summary>
    [Fact]
    public void Draws_every_page_of_the_gallery()
    {
        var pages = new[] { "控件", "图标", "列表", "文字", "弹窗", "人物", "动效" };
        // Each page gives three steps and a picture named by its index, so seven pages leave 0.png
        // to 6.png.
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

    [Fact]
    public void What_keeps_the_game_from_starting_is_told_in_the_window()
    {
        // This lies inside the folder that RealProgram passes as --data, so the damage is there
        // before the program first starts.
        var save = program.PathOf("player/server/accounts.db");
        Directory.CreateDirectory(Path.GetDirectoryName(save)!);
        File.WriteAllText(save, "damaged");
        var (exitCode, log) = program.Run("--shot", program.PathOf("told.png"));
        Assert.Equal(1, exitCode);
        Assert.Contains(save, log);
        Assert.DoesNotContain("Error: ", log);
        Assert.True(File.Exists(program.PathOf("told.png")), log);
        Assert.Equal("damaged", File.ReadAllText(save));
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
