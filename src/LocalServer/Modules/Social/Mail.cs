namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Mail : Module
{
    public JsonArray CheckNewMail(Player me)
    {
        var unread = Mails(me).Count(m => !m.Bool("IsRead"));
        return [unread > 0, unread];
    }

    /// <summary>The box; what was read and isn't to be kept is gone by now.</summary>
    public JsonArray FetchMailList(Player me)
    {
        foreach (var old in Mails(me).Where(m => m.Bool("IsRead") && m.Bool("AutoDestroy") || m.Long("ValidTime") < Now).ToList())
            me.Mails.Remove(old);
        return [me.Mails.DeepClone()];
    }

    public JsonArray GetMailDetail(Player me, int id)
    {
        var mail = Find(me, id);
        if (mail.Array("Attachment").Count == 0)
            mail["IsRead"] = true;
        return [mail.Text("Content"), mail.Array("Attachment").DeepClone(), new JsonArray()];
    }

    public JsonArray GetAttachment(Player me, int id)
    {
        Receipt receipt = new(me);
        if (!Claim(Find(me, id), receipt))
            throw new Refusal("附件已领取！");
        return [receipt.Amounts(), new JsonArray()];
    }

    public JsonArray GetAllAttachment(Player me)
    {
        Receipt receipt = new(me);
        JsonArray done = [.. Mails(me).Where(m => Claim(m, receipt)).Select(m => (JsonNode?)m.Int("ID"))];
        return [receipt.Amounts(), done, receipt.Lines, new JsonArray(), new JsonArray()];
    }

    private static IEnumerable<JsonObject> Mails(Player me) => me.Mails.Objects();

    private static JsonObject Find(Player me, int id) => Mails(me).FirstOrDefault(m => m.Int("ID") == id) ?? throw new Refusal("邮件不存在！");

    private static bool Claim(JsonObject mail, Receipt receipt)
    {
        if (mail.Bool("IsRead") || mail.Array("Attachment").Count == 0)
            return false;
        foreach (var line in mail.Array("Attachment"))
            receipt.Give((int)line![0]!, (int)line[1]!);
        mail["IsRead"] = mail["IsGetReward"] = true;
        return true;
    }
}
