/*
 * Checks the dialogs that tell the story: typed lines, the guide with its finger, the poems and
 * the choice of a first hero. Line makes the parameters of one spoken line, whose callback raises
 * the shared counter next, so a test can tell a tap that only completes the words from one that
 * goes on. Text and animations run with the game's time, so the tests play some seconds between
 * their steps.
 */
namespace Tests.Shell;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class TalkTests : IDisposable
{
    private readonly GameHost game = new();
    /// <summary>
    /// Counts how often a line has handed over to the one after it. It runs on through a test, so
    /// the expected values add up.
    /// </summary>
    private int next;

    public TalkTests() => game.Login();

    public void Dispose() => game.Dispose();

    private HelpParams Line(int hero, bool isLeft = true) => new() { HeroID = hero, isLeft = isLeft, Content = "前路漫漫，你我同行。", Next = () => next++ };

    [Fact]
    public void A_tap_completes_a_line_of_the_story_and_the_next_one_goes_on()
    {
        MainStoryDialog.Show(Line(8002), isFirstTalk: true);
        game.Play(0.2f);
        var talk = UI.Help.GetBaseUI<MainStoryDialog>(UIType.Help_MainStory)!;
        Assert.StartsWith("苏晚晴：", talk.Left.txtContent.Value);
        Assert.True(talk.Left.WriterEffect.isActive);
        talk.OnClick();
        // The first tap stops the typing but must not go on, so the counter is still 0; the second
        // tap raises it to 1.
        Assert.Equal((0, false), (next, talk.Left.WriterEffect.isActive));
        talk.OnClick();
        Assert.Equal(1, next);

        // Nobody whom the catalogue knows, on the other side; it types to its end by itself.
        MainStoryDialog.Show(Line(-1, isLeft: false), isFirstTalk: false);
        // An unknown hero gets no name in front of the text, unlike 8002 above.
        Assert.Equal("前路漫漫，你我同行。", talk.Right.txtContent.Value);
        game.Play(3);
        // After three seconds the line is complete, so a single tap goes on.
        talk.OnClick();
        Assert.Equal(2, next);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_step_of_the_guide_brings_its_finger_when_its_words_are_there()
    {
        UI.Load.CloseUI();
        MainUI.Show();
        game.Step();
        var step = Line(0);
        step.isAutoLocation = true;
        step.FingerSize = 180;
        step.traTarget = ShownElements.Find("排行榜").First();
        StoryGuideDialog.Show(step);
        var guide = StoryGuideDialog.Ins!;
        game.Step();
        // The finger waits for the words: hidden one step after the guide opens, there once they
        // have been typed.
        Assert.False(guide.fingerClick.Host.ActiveInTree);
        game.Play(3);
        Assert.True(guide.fingerClick.Host.ActiveInTree);
        Assert.True((guide.traFinger.Position - step.traTarget.Middle()).Length() < 0.001f);
        // The hole in the dark cover is a little larger than the FingerSize of 180.
        Assert.InRange(guide.darkHole.rect.Z, 190, 230);
        UiInput.Click(guide.fingerClick.Host);
        Assert.Equal(1, next);

        // Without a finger the first tap anywhere completes the words.
        step.HideFinger = true;
        StoryGuideDialog.Show(step);
        game.Step();
        UiInput.Click(guide.ClickBG.Host);
        // Still 1: the tap only completed the words, and the second one goes on.
        Assert.Equal(1, next);
        UiInput.Click(guide.ClickBG.Host);
        Assert.Equal(2, next);
    }

    [Fact]
    public void A_narrator_has_no_face_that_another_talk_has_left()
    {
        StoryGuideDialog.Show(Line(8002));
        game.Play(0.5f);
        Assert.Single(Speakers());
        // HeroID 0 is the narrator. The face shown by the guide before him must go, although this
        // is another dialog.
        StoryDialog.Show(Line(0));
        game.Play(0.5f);
        Assert.Empty(Speakers());

        // Portraits that are merely hidden do not count, only those active up to the root.
        static IEnumerable<CharacterUIShow> Speakers() =>
            BackgroundRoot.instance!.portraitShow[0].portraitPos.AllBelow<CharacterUIShow>().Where(static speaker => speaker.Host.ActiveInTree);
    }

    [Fact]
    public void The_poem_over_the_first_fight_gives_way_when_it_is_over()
    {
        MainUI.Show();
        AdventurePoemDialog.Show();
        game.See("此心长照夜空星。");
        // Nobody taps here, so the poem has to close by itself.
        game.Until(() => UI.Dialog.CurrentDialog == UIType.None);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_opening_poem_leads_over_the_verses_to_the_leads()
    {
        UI.Interface.LoadSceneAsync(UISceneName.SCENE_CHOOSE_CHARACTER);
        BlackScreen_Tutorial.Show();
        game.Tap("踏入江湖");
        game.Until(() => ChooseHeroBoard.Ins is not null);
        var board = ChooseHeroBoard.Ins!;
        List<string> verses = [];
        // The condition also gathers: at each check it notes verses newly on screen, until the
        // part after the poem is active.
        game.Until(() =>
        {
            foreach (var line in board.txtSentences)
                if (line.Host.ActiveInTree && !verses.Contains(line.Value)) verses.Add(line.Value);
            return board.GoThis.Active;
        });
        // Equal lists mean that each verse was seen and that they came in the order of the board.
        Assert.Equal(board.txtSentences.Select(line => line.Value), verses);
        Assert.Equal((false, false), (board.GoBlack.Active, board.twePoem.Host.Active));
        Assert.True(ChooseHeroCamera.instance!.IsShowAnim);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_new_player_takes_a_clean_name_and_gets_his_heroes()
    {
        UI.Interface.LoadSceneAsync(UISceneName.SCENE_CHOOSE_CHARACTER);
        game.Step();
        ChooseHeroBoard.Show(isGuide: false);
        game.Play(0.5f);
        var board = ChooseHeroBoard.Ins!;
        Assert.NotEmpty(board.InputField.Value);

        // Only white space is left over as nothing, so the client asks for a name.
        board.InputField.Value = " \n";
        board.ChangeName();
        Assert.Equal("请输入昵称!", UI.Tip.GetBaseUI<TextTip>(UIType.Tip_Text)!.labTipText.Value);

        board.Shownvzhu();
        // Eight seconds let the animation finish before the hero's place is checked; exactly one
        // child means that no other hero was left there.
        game.Play(8);
        Assert.False(ChooseHeroCamera.instance!.IsShowAnim);
        Assert.Equal("8002", ChooseHeroCamera.instance.posHero.Children.Single().Name);

        board.InputField.Value = "云 中\t客";
        board.ChangeName();
        game.WaitForAnswers();
        // The space and the tab inside the name are taken out as well, and the field shows the
        // cleaned name.
        Assert.Equal("云中客", board.InputField.Value);
        Assert.True(UIInfo.IsFirstGuide);
        Assert.Empty(game.Errors);
    }
}
