namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Winning heroes, making them stronger and giving them up.</summary>
internal sealed partial class Hero : Module
{
    public override void OnLogin(Player me) => me.RenewSkills();

    /// <summary>Makes the player's role: his name, his first heroes, and a fresh start of everything that grows.</summary>
    public JsonArray FirstUnlockHero(Player me, string nickname)
    {
        Check.That(me.State.Object("Hero").Count == 0, "已经创建过角色！");
        var name = World.CheckName(me, nickname);
        JsonArray heroes = [.. Roster.Leads.Select(h => me.AddHero(h)!.DeepClone())];
        var avatar = Tables.Find("HeroData", Roster.Leads[0])?.Int("HeroIcon") ?? Misc.Int("Player.DefaultAvatar");
        var player = me.Profile;
        player["Nickname"] = name;
        player["AvatarID"] = avatar;
        player["DefaultRoleID"] = (int)heroes[0]!["ID"]!;
        foreach (var growing in (string[])["Gold", "Exp", "Stamina"])
        {
            me.State.Object("Restore").Remove(growing);
            me.Settle(growing);
        }

        // The client adds one of each head icon by itself when this succeeds.
        Receipt receipt = new(me);
        foreach (var icon in Tables.Items(ItemType.PlayerHeadIcon))
            receipt.Give(icon.Int("ID"), 1);
        receipt.Give(ItemType.VipLevel, Misc.Int("Player.InitVipLevel"));
        return [heroes, avatar, (int)heroes[0]!["ID"]!, player.Int("VipLevel"), player.Int("VipPaidGem")];
    }

    /// <summary>Wins a hero of the handbook for his soul stones.</summary>
    [Needs("Hero.FieldGuide")]
    public JsonArray UnlockHero(Player me, int entry)
    {
        var left = PayStones(me, entry);
        return [(me.AddHero(entry) ?? throw new Refusal("该英雄已达拥有上限！")).DeepClone(), left];
    }

    /// <summary>The same with the hero as an item. He brings the stones that are left with him, so they have no entry of their own.</summary>
    [Needs("Hero.FieldGuide")]
    public JsonArray FieldCall(Player me, int entry)
    {
        PayStones(me, entry);
        var hero = Array.Find(Tables["Item"], i => i.Is(ItemType.Hero) && i.Int("ItemParam") == entry) ?? throw new Refusal("物品不存在！");
        return [new Receipt(me).Give(hero.Int("ID"), 1).Amounts()];
    }

    private int PayStones(Player me, int entry)
    {
        if (Tables.Find("HeroField", entry) is not { } row || Tables.Find("Item", row.Int("SoulStoneID")) is not { } stone)
            throw new Refusal("英雄不存在！");
        return me.ChangeStack(stone, -row.Int("SoulStoneCost"));
    }

    /// <summary>Gives heroes up for their soul stones and for part of what went into them.</summary>
    [Needs("Hero.Defuse")]
    public JsonArray Defuse(Player me, int[] heroes)
    {
        var given = Others(me, heroes, 0);
        Check.That(given.Count > 0, "请选择英雄！");
        Receipt receipt = new(me);
        foreach (var hero in given)
            receipt.Give(Base(hero).Int("SoulStoneID"), StonesOf(hero));
        return [receipt.Lines, .. Leave(me, given, receipt)];
    }

    /// <param name="materials">Other copies of the hero. Common soul stones are taken for those that are missing.</param>
    [Needs("Hero.UpRank")]
    public JsonArray UpRank(Player me, int hero, int[] materials)
    {
        const int MaxRank = 7;
        var state = me.Hero(hero);
        var rank = state.Int("Rank");
        if (rank >= MaxRank || Tables.Find("HeroRank", "Rank", rank) is not { } row)
            throw new Refusal("英雄已达最高星级！");
        var used = Others(me, materials, hero);
        Check.That(used.TrueForAll(u => u.Int("ID") / 1000 == hero / 1000 && u.Int("Rank") == rank) && used.Count <= row.Int("NeedHeroCount"), "材料英雄不符合要求！");
        // The client takes these by itself, so they have no entry in the reply.
        me.ChangeStack(FuseStone(state), -row.Int("FuseStoneAmount"));
        me.Change("Gold", -row.Int("UpgradeGold"));
        var first = Base(state).Int("InitRank");
        var pack = (Tables.Find("HeroRank", "Rank", first)?.Int("UnlockSoulStone") ?? 0) * (int)Math.Pow(3, rank - first);
        var common = Tables.Item(ItemType.CommonStone);
        var stones = me.ChangeStack(common, -pack * (row.Int("NeedHeroCount") - used.Count));
        state["Rank"] = rank + 1;
        Receipt receipt = new(me);
        var left = Leave(me, used, receipt);
        var (gold, start) = me.Settle("Gold");
        return [rank + 1, gold, start, receipt.Lines, left[0], null, left[1], stones];
    }

