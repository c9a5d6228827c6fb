/*
 * Shows the mail list and claims all goods at once. Show fetches the list before it opens the
 * board, and UpdateMailList rebuilds the rows from the mailbox. A click on a row loads that mail's
 * content and then opens its dialog; on return ResumeUI only redraws the rows, so their order
 * holds until the next rebuild.
 */
namespace GameUI;

using Engine;
using GameClient;

public class MailBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Mail, "UI/Dialog/Mail/MailBoard");

    public LoopListContent listMail;
    public Button btnAllRead;

    public static void Show() => Client.Mailbox.FetchMailList(Completion.OnSuccess(() => UI.Dialog.ShowUI<MailBoard>(ThisInfo)));

    public override void SetData() => UpdateMailList();

    /// <summary>What was read meanwhile stays in its place, as read.</summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        listMail.RefreshItemData();
    }

    public void UpdateMailList()
    {
        // Also runs from the answer to a claim, which may come after the board is gone.
        if (!this.Exists()) return;
        var mails = Client.Mailbox.GetMailList();
        listMail.setData([.. mails]);
        btnAllRead.Interactable = mails.Exists(mail => !mail.IsRead);
    }

    public void GetAllMaillAttach()
    {
        // Only mail that can still be claimed counts for the room check, and nothing is requested
        // when it fails.
        if (!MailClaims.CheckRoom(Client.Mailbox.GetMailList().FindAll(mail => mail.CanClaim), namesBag: true)) return;
        Client.Mailbox.GetAllAttachment(Completion.OnSuccess<MailGoods>(goods =>
        {
            // A full rebuild: claimed mail moves below the unread, and read mail with AutoDestroy
            // drops out.
            UpdateMailList();
            MailClaims.Show(goods);
        }));
    }
}

public class MailListItem : BaseLoopListItem<Mail>, IPointerClick
{
    [Own] public CanvasGroup group;
    public Image imgIcon, imgReadTag;
    public Text txtTitle, txtSender, txtTime, txtReadTag;

    protected override void Draw(Mail mail)
    {
        Host.Name = $"{itemIndex}";
        // The mail's own icon wins over the read and sealed pictures, so such a row shows its
        // state only by tag and fading.
        if (mail.Icon is { } own) imgIcon.Show(own);
        else imgIcon.Sprite = Sprites.Find(mail.IsRead ? "UI_Atlas_Mail/read" : "UI_Atlas_Mail/sealed");
        txtTitle.Value = mail.Title;
        txtSender.Value = "发件人：" + mail.Sender;
        txtTime.Value = $"日期：{mail.SendTime:yyyy-MM-dd}";
        (txtReadTag.Value, group.alpha) = mail.IsRead ? ("已读", 0.6f) : ("未读", 1);
        UIGrey.SetGreyMaterail(imgReadTag, mail.IsRead);
    }

    public void OnPointerClick(PointerEvent e)
    {
        // Kept in a local, since the row may hold another mail by the time the answer comes.
        var mail = info;
        mail.GetContent(Completion.OnSuccess(() => MailInfoDialog.Show(mail)));
    }
}
