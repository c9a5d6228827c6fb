namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed partial class PlayerModule : Module
{
    private static readonly (string Card, string Name, ItemType Gift, string Key)[] cards =
    [
        ("MonthCard", "月卡", ItemType.Gem, "MonthCard.DailyGem"),
        ("ExtremeCard", "至尊卡", ItemType.Gem, "ExtremeCard.DailyGem"),
        ("StaminaCard", "活力卡", ItemType.Stamina, "StaminaCard.DailyStamina"),
    ];

    public JsonArray ChangeName(Player me, string name)
    {
        var player = me.Profile;
        name = World.CheckName(me, name);
        Receipt receipt = new(me);
        // The first change is free.
        if (player.Text("Nickname") != "" && player.Bool("ChangeName"))
            receipt.Take(ItemType.Gem, Misc.Int("Player.RenameGemCost"));
        player["Nickname"] = name;
        player["ChangeName"] = true;
        return [me.Amount(ItemType.Gem)];
    }

    public void ChangeAvatar(Player me, int icon)
    {
        var isHero = me.State.Object("Hero").Any(h => Tables.Find("HeroData", int.Parse(h.Key) / 1000)?.Int("HeroIcon") == icon);
        Wear(me, "AvatarID", icon, isHero || icon == Misc.Int("Player.DefaultAvatar"), ItemType.PlayerHeadIcon, ItemType.SpecialHeadIcon);
    }

    public void ChangeFrame(Player me, int frame) => Wear(me, "FrameID", frame, frame == Misc.Int("Player.DefaultFrame"), ItemType.HeadFrame);

    public void ChangeTitle(Player me, int title) => Wear(me, "TitleID", title, title == 0, ItemType.LeaderTitle, ItemType.Title);

    /// <summary>Opponents get the combos that the server works out itself, so there is nothing to keep.</summary>
    public void SyncComboSkill(Player me, JsonArray skills) { }

    /// <summary>His card is made anew, as with every request.</summary>
    public void SyncPlayerLevel(Player me) { }

    /// <summary>The server counts his levels itself, so the report tells it nothing.</summary>
    public void UserLevelFull(Player me) { }

    /// <summary>Every level is rewarded once, however many were gained since the last visit.</summary>
    public JsonArray GetLevelUpReward(Player me)
    {
        int now = me.LevelSoon, before = Math.Max(1, me.Private.Int("RewardedLevel"));
        me.Private["RewardedLevel"] = Math.Max(now, before);
        if (now <= before) return [false];
        Receipt receipt = new(me);
        var gained = Tables["Player"].Where(r => r.Int("Level") > before && r.Int("Level") <= now);
        // One line for each item, over all levels.
        foreach (var reward in gained.SelectMany(level => level.Pairs()).GroupBy(r => r.Id))
            receipt.Give(reward.Key, reward.Sum(r => r.Amount));
        return [true, before, receipt.Lines, receipt.Amounts()];
    }

    public JsonArray GetPlayerTeam(Player me, string player) => World.Look(player) is { } other ? [other.Team(other.IdleTeam)] : [null];

    /// <summary>Sends what each of the player's cards brings a day.</summary>
    public void CheckMonthCard(Player me)
    {
        foreach (var (card, name, gift, key) in cards)
        {
            var state = me.State.Object(card);
            if (state.Long("DeadLine") <= Now || me.Private.Int(card + "Day") == World.Today) continue;
            me.Private[card + "Day"] = World.Today;
            me.SendMail(name + "奖励", $"您今日的{name}奖励已送达，请查收。", new Pair(Tables.Item(gift).Id, Misc.Int(key)));
        }
    }

    private void Wear(Player me, string place, int item, bool isFree, params ItemType[] kinds)
    {
        if (!isFree)
        {
            var row = Tables.Item(item);
            me.DropExpired(row);
            Check.That(kinds.Any(row.Is) && me.Amount(item) > 0, "尚未获得！");
        }
        me.Profile[place] = item;
    }
}
