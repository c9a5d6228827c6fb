namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Mail : Module
{
    /// <summary>An account begun at a level finds some letters.</summary>
    public override void Furnish(Player me)
    {
        if (me.IsResident || !World.HasHabits) return;
        me.SendMail("鹤长老的信", "小友，多日不见，听说你的名号已传到了白鹤峰。\n江湖路远，记得按时吃饭。")["Sender"] = "鹤长老";
        me.SendMail("江湖盘缠", "少侠一路辛苦。\n特备薄礼一份，随信奉上。", new Pair(Tables.Item(ItemType.Gem).Id, 100), new Pair(Tables.Item(ItemType.Gold).Id, 50_000));
    }

    public JsonArray CheckNewMail(Player me)
    {
        var unread = Mails(me).Count(m => !m.Bool("IsRead"));
        return [unread > 0, unread];
    }

    /// <summary>The box; what was read and isn't to be kept is gone by now.</summary>
    public JsonArray FetchMailList(Player me)
    {
        foreach (var old in me.Mails.Objects().Where(m => m.Bool("IsRead") && m.Bool("AutoDestroy") || IsOver(m)).ToList())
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
        var mail = Find(me, id);
        Check.That(Waiting(mail).Count > 0, "附件已领取！");
        Check.That(Claim(me, mail, receipt), "背包空间不足！");
        return [receipt.Amounts(), new JsonArray()];
    }

    public JsonArray GetAllAttachment(Player me)
    {
        Receipt receipt = new(me);
        JsonArray done = [.. Mails(me).Where(m => Claim(me, m, receipt)).Select(m => (JsonNode?)m.Int("ID"))];
        return [receipt.Amounts(), done, receipt.Lines, new JsonArray(), new JsonArray()];
    }

    private bool IsOver(JsonObject mail) => mail.Long("ValidTime") < Now;

    private IEnumerable<JsonObject> Mails(Player me) => me.Mails.Objects().Where(mail => !IsOver(mail));

    private JsonObject Find(Player me, int id) => Mails(me).FirstOrDefault(m => m.Int("ID") == id) ?? throw new Refusal("邮件不存在！");

    private static List<Pair> Waiting(JsonObject mail) =>
        mail.Bool("IsRead") ? [] : [.. mail.Array("Attachment").Select(line => new Pair((int)line![0]!, (int)line[1]!))];

    /// <summary>A mail whose goods find no room goes on waiting.</summary>
    private static bool Claim(Player me, JsonObject mail, Receipt receipt)
    {
        var goods = Waiting(mail);
        if (goods.Count == 0 || !me.HasRoom(goods)) return false;
        receipt.Give(goods);
        (mail["IsRead"], mail["IsGetReward"]) = (true, true);
        return true;
    }
}
