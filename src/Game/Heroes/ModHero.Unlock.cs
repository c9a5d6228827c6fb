/*
 * Sends two hero requests to the server and applies the replies to the client's own state: the
 * player's first role under a nickname, and the call of a handbook hero. Both change that state
 * inside the reply handler, and the caller's callback is handed over separately to learn the
 * outcome.
 */
namespace GameClient;

public partial class ModHero
{
    /// <summary>Creates the player's role under a nickname; the server gives the first heroes.</summary>
    public void FirstUnlock(string nickName, Action<bool>? onDone) => Client.DataPack.Request("Hero", "FirstUnlockHero", [nickName], reply =>
    {
        var me = Client.Me;
        foreach (var hero in reply[0].AsArray()) me.AddHero(new HeroInfo(hero.AsObject()));
        me.Nickname = nickName;
        me.AvatarID = reply[1].AsInt();
        var first = reply[2].AsInt();
        // The server's number is looked up as Item expects it, as that of an owned copy and not of
        // the catalogue; an unknown number leaves the role null.
        me.Role = Item(first);
        me.DefaultRoleID = first;
        // Everything that grows by itself begins now.
        var now = Client.System.NowTimeStamp;
        me.Level.SetValue(0, now);
        me.Gold.SetValue(0, now);
        me.Stamina.SetValue(0, now);
        foreach (var icon in Client.Item.GetItems(ItemType.PlayerHeadIcon)) icon.ChangeAmount(1);
        me.VIPLevel.SetValue(reply[3].AsInt(), reply[4].AsInt());
        // Sent only after heroes, role and resources are set, so that listeners read the finished
        // state.
        Client.EventMgr.SendEvent(EventEnum.Hero_FirstUnlockHero, first);
        Client.EventMgr.SendEvent(EventEnum.Hero_UnlockHero, first);
        Client.EventMgr.SendEvent(EventEnum.Player_ChangeIcon, me.AvatarID);
    }, onDone);

    /// <summary>Calls a hero of the handbook for his soul stones.</summary>
    public void CallHeroByField(int FieldID, Action<bool, List<RewardItemInfo>>? OnDone) =>
        Client.DataPack.RequestValue("Hero", "FieldCall", [FieldID], reply =>
        {
            var lines = RewardItemInfo.ListOf(reply[0]);
            Client.Bag.ApplyItemAmount(reply[0].AsArray());
            return lines;
        }, (success, lines) => OnDone?.Invoke(success, lines ?? []));
}
