namespace LocalServer.Game;

using System.Text.Json.Nodes;

internal sealed partial class Player
{
    private const int MaxMails = 100, MailDays = 30;

    /// <summary>Oldest first, as the client reads them. One with an attachment is read only when that is claimed.</summary>
    public JsonArray Mails => Private.Array("Mails");

    /// <summary>Such a mail outlasts its days, and stays in a box that is full.</summary>
    public static bool HoldsGoods(JsonObject mail) => !mail.Bool("IsRead") && mail.Array("Attachment").Count + mail.Array("EquipAttach").Count > 0;

    /// <summary>Puts a mail into the player's box and tells him when he is there. Residents read none, so they get none.</summary>
    /// <returns>The mail, for what else it is to carry: another "Sender", whole pieces in "EquipAttach".</returns>
    public JsonObject SendMail(string title, string content, params IEnumerable<Pair> attachment)
    {
        var goods = attachment.Where(line => line.Amount > 0).ToJson(line => line.ToJson());
        var mail = new JsonObject
        {
            ["Title"] = title,
            ["Content"] = content,
            ["Sender"] = "系统",
            ["SendTime"] = World.Now,
            ["ValidTime"] = World.Now + MailDays * Calendar.Day,
            // A letter can be read again; a parcel is gone once it is empty.
            ["AutoDestroy"] = goods.Count > 0,
            ["IsRead"] = false,
            ["Attachment"] = goods,
        };
        if (IsResident) return mail;
        var spare = Mails.Objects().Where(old => !HoldsGoods(old)).OrderBy(old => !old.Bool("IsRead"));
        foreach (var old in spare.Take(Mails.Count + 1 - MaxMails).ToList())
            Mails.Remove(old);
        mail["ID"] = Private.Increase("NextMail", 1);
        Mails.Add(mail);
        Push("Mail.OnNewMail");
        return mail;
    }
}
