namespace GameUI;

using Engine;
using GameClient;

/// <summary>The entry of the mailbox, which is on the main screen only while mail is unread.</summary>
public class MailListName : FunctionName
{
    [Own] public Button MailButton;
    [Own] public CanvasGroup group;
    public Text txtNewMailCount;
    [State] private int shownCount = -1;

    public static MailListName? instance => Newest.Of<MailListName>();

    public override SystemFunc? GetSystemFunc() => Client.Mailbox.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Mailbox.NotifyMark;

    public void Show() => MailBoard.Show();
    public void Close() => IsShowIcon(false);

    // Asked anew each frame: talks come and go, and none of them tells.
    protected override void OnFrame() =>
        IsShowIcon(Client.Mailbox.NotifyMark && UI.Help.CurrentHelp is not (UIType.Help_MainStory or UIType.Help_StoryGuide));

    private void IsShowIcon(bool isShow)
    {
        group.alpha = isShow ? 1 : 0;
        MailButton.IsEnabled = isShow;
        if (shownCount == Client.Mailbox.NewMailCount) return;
        shownCount = Client.Mailbox.NewMailCount;
        txtNewMailCount.Value = shownCount < 100 ? $"{shownCount}" : "99+";
    }
}
