/*
 * Shows the help topics and the chosen topic's questions. SetContentList is the one way to change
 * topic: it sets chosen and open, redraws the topics and starts the routine that fills the
 * question rows. The items keep their data and report clicks to the dialog above them, through
 * Choose to SetContentList and through SelectItem to Toggle. The dialog alone decides which answer
 * is open; the rows only follow.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

public class HelperName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Helper.GetFunc();
    public override NotifyMark? GetNotifyMark() => null;

    public void Show()
    {
        if (GetSystemFunc().CheckUnlocked()) QuestionHelperDialog.Show();
    }
}

/// <summary>Subjects on the left, their questions on the right. One answer is open at a time.</summary>
public class QuestionHelperDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/QuestionHelper/QuestionHelperDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_Helper, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME]);

    public SceneObject DirTable, ContentTable, NoContentFlag;
    public QuestionHelperDirItem dirItem;
    public QuestionHelperItem helperItem;
    public ScrollView scroll;

    /// <summary>Rows appear one after another, so many seconds apart in all; beyond <see cref="mMaxCount"/> they come no faster.</summary>
    public bool IsIEnumerator = true;
    public float mEachTime = 0.2f;
    public int mMaxCount = 10;

    private QuestionHelperDir? chosen;
    /// <summary>
    /// Null when all the answers are closed.
    /// </summary>
    private QuestionHelperContent? open;

    public static void Show() => UI.Dialog.ShowUI<QuestionHelperDialog>(ThisInfo);

    public override void SetData() => SetContentList(Client.Helper.GetAllDirList().FirstOrDefault());

    /// <summary>
    /// With null, which SetData passes when there are no topics, the flag for no content is shown
    /// and no question appears.
    /// </summary>
    public void SetContentList(QuestionHelperDir? dir)
    {
        // Set before ShowCopies, whose callback compares each topic with it.
        chosen = dir;
        open = dir?.mContentList.FirstOrDefault();
        NoContentFlag.Active = dir is null;
        DirTable.ShowCopies(dirItem, Client.Helper.GetAllDirList(), (item, each) => item.Show(each, each == chosen));
        scroll.Position = scroll.Position with { Y = 1 };
        // An earlier routine may still be waiting between rows. Left running, it would write the
        // old topic's questions into the rows that the new one fills.
        this.StopRoutines();
        this.StartRoutine(ShowQuestions(dir?.mContentList ?? []));
    }

    /// <summary>
    /// Waits while an effect dialog below is playing, then fills the rows in order. With
    /// IsIEnumerator off, the rest happens without a pause.
    /// </summary>
    private IEnumerator ShowQuestions(List<QuestionHelperContent> questions)
    {
        // Rows are hidden and kept for reuse, so those left over from a longer topic stay hidden.
        foreach (var old in ContentTable.Children) old.Active = false;
        if (IsIEnumerator) yield return null;
        while (this.GetBelow<UIEffectDialog>() is { IsPlaying: true }) yield return null;
        foreach (var (index, question) in questions.Index())
        {
            var row = index < ContentTable.Children.Count ? ContentTable.Children[index] : Templates.CopyInto(helperItem.Host, ContentTable);
            row.Active = true;
            // The open question is read as each row is drawn, so a click made while rows still
            // appear counts for the later ones too.
            row.Get<QuestionHelperItem>()!.Show(question, question == open);
            // With the defaults, 4 questions come 0.2 / 4 = 0.05 seconds apart. For 20 the divisor
            // stops at 10, so they come 0.02 apart and take about 0.4 in all.
            if (IsIEnumerator) yield return Wait.Seconds(mEachTime / Math.Min(questions.Count, mMaxCount));
        }
    }

    /// <summary>Opens an answer, or closes it when it is the open one.</summary>
    public void Toggle(QuestionHelperContent question)
    {
        open = open == question ? null : question;
        // Every row is told, which closes the previous answer as the new one opens. Rows whose
        // state doesn't change return early in SetActive.
        foreach (var row in ContentTable.AllBelow<QuestionHelperItem>()) row.SetActive(row.mContent == open);
    }
}

public class QuestionHelperDirItem : Component
{
    public Text DirName;
    public Image imgGround;
    private QuestionHelperDir? mDir;

    public void Show(QuestionHelperDir dir, bool isChosen)
    {
        mDir = dir;
        DirName.Value = dir.mDirName;
        imgGround.Sprite = Sprites.Find(isChosen ? "btn-small-primary" : "btn-small-secondary");
    }

    public void Choose() => this.GetAbove<QuestionHelperDialog>()!.SetContentList(mDir);
}

/// <summary>A question, whose answer unfolds below it.</summary>
public class QuestionHelperItem : UIEffectListItem
{
    private const float Space = 12;

    public Text Title, Content;

    /// <summary>Says that there is more to see.</summary>
    public SceneObject HideTitle;
    public TweenLayoutElement tweenLayoutElement;
    private bool mIsShow;

    internal QuestionHelperContent? mContent { get; private set; }

    public void Show(QuestionHelperContent question, bool isOpen)
    {
        mContent = question;
        Title.Value = question.mTitle;
        Content.Value = question.mContent;
        // Set to the opposite so that SetActive doesn't return early. A reused row may already
        // have the wanted state but hold another question.
        mIsShow = !isOpen;
        SetActive(isOpen);
        // SetActive has just played the tween. Switching it off and resetting it must come
        // afterwards, so that drawing a row doesn't count as a click on it.
        tweenLayoutElement.IsEnabled = false;
        tweenLayoutElement.ResetToRestart(resetToStart: !isOpen);
    }

    public void SetActive(bool isOpen)
    {
        if (mIsShow == isOpen) return;
        mIsShow = isOpen;
        HideTitle.Active = !isOpen;
        // Measured at each change, since answers differ in length and rows are reused. A text 88
        // high gives a target of 100.
        tweenLayoutElement.to = Content.Host.Rect!.Height + Space;
        tweenLayoutElement.Play(isOpen);
    }

    public void SelectItem() => this.GetAbove<QuestionHelperDialog>()!.Toggle(mContent!);
}
