namespace GameUI;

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
    private QuestionHelperDir? chosen;
    private QuestionHelperContent? open;

    public static void Show() => UI.Dialog.ShowUI<QuestionHelperDialog>(ThisInfo);

    public override void SetData() => SetContentList(Client.Helper.GetAllDirList().FirstOrDefault());

    public void SetContentList(QuestionHelperDir? dir)
    {
        chosen = dir;
        open = dir?.mContentList.FirstOrDefault();
        NoContentFlag.Active = dir is null;
        DirTable.ShowCopies(dirItem, Client.Helper.GetAllDirList(), (item, each) => item.Show(each, each == chosen));
        ShowQuestions();
        scroll.Position = scroll.Position with { Y = 1 };
    }

    /// <summary>Opens an answer, or closes it when it is the open one.</summary>
    public void Toggle(QuestionHelperContent question)
    {
        open = open == question ? null : question;
        ShowQuestions();
    }

    private void ShowQuestions() => ContentTable.ShowCopies(helperItem, chosen?.mContentList ?? [], (item, each) => item.Show(each, each == open));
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

public class QuestionHelperItem : Component
{
    public Text Title, Content;

    /// <summary>Says that there is more to see.</summary>
    public SceneObject HideTitle;
    private QuestionHelperContent mContent;

    public void Show(QuestionHelperContent question, bool isOpen)
    {
        mContent = question;
        Title.Value = question.mTitle;
        Content.Value = question.mContent;
        Content.Host.Active = isOpen;
        HideTitle.Active = !isOpen;
    }

    public void SelectItem() => this.GetAbove<QuestionHelperDialog>()!.Toggle(mContent);
}
