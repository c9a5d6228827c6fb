/*
 * Lets a player name, once, who invited him, and mails the same gems to both. The code is a fixed
 * prefix and the player's id, so nothing has to be stored to find the host.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Players bring others into the game; both are thanked, once for each who was brought.</summary>
internal sealed class Invite : Module
{
    private const string Prefix = "QS";
    private const int Gems = 100, MostGuests = 10;

    public static string CodeOf(Player player) => Prefix + player.Id;
    public static bool HasHost(Player guest) => guest.Private.ContainsKey("InvitedBy");

    public JsonArray GetState(Player me) => [CodeOf(me), HasHost(me)];

    public void UseInviteCode(Player me, string code)
    {
        Check.That(!HasHost(me), "您已经使用过邀请码！");
        // "QS12" looks up player "12"; an unknown id and one's own code are refused alike.
        if (!code.StartsWith(Prefix, StringComparison.Ordinal) || World.Find(code[Prefix.Length..]) is not { } friend || friend == me)
            throw new Refusal("邀请码无效！");
        Check.That(friend.Private.Text("InvitedBy") != me.Id, "对方是应您之邀而来的！");
        // The count is raised before it is compared, so the tenth guest still passes.
        Check.That(friend.Private.Increase("Guests", 1) <= MostGuests, "对方邀请的侠士已满！");
        // HasHost looks for this key, so writing it bars a second code.
        me.Private["InvitedBy"] = friend.Id;
        var gift = new Pair(Tables.Item(ItemType.Gem).Id, Gems);
        me.SendMail("邀请奖励", "感谢您应邀踏入江湖，请收下这份见面礼。", gift);
        friend.SendMail("邀请奖励", "您邀请的侠士已踏入江湖，请收下这份谢礼。", gift);
    }
}
