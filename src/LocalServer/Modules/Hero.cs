namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

sealed class Hero : Module
{
    /// <summary>The two leads of the story; the first gives the player his face.</summary>
    static readonly int[] leads = [8001, 8002];

    /// <summary>Makes the player's role: his name, his first heroes, and a fresh start of everything that grows.</summary>
    public JsonArray FirstUnlockHero(Player me, string nickname)
    {
        if (me.State.Object("Hero").Count > 0)
            throw new Refusal("已经创建过角色！");
        var name = World.CheckName(me, nickname);
        JsonArray heroes = [.. leads.Select(h => me.AddHero(h)!.DeepClone())];
        var avatar = World.Tables.Find("HeroData", leads[0])?.Int("HeroIcon") ?? World.Tables.Misc("Player.DefaultAvatar", 0);
        var player = me.State.Object("Player");
        player["Nickname"] = name;
        player["AvatarID"] = avatar;
        player["DefaultRoleID"] = (int)heroes[0]!["ID"]!;
        foreach (var growing in (string[])["Gold", "Exp", "Stamina"])
            me.State.Object("Restore")[growing] = new JsonObject { ["Value"] = 0, ["Start"] = World.Now };

        // The client adds one of each head icon by itself when this succeeds.
        Receipt receipt = new(me);
        foreach (var icon in World.Tables["Item"].Where(i => i.Int("ItemType") == (int)ItemType.PlayerHeadIcon))
            receipt.Give(icon.Int("ID"), 1);
        receipt.Give(ItemType.VipLevel, World.Tables.Misc("Player.InitVipLevel", 0));
        return [heroes, avatar, (int)heroes[0]!["ID"]!, player.Int("VipLevel"), player.Int("VipPaidGem")];
    }
}
