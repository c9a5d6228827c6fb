namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>Gives a made player the heroes that fit his level: grown, taught and dressed by the rules that hold for everybody.</summary>
/// <param name="zeal">How much he has made of his level, from 0 to 1.</param>
internal sealed class Roster(Player me, int level, double zeal)
{
    private const int BestGrade = 6, BestRank = 7, BestSkillRating = 5;

    /// <summary>The two leads of the story, with whom everybody sets out; the first gives the player his face.</summary>
    public static readonly int[] Leads = [8001, 8002];

    private readonly Tables tables = me.World.Tables;
    private readonly Random dice = me.World.Dice;

    /// <summary>How many heroes somebody of a level has gathered.</summary>
    public static int SizeAt(int level) => Math.Min(Leads.Length + level / 4, 12);

    public void Fill()
    {
        // Residents only ever show their team; a player wants some to choose from.
        var count = me.IsResident ? Math.Min(SizeAt(level), Player.TeamSize + 1) : SizeAt(level);
        var within = tables["HeroData"].Where(row => row.Int("SoulStoneID") > 0 && row.Int("InitRank") <= 2 + level / 15).Select(row => row.Id);
        var heroes = Leads.Concat(dice.Some(within.Except(Leads), count - Leads.Length)).Select(kind => me.AddHero(kind)!).ToList();
        foreach (var hero in heroes)
            Grow(hero);
        var team = heroes.Take(1).Concat(heroes.Skip(1).TakeLast(Player.TeamSize - 1)).ToList();
        if (me.IsOpen("Equip")) team.ForEach(Dress);
        me.State.Object("Campaign")["Team"] = team.ToJson(hero => hero.Int("ID"));
        me.Profile["DefaultRoleID"] = heroes[0].Int("ID");
        me.Profile["AvatarID"] = tables.Get("HeroData", (me.IsResident ? dice.Pick(heroes) : heroes[0]).Int("ID") / 1000).Int("HeroIcon");
        foreach (var head in tables.Items(ItemType.PlayerHeadIcon))
            me.ChangeStack(head, 1);
    }

    private void Grow(JsonObject hero)
    {
        var own = Math.Max(1, level - dice.Next(1 + (int)(level * (1 - zeal) / 8)));
        var rank = Math.Clamp(1 + (int)(level * (0.7 + 0.6 * zeal) / 20), hero.Int("Rank"), BestRank);
        var rating = Math.Min(own / 10, tables.Find("HeroRank", "Rank", rank)!.Int("MaxRating"));
        hero["Level"] = own;
        hero["Rank"] = rank;
        hero["Rating"] = rating;
        hero["Exp"] = tables.Find("HeroLevel", "Level", own - 1)?.Int("Exp") ?? 0;
        var skillLevel = Math.Max(1, (int)(own * (0.6 + 0.4 * zeal)));
        foreach (var slot in hero.Array("Skill").OfType<JsonArray>())
        {
            var rows = tables.Where("HeroSkill", "ID", slot[0].AsLong()!.Value).Take(BestSkillRating).ToList();
            if (rows.Count == 0 || rows[0].Int("UnlockNeedRating") > rating) continue;
            var row = rows.Find(r => r.Int("MaxLevel") >= skillLevel) ?? rows[^1];
            slot[1] = row.Int("Rating");
            slot[2] = true;
            slot[3] = Math.Clamp(row.Int("MaxLevel"), 1, skillLevel);
        }
    }

    private void Dress(JsonObject hero)
    {
        foreach (var type in tables["EquipType"])
        {
            var grade = Math.Clamp((int)(1 + level / 22.0 + zeal * dice.NextDouble() * 1.5), 1, BestGrade);
            var kinds = tables.Where("Equip", "Type", type.Id).ToList();
            var piece = me.MakePiece(kinds[Math.Min(grade, kinds.Count) - 1], grade, Math.Max(1, hero.Int("Level") / 5 * 5));
            piece["IntensifyLevel"] = (int)(level * (0.5 + zeal) / 10);
            hero.Array("Equip")[type.Int("EqIndex")] = piece;
        }
    }
}
