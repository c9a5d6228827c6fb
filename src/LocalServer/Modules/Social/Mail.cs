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
        var parcel = me.SendMail("铁匠铺的包裹", "前日托打的物件已经完工，请少侠过目。");
        parcel["Sender"] = "铁匠铺";
        parcel["EquipAttach"] = new JsonArray(me.MakePiece(Tables["Equip"][0], grade: 1, me.Level));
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
        if (!Player.HoldsGoods(mail))
            mail["IsRead"] = true;
        return [mail.Text("Content"), mail.Array("Attachment").DeepClone(), mail.Array("EquipAttach").DeepClone()];
    }

    public JsonArray GetAttachment(Player me, int id)
    {
        var (mail, receipt, pieces) = (Find(me, id), new Receipt(me), new JsonArray());
        Check.That(Player.HoldsGoods(mail), "附件已领取！");
        Check.That(Claim(me, mail, receipt, pieces), "背包空间不足！");
        return [receipt.Amounts(), pieces];
    }

    public JsonArray GetAllAttachment(Player me)
    {
        var (receipt, pieces) = (new Receipt(me), new JsonArray());
        JsonArray done = [.. Mails(me).Where(m => Claim(me, m, receipt, pieces)).Select(m => (JsonNode?)m.Int("ID"))];
        return [receipt.Amounts(), done, receipt.Lines, new JsonArray(), pieces];
    }

    private bool IsOver(JsonObject mail) => mail.Long("ValidTime") < Now && !Player.HoldsGoods(mail);

    private IEnumerable<JsonObject> Mails(Player me) => me.Mails.Objects().Where(mail => !IsOver(mail));

    private JsonObject Find(Player me, int id) => Mails(me).FirstOrDefault(m => m.Int("ID") == id) ?? throw new Refusal("邮件不存在！");

    /// <summary>A mail whose goods find no room goes on waiting.</summary>
    private bool Claim(Player me, JsonObject mail, Receipt receipt, JsonArray pieces)
    {
        List<Pair> goods = [.. mail.Array("Attachment").Select(line => new Pair((int)line![0]!, (int)line[1]!))];
        var attached = mail.Array("EquipAttach").Objects().ToList();
        int asItems = goods.Where(line => Tables.Find("Item", line.Id)?.Is(ItemType.Equip) == true).Sum(line => line.Amount);
        if (!Player.HoldsGoods(mail) || !me.HasRoom(goods) || attached.Count > 0 && !me.HasEquipRoom(attached.Count + asItems)) return false;
        receipt.Give(goods);
        foreach (var piece in attached) pieces.Add(Player.Compact(piece, me.Store(piece)));
        mail["IsRead"] = true;
        mail["IsGetReward"] = true;
        return true;
    }
}
