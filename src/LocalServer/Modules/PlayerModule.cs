/*
 * Keeps what a player shows of himself (name, avatar, frame, title), pays his level rewards and
 * daily card gifts, and ranks players by power and experience. What others see goes into the
 * "Player" state object, while the marks that stop a second payment lie in Private. Changes of
 * looks pass through Wear, and both rankings are built by Board from all players at each request.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class PlayerModule : Module
{
    private const int BoardLength = 100;

    /// <summary>
    /// Card names both the state object with the deadline and, with "Day" added, the mark of the
    /// last gift; Key is the Misc entry for the daily amount.
    /// </summary>
    private static readonly (string Card, string Name, ItemType Gift, string Key)[] cards =
    [
        ("MonthCard", "月卡", ItemType.Gem, "MonthCard.DailyGem"),
        ("ExtremeCard", "至尊卡", ItemType.Gem, "ExtremeCard.DailyGem"),
        ("StaminaCard", "活力卡", ItemType.Stamina, "StaminaCard.DailyStamina"),
    ];

    public JsonArray ChangeName(Player me, string name)
    {
        var player = me.State.Object("Player");
        name = World.CheckName(me, name);
        Receipt receipt = new(me);
        // The first change is free.
        if (player.Text("Nickname") != "" && player.Bool("ChangeName"))
            receipt.Take(ItemType.Gem, World.Tables.Misc("Player.RenameGemCost", 0));
        player["Nickname"] = name;
        // From here on a rename costs gems, since the test above asks for both a name and this
        // flag.
        player["ChangeName"] = true;
        return World.Tables.FirstItem(ItemType.Gem) is { } gem ? [me.Amount(gem.Int("ID"))] : [];
    }

    public void ChangeAvatar(Player me, int icon)
    {
        // Hero keys hold the HeroData id in front of the last three digits: 12003 belongs to row
        // 12. Owning a hero is enough to wear his icon.
        var isHero = me.State.Object("Hero").Any(h => World.Tables.Find("HeroData", int.Parse(h.Key) / 1000)?.Int("HeroIcon") == icon);
        Wear(me, "AvatarID", icon, isHero || icon == World.Tables.Misc("Player.DefaultAvatar", 0));
    }

    public void ChangeFrame(Player me, int frame) => Wear(me, "FrameID", frame, frame == World.Tables.Misc("Player.DefaultFrame", 0));

    public void ChangeTitle(Player me, int title) => Wear(me, "TitleID", title, title == 0);

    public void SyncComboSkill(Player me, JsonArray skills) { }

    public void SyncPlayerLevel(Player me) => me.State.Object("Player")["Level"] = me.Level;

    public void UserLevelFull(Player me) { }

    /// <summary>Battle power is shown to others and decides their order; nothing is paid for it.</summary>
    public void SyncBattlePower(Player me, int power) => me.Private["BattlePower"] = Math.Max(0, power);

    /// <summary>Every level is rewarded once, however many were gained since the last visit.</summary>
    public JsonArray GetLevelUpReward(Player me)
    {
        int now = me.LevelSoon, before = Math.Max(1, me.Private.Int("RewardedLevel"));
        // The mark starts from at least 1 and never goes down, so level 1 itself brings nothing
        // and a lower level later cannot make rewards payable again.
        me.Private["RewardedLevel"] = Math.Max(now, before);
        if (now <= before)
            return [false];
        Receipt receipt = new(me);
        // The lower bound is left out and the upper one included: going from 3 to 6 pays for
        // levels 4, 5 and 6.
        var gained = World.Tables["Player"].Where(r => r.Int("Level") > before && r.Int("Level") <= now);
        // One line for each item, over all levels.
        foreach (var reward in gained.SelectMany(_ => Enumerable.Range(1, 5), (r, i) => (Item: r.Int($"Reward{i}_ID"), Amount: r.Int($"Reward{i}_Amount")))
            .GroupBy(r => r.Item))
            receipt.Give(reward.Key, reward.Sum(r => r.Amount));
        return [true, before, receipt.Lines, receipt.Amounts()];
    }

    public JsonArray GetPlayerTeam(Player me, string player) =>
        World.Find(player) is { } other ? [other.Team(other.State.Object("Campaign").Array("Team"))] : [null];

    /// <summary>Sends what each of the player's cards brings a day.</summary>
    public void CheckMonthCard(Player me)
    {
        foreach (var (card, name, gift, key) in cards)
        {
            var state = me.State.Object(card);
            // Skipped are cards that have run out, those already served today, and gifts with no
            // item in the tables; the last leave no mark, so a later call can still send them.
            if (state.Long("DeadLine") <= World.Now || me.Private.Int(card + "Day") == World.Today || World.Tables.FirstItem(gift) is not { } item)
                continue;
            me.Private[card + "Day"] = World.Today;
            me.SendMail(name + "奖励", $"您今日的{name}奖励已送达，请查收。", [item.Int("ID"), World.Tables.Misc(key, 100)]);
        }
    }

    public JsonArray GetBattlePowerBoard(Player me, int power)
    {
        // Stored first, so that the board below already ranks him by the new power.
        SyncBattlePower(me, power);
        return [null, Board(p => p.Private.Int("BattlePower"))];
    }

    public JsonArray GetLeaderBoard(Player me) => [null, Board(p => p.Exp)];

    /// <summary>The best players by some value, as rows with their place.</summary>
    private JsonArray Board(Func<Player, long> value)
    {
        JsonArray rows = [];
        // Players without a nickname are left out. The sort is stable, so equals keep the order in
        // which World.All gives them.
        foreach (var player in World.All().Where(p => p.Card().Text("Nickname") != "").OrderByDescending(value).Take(BoardLength))
        {
            var row = player.Card();
            row["Exp"] = player.Exp;
            // The row is not yet in the list, so the count plus one is its place; equals still get
            // different places.
            row["Ranking"] = rows.Count + 1;
            rows.Add(row);
        }
        return rows;
    }

    private static void Wear(Player me, string place, int item, bool isFree)
    {
        // Free items skip the ownership test; the callers decide which those are, such as title 0
        // or the default frame.
        if (!isFree && me.Amount(item) < 1)
            throw new Refusal("尚未获得！");
        me.State.Object("Player")[place] = item;
    }
}
