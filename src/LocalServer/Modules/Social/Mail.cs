/*
 * Lists a player's letters and hands out the goods in them, working on the JSON objects in
 * me.Mails. Lookups go through Mails, which hides letters that are over, while FetchMailList is
 * what deletes them. To take goods, a letter must pass Obstacle and then goes to Claim, which adds
 * to the receipt and pieces of the call.
 */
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
        parcel["AutoDestroy"] = true;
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
        // Goes when read and marked AutoDestroy, or when over, whether read or not. The list is
        // fixed first because the loop removes from the box.
        foreach (var old in me.Mails.Objects().Where(m => m.Bool("IsRead") && m.Bool("AutoDestroy") || IsOver(m)).ToList())
            me.Mails.Remove(old);
        return [me.Mails.DeepClone()];
    }

    public JsonArray GetMailDetail(Player me, int id)
    {
        var mail = Find(me, id);
        // A letter with goods stays unread until Claim, so opening a parcel marked AutoDestroy
        // doesn't get it deleted with its goods.
        if (!Player.HoldsGoods(mail))
            mail["IsRead"] = true;
        return [mail.Text("Content"), mail.Array("Attachment").DeepClone(), mail.Array("EquipAttach").DeepClone()];
    }

    public JsonArray GetAttachment(Player me, int id)
    {
        var (mail, receipt, pieces) = (Find(me, id), new Receipt(me), new JsonArray());
        if (Obstacle(me, mail) is { } reason) throw new Refusal(reason);
        Claim(me, mail, receipt, pieces);
        return [receipt.Amounts(), pieces];
    }

    public JsonArray GetAllAttachment(Player me)
    {
        var (receipt, pieces, done) = (new Receipt(me), new JsonArray(), new JsonArray());
        // The filter runs letter by letter, so each is judged by the room that the claims before
        // it have left. Turning it into a list first would judge them all by the room at the
        // start.
        foreach (var mail in Mails(me).Where(mail => Obstacle(me, mail) is null))
        {
            Claim(me, mail, receipt, pieces);
            done.Add(mail.Int("ID"));
        }
        return [receipt.Amounts(), done, receipt.Lines, new JsonArray(), pieces];
    }

    /// <summary>
    /// Goods keep a letter alive past its ValidTime until they are claimed.
    /// </summary>
    private bool IsOver(JsonObject mail) => mail.Long("ValidTime") < Now && !Player.HoldsGoods(mail);

    private IEnumerable<JsonObject> Mails(Player me) => me.Mails.Objects().Where(mail => !IsOver(mail));

    private JsonObject Find(Player me, int id) => Mails(me).FirstOrDefault(m => m.Int("ID") == id) ?? throw new Refusal("邮件不存在！");

    /// <summary>Why there is nothing to take, or why it goes on waiting.</summary>
    private string? Obstacle(Player me, JsonObject mail)
    {
        if (!Player.HoldsGoods(mail)) return "附件已领取！";
        var (goods, attached) = (GoodsIn(mail), mail.Array("EquipAttach").Count);
        // Equipment can also come as plain item lines and needs the same room: one attached piece
        // and a line of 2 ask for 3 places.
        int asItems = goods.Where(line => Tables.Find("Item", line.Id)?.Is(ItemType.Equip) == true).Sum(line => line.Amount);
        if (!me.HasRoom(goods) || attached > 0 && !me.HasEquipRoom(attached + asItems)) return "背包空间不足！";
        return World.Get<Friend>().ObstacleToExp(me, mail.Int(Friend.ExpInMail));
    }

    /// <summary>
    /// Call it only when Obstacle returned null; it tests neither room nor an earlier claim.
    /// </summary>
    private static void Claim(Player me, JsonObject mail, Receipt receipt, JsonArray pieces)
    {
        receipt.Give(GoodsIn(mail));
        foreach (var piece in mail.Array("EquipAttach").Objects()) pieces.Add(Player.Compact(piece, me.Store(piece)));
        Friend.CountExp(me, mail.Int(Friend.ExpInMail));
        mail["IsRead"] = true;
        mail["IsGetReward"] = true;
    }

    /// <summary>
    /// Each line is an array of id and amount, in that order.
    /// </summary>
    private static List<Pair> GoodsIn(JsonObject mail) => [.. mail.Array("Attachment").Select(line => new Pair((int)line![0]!, (int)line[1]!))];
}
