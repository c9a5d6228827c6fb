namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>The player's mail as the server last listed it. He only receives; nobody writes any.</summary>
public class ModMailbox : ClientModule
{
    private Dictionary<int, Mail> mailList = [];

    public NotifyMark NotifyMark { get; } = new();
    [Engine.State] public int NewMailCount { get; private set; }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Mailbox");

    public override void InitInfo(JObject json)
    {
        Client.DataPack.RegisterRPC("Mail.OnNewMail", _ =>
        {
            NewMailCount++;
            TextTip.Show("收到新的邮件，请注意查收");
            NotifyMark.ChangeNotify(true);
            Client.EventMgr.SendEvent(EventEnum.System_NewMail);
        });
        // Pushes are lost while the connection is.
        Listen(() => CheckNewMail(), EventEnum.System_WsClientConnected);
    }

    public override void ResetInfo()
    {
        NewMailCount = 0;
        mailList = [];
    }

    public override void ResetData() => NotifyMark.Reset();

    /// <param name="onDone">Success, and whether unread mail waits.</param>
    public void CheckNewMail(Action<bool, bool>? onDone = null) => Client.DataPack.RequestValue("Mail", "CheckNewMail", null, reply =>
    {
        NewMailCount = reply[1].AsInt();
        NotifyMark.ChangeNotify(reply[0].AsBool());
        return NotifyMark.IsNotify;
    }, onDone);

    public void FetchMailList(Action<bool>? onDone) => Client.DataPack.Request("Mail", "FetchMailList", null, reply =>
    {
        mailList = reply[0].AsArray().ToList(json => new Mail(json.AsObject())).ToDictionary(mail => mail.ID);
        NewMailCount = mailList.Values.Count(mail => !mail.IsRead);
        CheckNotify();
    }, onDone);

    public void RemoveMail(int mailID) => mailList.Remove(mailID);

    /// <summary>The unread first, and among equals the newest.</summary>
    public List<Mail> GetMailList() =>
    [
        .. from mail in mailList.Values
           where !(mail.IsRead && mail.AutoDestroy)
           orderby mail.IsRead, mail.SendTime descending, mail.ID descending
           select mail,
    ];

    /// <summary>Mail may have come since the list was fetched, so the count decides.</summary>
    public void CheckNotify() => NotifyMark.ChangeNotify(NewMailCount > 0);

    internal void MarkRead(Mail? mail)
    {
        if (mail is { IsRead: true }) return;
        mail?.IsRead = true;
        NewMailCount = Math.Max(0, NewMailCount - 1);
        CheckNotify();
    }

    /// <param name="onDone">Gets the lines and pieces that were received. Mail whose goods find no room goes on waiting.</param>
    public void GetAllAttachment(Action<bool, MailGoods?>? onDone)
    {
        if (mailList.Count == 0) onDone?.Invoke(false, null);
        else Client.DataPack.RequestValue("Mail", "GetAllAttachment", null, reply =>
        {
            foreach (var id in reply[1].AsArray()) MarkRead(mailList.GetValueOrDefault(id.AsInt()));
            return MailGoods.TakeIn(RewardItemInfo.ListOf(reply[2]), reply[0], reply[4]);
        }, onDone);
    }
}
