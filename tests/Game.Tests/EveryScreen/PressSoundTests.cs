namespace Tests.EveryScreen;

using Engine;
using GameUI;

[Collection("client")]
public sealed class PressSoundTests
{
    private static AudioController Audio => AudioController.Instance;

    /// <summary>Only the sounds answer the presses here, so that each screen stays open for all of its buttons.</summary>
    [Fact]
    public void Every_button_of_every_screen_is_heard()
    {
        using var game = new GameHost();
        game.Begin(60, LocalServer.Population.None);
        game.Login();
        List<string> silent = [];
        int pressed = 0;
        foreach (var screen in BaseUIInfo.ScreenClasses.Where(type => !type.IsAssignableTo(typeof(LoadUI))))
        {
            var info = BaseUIInfo.Of(screen)!;
            var layer = UI.LayerOf(screen);
            if (!UI.Dialog.IsOnTop(MainUI.ThisInfo.Type)) MainUI.Show();
            layer.ShowUI<BaseUI>(info);
            game.Play(0.3f, step: 0.1f);
            if (layer.GetBaseUI(info.Type) is { } shown)
                foreach (var button in Buttons(shown.Host))
                {
                    pressed++;
                    if (!IsHeard(button)) silent.Add($"{screen.Name}: {button.Name}");
                }
            if (layer == UI.Dialog) UI.Dialog.CloseIfOnTop(info.Type);
            else layer.GetBaseUI(info.Type)?.HideUI();
            game.Step();
        }
        Assert.True(silent.Count == 0, string.Join('\n', silent));
        Assert.InRange(pressed, 500, int.MaxValue);
    }

    private static SceneObject[] Buttons(SceneObject screen) =>
        [.. screen.AllBelow<Component>().Where(static c => c is IPointerClick and not EmptyButton and not AudioButton).Select(static c => c.Host).Distinct()
            .Where(static o => o.Get<AudioButton>() is not { audioEvent: AudioButton.AudioEvent.None })];

    private static bool IsHeard(SceneObject button)
    {
        foreach (var handler in button.Components.Where(static c => c is IPointerClick and not AudioButton).ToArray()) handler.IsEnabled = false;
        Audio.StopUISfx();
        UiInput.Click(button);
        return Audio.asUISfx.Voices.Count == 1;
    }

    [Fact]
    public void Dialogs_come_and_go_with_a_breath_also_a_second_time_and_buildings_answer()
    {
        using var game = new GameHost();
        game.Begin(60, LocalServer.Population.None);
        game.Login();
        MainUI.Show();
        game.Play(3);
        for (int i = 0; i < 2; i++)
        {
            Audio.StopUISfx();
            CDKeyInputDialog.Show();
            Assert.Equal(["Audio_Show_Dialog"], Heard());
            game.Play(1);
            UI.Dialog.CloseUI();
            Assert.Equal(["Audio_Close_Dialog"], Heard());
            game.Play(1);
        }

        foreach (var building in BackGroundMovement.instance!.AllBelow<MainCityEntranceUnlock>().Select(static entrance => entrance.Get<BackGroundRayCast>()!).ToArray())
        {
            Audio.StopUISfx();
            building.Enter();
            Assert.Contains("Audio_Normal_Button", Heard());
            game.Step();
        }
    }

    private static IEnumerable<string> Heard() => Audio.asUISfx.Voices.Where(static voice => voice.Time == 0).Select(static voice => voice.Clip.Name);
}
