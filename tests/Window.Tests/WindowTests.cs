namespace Tests;

public sealed class WindowTests : IDisposable
{
    readonly RealProgram program = new();

    [Fact]
    public void Draws_the_parts_of_the_interface() => program.Shoot("--screen", "kit/Dialog");

    [Fact]
    public void Shows_the_main_screen_over_the_city() => program.Shoot("--screen", "MainUI");

    [Fact]
    public void A_list_of_steps_that_cannot_be_followed_fails_with_its_line()
    {
        var list = program.PathOf("steps.txt");
        File.WriteAllText(list, "# a walk\nwait 0.1\ntip 进入游戏\n");
        var (exitCode, log) = program.Run("--screen", "kit/Dialog", "--play", list);
        Assert.Equal(1, exitCode);
        Assert.Contains($"{list}:3: expected", log);
    }

    public void Dispose() => program.Dispose();
}