    [Needs("Hero.Rating")]
    public JsonArray UpgradeRating(Player me, int hero)
    {
        var state = me.Hero(hero);
        var rating = state.Int("Rating");
        if (IsLastRating(rating) || Tables.Find("HeroRating", "Rating", rating) is not { } row)
            throw new Refusal("英雄已达最高等阶！");
        var worn = Worn(state);
        Check.That(worn.All(w => (bool)w!), "请先镶齐六种元神石！");
        me.Change("Gold", -row.Int("GoldCost"));
        var stone = Tables.Items(ItemType.BreakItem).OrderByDescending(i => i.Int("Grade") == 5).FirstOrDefault();
        if (stone is not null && row.Int("BreakCost") is > 0 and var cost)
            // The reply has no place for what is left of them.
            World.PushWithAnswer(me, "Item.ChangeAmount", stone.Id, me.ChangeStack(stone, -cost), 0);
        state["Rating"] = rating + 1;
        state["Spirit"] = new JsonArray([.. Enumerable.Repeat(IsLastRating(rating + 1), worn.Count)]);
        var (gold, start) = me.Settle("Gold");
        return [rating + 1, gold, start];
    }

    /// <param name="places">Which stones of the rating's suit the hero puts on.</param>
    [Needs("Hero.Rating")]
    public JsonArray EquipSpirit(Player me, int hero, int[] places)
    {
        var state = me.Hero(hero);
        var suit = Tables.Find("HeroRatingSuit", "Rating", state.Int("Rating")) ?? throw Refusal.BadRequest;
        var slots = Slots(suit);
        var worn = Worn(state);
        Receipt receipt = new(me);
        foreach (var place in places)
        {
            var slot = Check.At(slots, place);
            Check.That(!(bool)worn[place]!);
            Check.That(state.Int("Level") >= suit.Int($"SpiritStone{slot}_Level"), "英雄等级不足！");
            receipt.Take(suit.Int($"SpiritStone{slot}_ID"), suit.Int($"SpiritStone{slot}_Amount"));
            worn[place] = true;
        }
        return [receipt.Amounts()];
    }

    [Needs("Hero.SpecialSkill")]
    public JsonArray UpgradeSpecialSkill(Player me, int hero)
    {
        var state = me.Hero(hero);
        var grade = state.Int("SpecSkill");
        if (Tables.Find("HeroSpecialSkill", "Grade", grade) is not { } row || Tables.Find("HeroSpecialSkill", "Grade", grade + 1) is null)
            throw new Refusal("绝学已达最高境界！");
        for (int i = 0; i < 3; i++)
            if (state.Array("Skill").ElementAtOrDefault(i)?[3].AsLong() < row.Int($"Skill{i + 1}_Level"))
                throw new Refusal("技能等级不足！");
        Receipt receipt = new(me);
        for (int i = 1; i <= 2; i++)
            if (row.Int($"Item{i}_Amount") is > 0 and var amount)
                receipt.Take(row.Int($"Item{i}_ID"), amount);
        state["SpecSkill"] = grade + 1;
        return [grade + 1, receipt.Amounts()];
    }

