/*
 * Opens and closes each screen except the LoadUI ones with no arguments, in portrait and in the TV
 * layout, and reports those that write an error to the host's log. OpenAndClose makes sure that
 * MainUI lies beneath before it shows the screen on its own layer.
 */
namespace Tests.EveryScreen;

using Engine;
using GameUI;

[Collection("client")]
public sealed class EveryScreenTests : IDisposable
{
    public void Dispose() => Screen.SetSize(1080, 1920);

    /// <summary>A step back and <c>--screen</c> open a screen without its caller, so none may count on him.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_screen_opens_and_closes_without_arguments(bool isTv)
    {
        if (isTv) Screen.SetSize(1920, 1080);
        using var game = new GameHost(settings => settings["TVMode"] = isTv);
        game.Login();
        List<string> problems = [];
        foreach (var screen in BaseUIInfo.ScreenClasses.Where(type => !type.IsAssignableTo(typeof(LoadUI))))
        {
            // The log grows over the whole run, so errors are told apart by count: with 2 known
            // and 3 new ones, only the third is reported, under this screen's name.
            int known = game.Errors.Count();
            OpenAndClose(game, screen);
            problems.AddRange(game.Errors.Skip(known).Take(1).Select(error => $"{screen.Name}: {error}"));
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    private static void OpenAndClose(GameHost game, Type screen)
    {
        var info = BaseUIInfo.Of(screen)!;
        var layer = UI.LayerOf(screen);
        if (!UI.Dialog.IsOnTop(MainUI.ThisInfo.Type)) MainUI.Show();
        layer.ShowUI<BaseUI>(info);
        game.Play(0.3f, step: 0.1f);
        if (layer == UI.Dialog) UI.Dialog.CloseIfOnTop(info.Type);
        else layer.GetBaseUI(info.Type)?.HideUI();
        game.Step();
    }
}
