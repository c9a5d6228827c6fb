/*
 * Checks what the client plays by looking at the voices of AudioController's sources, after
 * clicks, activations, scrolling and dialogs that come and go. Each test runs its own GameHost,
 * whose steps are the only thing that moves play time on. A voice whose Time is still 0 has
 * therefore started since the last step, and several tests rely on reading it before the next one.
 * The loudness test records a Tape instead and compares the peaks of its clips.
 */
namespace Tests.EveryScreen;

using Engine;
using GameUI;
using Xunit.Abstractions;

[Collection("client")]
public sealed class PressSoundTests(ITestOutputHelper output)
{
    /// <summary>
    /// Looked up at each use, because every new GameHost and every Restart resets the world and the
    /// statics.
    /// </summary>
    private static AudioController Audio => AudioController.Instance!;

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
            // A screen that isn't there after its 0.3 seconds is passed over without a finding.
            // Only the lower bound on pressed shows when too many are missed.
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

    /// <summary>
    /// An object with several click handlers is listed once. One whose AudioButton is set to None
    /// is left out as silent on purpose, while one with no AudioButton stays in and has to be heard
    /// some other way.
    /// </summary>
    private static SceneObject[] Buttons(SceneObject screen) =>
        [.. screen.AllBelow<Component>().Where(static c => c is IPointerClick and not EmptyButton and not AudioButton).Select(static c => c.Host).Distinct()
            .Where(static o => o.Get<AudioButton>() is not { audioEvent: AudioButton.AudioEvent.None })];

    /// <summary>
    /// The button's other click handlers are switched off and stay off, so the click can't close
    /// the screen or open another. Earlier voices are stopped first, which makes the count that of
    /// this click alone: 0 is silence and 2 a doubled sound, and both fail.
    /// </summary>
    private static bool IsHeard(SceneObject button)
    {
        foreach (var handler in button.Components.Where(static c => c is IPointerClick and not AudioButton).ToArray()) handler.IsEnabled = false;
        Audio.StopUISfx();
        UiInput.Click(button);
        return Audio.asUISfx.Voices.Count == 1;
    }

    [Fact]
    public void A_screen_that_comes_back_has_each_sound_and_each_effect_once()
    {
        using var game = new GameHost();
        game.Begin(60, LocalServer.Population.None);
        game.Login();
        MainUI.Show();
        foreach (var info in new[] { SignInDialog.ThisInfo, FirstRechargeDialog.ThisInfo, HeroListBoard.ThisInfo, EquipBoard.ThisInfo })
            for (int i = 0; i < 3; i++)
            {
                UI.Dialog.ShowUI<BaseUI>(info);
                game.Play(0.6f, step: 0.1f);
                var parts = UI.Dialog.GetBaseUI(info.Type)!.AllBelow<Component>(hiddenToo: true);
                Assert.DoesNotContain(parts.OfType<AudioButton>().GroupBy(static sound => sound.Host), static sounds => sounds.Count() > 1);
                // None is allowed beside one, so an effect that hasn't loaded yet passes, but a
                // second child from a repeated load doesn't.
                Assert.All(parts.OfType<UIEffect_LoadOnStart>(), static loader => Assert.InRange(loader.Host.Children.Count, 0, 1));
                UI.Dialog.CloseUI();
                game.Step();
            }
    }

    [Fact]
    public void Rows_that_scroll_by_make_three_sounds_a_second()
    {
        using var game = new GameHost();
        game.Step();
        var row = World.Enter(new SceneObject("row"));
        row.Add<AudioButton>().audioEvent = AudioButton.AudioEvent.OnActivate;
        int heard = 0;
        // The row is activated in 60 frames of 1/30 s, which is two seconds. Three sounds a second
        // make 6, and a seventh may fall on the edge. New voices are counted before the step,
        // which would move their Time on from 0.
        for (int i = 0; i < 60; i++)
        {
            row.Active = false;
            row.Active = true;
            heard += Audio.asUISfx.Voices.Count(static voice => voice.Time == 0);
            game.Step();
        }
        Assert.InRange(heard, 6, 7);
    }