    /// <summary>Heroes that are to go: each of them once, and never the one who stands for the player.</summary>
    private static List<JsonObject> Others(Player me, int[] ids, int stays)
    {
        List<JsonObject> found = [];
        foreach (var id in ids)
        {
            var hero = me.Hero(id);
            Check.That(!found.Contains(hero) && hero.Int("ID") != stays && hero.Int("ID") != me.Profile.Int("DefaultRoleID"), "该英雄不能作为材料！");
            me.World.Get<Immortal>().CheckAtHome(me, id);
            Check.That(!Home.IsTraining(me, id), "英雄正在修炼中");
            found.Add(hero);
        }
        return found;
    }

    private Row Base(JsonObject hero) => Tables.Find("HeroData", hero.Int("ID") / 1000) ?? throw new Refusal("英雄不存在！");

    private bool IsLastRating(int rating) => rating >= Tables["HeroRating"].Length - 1;

    private static List<int> Slots(Row? suit) => [.. Enumerable.Range(1, 6).Where(i => suit?.Int($"SpiritStone{i}_ID") > 0)];

    private JsonArray Worn(JsonObject hero)
    {
        var worn = hero.Array("Spirit");
        for (int i = Slots(Tables.Find("HeroRatingSuit", "Rating", hero.Int("Rating"))).Count; worn.Count < i;)
            worn.Add(false);
        return worn;
    }

    /// <summary>The item that lifts a hero of his first rank to the next one.</summary>
    private Row FuseStone(JsonObject hero) =>
        Tables.Items(ItemType.HeroFuseStone)
            .OrderByDescending(i => i.Int("ItemParam") == Base(hero).Int("InitRank")).FirstOrDefault() ?? throw new Refusal("物品不存在！");

    /// <summary>What a hero's soul is worth: more the further his mantras have come.</summary>
    private int StonesOf(JsonObject hero) =>
        (Tables.Find("HeroRank", "Rank", Base(hero).Int("InitRank"))?.Int("SoulStoneConvert") ?? 0)
        + hero.Object("Mantra").Sum(m => (m.Value as JsonObject)?.Object("Buff")
        .Sum(b => Tables.Find("MantraLevel", "Level", (int)(b.Value.AsLong() ?? 0))?.Int("SoulStoneConvert") ?? 0) ?? 0);

    /// <summary>Heroes go. What they leave behind comes back: the new amounts and the pieces they wore.</summary>
    private JsonNode?[] Leave(Player me, List<JsonObject> heroes, Receipt receipt)
    {
        JsonArray pieces = [];
        long exp = 0;
        foreach (var hero in heroes)
        {
            exp += hero.Long("Exp");
            receipt.Give(ItemType.MeridianStone, MeridianStones(hero.Object("Meridian")));
            foreach (var piece in hero.Array("Equip"))
                if (piece is JsonObject { Count: > 0 } worn)
                    pieces.Add(Player.Compact(worn, me.Store(worn)));
            me.State.Object("Hero").Remove(hero.Text("ID"));
            me.Private.Object("Talents").Remove(hero.Text("ID"));
            World.Get<Conquest>().Forget(me, hero.Long("ID"));
        }
        foreach (var holder in me.State.Select(s => s.Value).OfType<JsonObject>())
            if (holder["Team"] is JsonArray team)
                holder["Team"] = me.OwnTeam(team);
        // The next copy with his number mustn't stand in his place.
        foreach (var (mode, team) in me.Private.Object("Teams").ToList())
            me.SetTeam(mode, team!.AsArray());
        var left = (long)(exp * Misc.Float("Hero.DefuseExpConvertRatio"));
        foreach (var potion in Tables["Item"].Where(i => i.Is(ItemType.ExpPotion) && i.Int("ItemParam") > 0)
            .OrderByDescending(i => i.Int("ItemParam")))
        {
            receipt.Give(potion.Int("ID"), left / potion.Int("ItemParam"));
            left %= potion.Int("ItemParam");
        }
        return [receipt.Amounts(), pieces];
    }

    private int MeridianStones(JsonObject meridian)
    {
        int rank = meridian.Int("MeridianRank", 1), level = meridian.Int("Level");
        return meridian.Int("StoneCount")
            + Tables["Meridian"].Where(p => p.Int("Rank") < rank || p.Int("Rank") == rank && p.Int("Level") <= level).Sum(p => p.Int("UpgradeStone"));
    }
}
