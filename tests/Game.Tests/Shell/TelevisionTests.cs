namespace Tests.Shell;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>The main screen by remote control.</summary>
[Collection("client")]
public sealed class TelevisionTests : IDisposable
{
    private readonly GameHost game = new(settings => settings["TVMode"] = true);

    public TelevisionTests()
    {
        Screen.SetSize(1920, 1080);
        game.Login();
        MainUI.Show();
        game.Play(3);
    }

    public void Dispose()
    {
        game.Dispose();
        Screen.SetSize(1080, 1920);
    }

    private static string? Focused => FocusManager.Ins.CurrentFocusItem is { } item && item.Exists() ? item.Host.AllBelow<Text>().FirstOrDefault()?.Value : null;

    private void Press(Key key)
    {
        Input.FeedKey(key, true);
        game.Step();
        Input.FeedKey(key, false);
        game.Play(0.8f);
    }

    [Fact]
    public void The_focus_comes_back_with_the_city_when_a_dialog_closes()
    {
        FocusManager.Ins.Focus(ShownElements.Find("更多").Select(o => o.GetAbove<FocusItem>()).First(item => item is not null));
        Press(Key.Confirm);
        Press(Key.Left);
        Assert.Equal("设置", Focused);
        foreach (var close in new[] { Key.Confirm, Key.Escape })
        {
            Press(Key.Confirm);
            Assert.Equal(UIType.Dialog_Option, UI.Dialog.CurrentDialog);
            Press(close);
            Assert.Equal((UIType.None, "设置"), (UI.Dialog.CurrentDialog, Focused));
        }
    }
}