    [Fact]
    public void Music_plays_from_the_start_and_the_first_choice_has_its_own()
    {
        using var game = new GameHost();
        game.Step();
        Assert.Equal((true, "Music_Menu"), (Audio.asBGM.IsPlaying, Audio.asBGM.clip?.Name));
        UI.Interface.LoadSceneAsync(UISceneName.SCENE_CHOOSE_CHARACTER);
        game.Until(static () => Audio.asBGM.clip?.Name == "Music_CG" && Audio.asUISfx.Voices.Any(static voice => voice.Clip.Name == "Music_CG_Audio"));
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
            // Leftover voices have to go, since the comparison below demands exactly one new
            // sound. The second round shows that a dialog opened before sounds the same again.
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
            // Other sounds may start along with it, so this one only has to be among them.
            Assert.Contains("Audio_Normal_Button", Heard());
            game.Step();
        }
    }

    [Fact]
    public void A_click_is_heard_beside_the_music_and_the_market_and_nothing_is_cut_off()
    {
        using var game = new GameHost();
        game.Begin(60, LocalServer.Population.None);
        game.Login();
        MainUI.Show();
        game.Play(3);
        double end = Clock.RealTime + 12, next = 0;
        var button = new SceneObject("button");
        button.Add<AudioButton>();
        World.Enter(button);
        // Clicks on the first step and then about every half second, for as long as the tape runs.
        game.Stepped += _ =>
        {
            if (Clock.RealTime < next) return;
            UiInput.Click(button);
            next = Clock.RealTime + 0.5f;
        };
        var tape = new Tape(game, until: () => Clock.RealTime > end);
        output.WriteLine(string.Join(", ", tape.Peaks.Select(static heard => $"{heard.Key} {heard.Value:0.00}")));
        var air = Assert.Single(tape.Peaks, static heard => heard.Key.StartsWith("City_"));
        float music = tape.Peaks["Music_Menu"], click = tape.Peaks["Audio_Normal_Button"];
        // The bounds follow the music's own peak: at 0.4, the city may reach 0.02 to 0.2 and the
        // click 0.2 to 0.6.
        Assert.InRange(air.Value, music * 0.05f, music * 0.5f);
        Assert.InRange(click, music * 0.5f, music * 1.5f);
        // The loudest sample of the mix has to be at least 0.2, so that something is heard, and at
        // most 1, which is full scale.
        Assert.InRange(tape.Mix.Max(MathF.Abs), 0.2f, 1);
    }

    [Fact]
    public void Scrolling_is_quiet_and_a_silent_game_stays_silent_after_a_restart()
    {
        using var game = new GameHost();
        game.Begin(60, LocalServer.Population.None);
        game.Login();
        UI.Dialog.ShowUI<BaseUI>(BaseUIInfo.Get(UIType.Menu_Package)!);
        game.Play(2);
        Audio.StopUISfx();
        // A voice that lasts for several frames is meant to count once, hence a set. The wheel
        // turns for 60 frames, about two seconds, one half each way, and at most 6 voices may come
        // of it.
        HashSet<Voice> heard = [];
        Input.FeedPointer(new(540, 960), false);
        for (int i = 0; i < 60; i++)
        {
            Input.FeedWheel(new(0, i < 30 ? -3 : 3));
            game.Step();
            heard.UnionWith(Audio.asUISfx.Voices);
        }
        Assert.InRange(heard.Count, 0, 6);

        Audio.IsAudioOn = Audio.IsMusicOn = false;
        Assert.True(IsSilent);
        // Nothing turns the sound off again after this, so the silence below has to come from what
        // the client kept over the restart.
        game.Restart();
        game.Login();
        MainUI.Show();
        game.Play(2);
        CDKeyInputDialog.Show();
        game.Step();
        Assert.True(IsSilent);
    }

    /// <summary>
    /// A source may hold voices as long as its loudness is 0, so playing without being audible
    /// counts as silent.
    /// </summary>
    private static bool IsSilent => AudioSource.All.All(static source => source.Loudness == 0 || source.Voices.Count == 0);

    /// <summary>
    /// Evaluated when it is read, so it has to be read before the next step.
    /// </summary>
    private static IEnumerable<string> Heard() => Audio.asUISfx.Voices.Where(static voice => voice.Time == 0).Select(static voice => voice.Clip.Name);
}
