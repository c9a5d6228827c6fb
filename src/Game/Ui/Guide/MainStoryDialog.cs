/*
 * Shows a story talk one line at a time, with a left and a right speaker who can stand together.
 * Show stores the line and the first-line mark through UpdateParam; SetData then hands the stored
 * line to UpdateInfo, which picks the speaker and starts the typing. isDone steers the taps: it is
 * cleared for each line and set when the words are complete, and only then does OnClick run the
 * line's Next.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>The talks of the story: a tap first completes the line, the next one goes on; the whole talk can be skipped.</summary>
public class MainStoryDialog : TalkUI, IPointerClick
{
    private static readonly Vector3 CameraPos = new(0, 4, 18);

    public static readonly BaseUIInfo ThisInfo = new(UIType.Help_MainStory, ["UI/Help/MainStoryDialog"]);

    private static bool isPlayTween;

    public BaseStoryContent Left, Right;
    public SceneObject? goTVGoon, goTVOneKey, goOneKey, goTVLayout;
    private HelpParams? param;
    [State] private bool isDone, isFirstTalk;

    public static void Show(HelpParams param, bool isFirstTalk)
    {
        // Read before ShowUI makes this dialog the current help; afterwards the comparison would
        // be false even on opening, and no entrance would play.
        isPlayTween = UI.Help.CurrentHelp != UIType.Help_MainStory;
        UI.Help.ShowUI<MainStoryDialog>(ThisInfo, dialog => dialog.UpdateParam(param, isFirstTalk));
    }

    public override void ShowUI()
    {
        base.ShowUI();
        ChatButtonTip.Close();
        MailListName.instance?.Close();
        FocusManager.Ins.ClickEnable = true;
    }

    /// <summary>The layer lays the line out next.</summary>
    public void UpdateParam(HelpParams param, bool isFirstTalk)
    {
        this.param = param;
        this.isFirstTalk = isFirstTalk;
    }

    public override void SetData()
    {
        base.SetData();
        if (param is not null) UpdateInfo(param);
    }

    private void UpdateInfo(HelpParams line)
    {
        bool isTv = Client.Config.IsTVMode, isScripted = Client.Script.IsScriptRunning;
        goTVLayout.SetShown(isTv);
        goTVOneKey.SetShown(!isScripted);
        goOneKey.SetShown(!isTv && !isScripted);
        if (goTVGoon?.Get<FocusItem>() is { } goOn) FocusManager.Ins.Focus(goOn);

        var (speaker, other) = line.isLeft ? (Left, Right) : (Right, Left);
        // Only the first line hides both sides; on later lines the previous speaker stays standing
        // beside the new one.
        if (isFirstTalk) Left.Host.Active = Right.Host.Active = false;
        isDone = false;
        speaker.WriterEffect.OnDone.Set(OnDone);
        // The silent side loses its callback before Finish, so that completing its old words
        // cannot mark the new line as done.
        other.WriterEffect.OnDone.Set(null);
        speaker.Host.Active = true;
        other.WriterEffect.Finish();
        foreach (var tween in other.twns) tween.ResetToBeginning();
        foreach (var tween in speaker.twns) tween.PlayForward();
        speaker.ShowContent(line, isPlayTween, CameraPos);
        // The panel has started the voice already, unless the female lead's has another name here.
        if (!string.IsNullOrEmpty(line.AudioName) && OperateAudioName(line.HeroID, line.AudioName) is var voice
            && voice != BaseStoryContent.OperateAudioName(line.HeroID, line.AudioName))
            AudioController.Instance?.PlayGuideAudio(voice);
    }

    public static string OperateAudioName(int id, string name) => BaseStoryContent.ReplaceForGirl(id, name, "8001", "8002");

    public void OnDone() => isDone = true;
    public void OnPointerClick(PointerEvent e) => OnClick();

    /// <summary>
    /// With isDone false and neither writer active, a tap does nothing. The left writer is looked
    /// at first, and the tap that completes the words does not run Next as well.
    /// </summary>
    public void OnClick()
    {
        if (!isDone && (Left.WriterEffect.isActive ? Left : Right.WriterEffect.isActive ? Right : null) is { } typing)
        {
            typing.WriterEffect.Finish();
            isDone = true;
        }
        else if (isDone) param?.Next?.Invoke();
    }

    public void OneKeySkip() => param?.SkipDialog?.Invoke();
}
