namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>The server's own estimates of a hero's battle points, and what follows from them for fights that it hasn't seen.</summary>
internal static class Strength
{
    /// <summary>
    /// Nobody beats more than so many times the strength of his best team. The hardest bosses fall to teams with two thirds of theirs; the rest is
    /// for luck, skill and all that <see cref="Full"/> leaves out.
    /// </summary>
    private const int MostBeaten = 3;

    /// <summary>In the order of their numbers on a piece, from 1. All further attributes are worth <see cref="OtherWorth"/>.</summary>
    private static readonly (string Name, string Factor, string Buff, double Worth)[] primary =
    [
        ("Life", "LifeFac", "AddLifePct", 0.125),
        ("Attack", "AttackFac", "AddAttackPct", 3.325),
        ("Armor", "ArmorFac", "AddArmorPct", 0.25),
    ];

    private const double OtherWorth = 0.5, SkillWorth = 5, TalentWorth = 10;

    /// <summary>As far as level, rank, rating, skills and equipment make them. Rivals are matched by this, so all further growth is his edge.</summary>
    public static int Of(JsonObject hero, Tables tables)
    {
        var points = primary.Sum(attribute => attribute.Worth * Grown(hero, attribute.Name, tables));
        points += SkillWorth * hero.Array("Skill").OfType<JsonArray>().Where(slot => (bool)slot[2]!).Sum(slot => slot[3].AsLong() ?? 0);
        points += TalentWorth * hero.Array("Talent").Objects().Sum(talent => talent.Int("Level"));
        return (int)(points + hero.Array("Equip").Objects().Where(piece => piece.Count > 0).Sum(piece => OfPiece(piece, tables)));
    }

    public static int OfBestTeam(Player player) => player.Heroes.Select(hero => Of(hero, player.World.Tables)).OrderDescending().Take(Player.TeamSize).Sum();

    /// <summary>Refuses a win that his client reports over a team or a level of this strength.</summary>
    public static void CheckWin(Player me, double enemy) => Check.That(enemy <= MostBeaten * FullOfBestTeam(me), "对手的实力远超你的队伍，胜负无法确认！");

    /// <summary>His five strongest, with everything.</summary>
    public static int FullOfBestTeam(Player player) =>
        player.Heroes.Select(hero => Full(hero, player.World.Tables)).OrderDescending().Take(Player.TeamSize).Sum();

    /// <summary>The same of an opponent's team, as <see cref="Player.AsOpponent"/> shows it.</summary>
    public static int OfTeam(JsonObject opponent, Tables tables) => opponent.Array("Team").Objects().Sum(hero => Full(hero, tables));

    /// <summary>
    /// With what meridians, mantras, the special skill and gems add to life, attack and armour: a little below what the client counts. It decides
    /// the fights that nobody plays.
    /// </summary>
    public static int Full(JsonObject hero, Tables tables) => Of(hero, tables) + (int)primary.Sum(attribute =>
    {
        var (name, grown) = (attribute.Name, Grown(hero, attribute.Name, tables));
        var special = tables.Find("HeroSpecialSkill", "Grade", hero.Int("SpecSkill"))?.Numbers(name).FirstOrDefault() ?? 0;
        var own = (grown + OfMeridians(hero, name, tables)) * MantraFactor(hero, attribute.Buff, tables) * (1 + special / 100);
        return attribute.Worth * (own - grown + OfGems(hero, name, tables));
    });

    private static double Grown(JsonObject hero, string attribute, Tables tables)
    {
        var growth = tables.Get("HeroData", hero.Int("ID") / 1000).Numbers(attribute);
        return growth[0] + (growth[1] * (hero.Int("Level") - 1) + 1) * (growth[2] * (hero.Int("Rank") - 1) + 1)
            + tables.Find("HeroRating", "Rating", hero.Int("Rating"))!.Number(attribute);
    }

    /// <summary>Each point counts once for every rank in which it was opened.</summary>
    private static double OfMeridians(JsonObject hero, string attribute, Tables tables)
    {
        if (hero["Meridian"] is not JsonObject meridian) return 0;
        var (rank, sum) = (meridian.Int("MeridianRank", 1), 0.0);
        foreach (var point in tables.Where("MeridianAttr", "ID", tables.Get("HeroData", hero.Int("ID") / 1000).Int("MeridianType")))
        {
            if (point.Numbers(attribute) is not [var first, var perRank, _]) continue;
            var times = point.Int("Level") <= meridian.Int("Level") ? rank : rank - 1;
            sum += Enumerable.Range(0, times).Sum(below => first + perRank * below);
        }
        return sum;
    }

    /// <summary>A buff that he hasn't raised works as at level 1.</summary>
    private static double MantraFactor(JsonObject hero, string buff, Tables tables)
    {
        var factor = 1.0;
        foreach (var mantra in tables["Mantra"])
            foreach (var skill in mantra.Ints("Buffs").Select(id => tables.Get("HeroSkill", id)))
            {
                if (skill.Text("Prefab") != buff && skill.Text("Prefab") != "AddAttr") continue;
                var level = Math.Max(1, hero["Mantra"]?[mantra.Text("ID")]?["Buff"]?[skill.Text("ID")].AsLong() ?? 0);
                var percent = skill.Numbers("EffectParam");
                factor *= 1 + (percent[0] + percent[1] * (level - 1)) / 100;
            }
        return factor;
    }

    private static double OfGems(JsonObject hero, string attribute, Tables tables) => hero.Array("Equip").Objects()
        .SelectMany(piece => piece["Gems"] as JsonArray ?? [])
        .Sum(gem => tables.Find("Gem", "ItemID", gem.AsLong() ?? 0)?.Numbers(attribute).FirstOrDefault() ?? 0);

    private static double OfPiece(JsonObject piece, Tables tables)
    {
        if (tables.Find("Equip", piece.Int("ID")) is not { } kind) return 0;
        Row type = tables.Get("EquipType", kind.Int("Type")), basis = tables.Find("EquipAttrFac", "Level", piece.Int("HeroLevel", 1))!;
        var factor = (tables.Find("EquipGrade", "Grade", piece.Int("Grade"))?.Number("GenerateFac") ?? 1)
            * (1 + (tables.Find("EquipIntensify", "Level", piece.Int("IntensifyLevel"))?.Number("AttrAdd") ?? 0) / 100);
        return factor * piece.Array("Attr").Select(attribute => attribute.AsNumber() ?? 0).Sum(attribute => attribute % 1 * Worth((int)attribute));

        double Worth(int number) => primary.ElementAtOrDefault(number - 1) is ({ } name, var ofType, _, var worth)
            ? worth * basis.Number(name) * type.Number(ofType)
            : OtherWorth * basis.Number("Critical") * type.Number("OtherFac");
    }
}
