namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>A hero's battle points as far as level, rank, rating, skills and equipment make them: a little below what the client counts.</summary>
internal static class Strength
{
    /// <summary>In the order of their numbers on a piece, from 1. All further attributes are worth <see cref="OtherWorth"/>.</summary>
    private static readonly (string Name, double Worth)[] primary = [("Life", 0.125), ("Attack", 3.325), ("Armor", 0.25)];
    private const double OtherWorth = 0.5, SkillWorth = 5, TalentWorth = 10;

    public static int Of(JsonObject hero, Tables tables)
    {
        Row data = tables.Get("HeroData", hero.Int("ID") / 1000), rating = tables.Find("HeroRating", "Rating", hero.Int("Rating"))!;
        var points = primary.Sum(attribute => attribute.Worth * (Grown(data.Numbers(attribute.Name), hero) + rating.Number(attribute.Name)));
        points += SkillWorth * hero.Array("Skill").OfType<JsonArray>().Where(slot => (bool)slot[2]!).Sum(slot => slot[3].AsLong() ?? 0);
        points += TalentWorth * hero.Array("Talent").Objects().Sum(talent => talent.Int("Level"));
        return (int)(points + hero.Array("Equip").Objects().Where(piece => piece.Count > 0).Sum(piece => OfPiece(piece, tables)));
    }

    public static int OfBestTeam(Player player) => player.Heroes.Select(hero => Of(hero, player.World.Tables)).OrderDescending().Take(Player.TeamSize).Sum();

    private static double Grown(double[] growth, JsonObject hero) =>
        growth[0] + (growth[1] * (hero.Int("Level") - 1) + 1) * (growth[2] * (hero.Int("Rank") - 1) + 1);

    private static double OfPiece(JsonObject piece, Tables tables)
    {
        if (tables.Find("Equip", piece.Int("ID")) is not { } kind) return 0;
        Row type = tables.Get("EquipType", kind.Int("Type")), basis = tables.Find("EquipAttrFac", "Level", piece.Int("HeroLevel", 1))!;
        var factor = (tables.Find("EquipGrade", "Grade", piece.Int("Grade"))?.Number("GenerateFac") ?? 1)
            * (1 + (tables.Find("EquipIntensify", "Level", piece.Int("IntensifyLevel"))?.Number("AttrAdd") ?? 0) / 100);
        return factor * piece.Array("Attr").Select(attribute => attribute.AsNumber() ?? 0).Sum(attribute => attribute % 1 * Worth((int)attribute));

        double Worth(int number) => primary.ElementAtOrDefault(number - 1) is ({ } name, var worth)
            ? worth * basis.Number(name) * type.Number(name + "Fac")
            : OtherWorth * basis.Number("Critical") * type.Number("OtherFac");
    }
}
