namespace LocalServer.Game;

using System.Text.Json.Nodes;

internal sealed partial class Player
{
    /// <summary>Copies of one hero that a player can own; each has a number of its own.</summary>
    private const int MaxCopies = 50;
    private const int CardDays = 30;

    public int Amount(int item) => (State.Object("Bag")[item.ToString()] as JsonObject)?.Int("Amount") ?? 0;

    public int Amount(ItemType type) => Amount(Tables.Item(type).Id);

    /// <summary>Changes a stack in the bag and returns what is left; refused when there isn't enough.</summary>
    public int ChangeStack(Row item, int change)
    {
        var bag = State.Object("Bag");
        var name = item.Text("ID");
        var stack = bag[name] as JsonObject;
        var left = (stack?.Int("Amount") ?? 0) + change;
        if (left < 0)
            throw new Refusal($"{item.Text("Name")}不足！");
        if (left == 0)
        {
            bag.Remove(name);
            return 0;
        }
        if (stack is null)
            bag[name] = stack = new JsonObject { ["ID"] = item.Int("ID"), ["Index"] = Private.Increase("NextIndex", 1) };
        stack["Amount"] = left;
        if (item.Int("TimeType") != 0)
            KeepEndTimes(stack.Array("EndTime"), left, World.Now + item.Int("Time"));
        return left;
    }

    /// <summary>Takes back units of timed items whose time is over.</summary>
    public void DropExpired(Row item)
    {
        var bag = State.Object("Bag");
        if (item.Int("TimeType") == 0 || bag[item.Text("ID")] is not JsonObject stack) return;
        var ends = stack.Array("EndTime");
        for (int i = ends.Count - 1; i >= 0; i--)
            if (ends[i].AsLong() <= World.Now)
                ends.RemoveAt(i);
        stack["Amount"] = ends.Count;
        if (ends.Count == 0)
            bag.Remove(item.Text("ID"));
    }

    /// <summary>Lets a card, such as "MonthCard", run on for so many months, and returns its new end.</summary>
    public long ExtendCard(string name, long months)
    {
        var card = State.Object(name);
        var end = Math.Max(World.Now, card.Long("DeadLine")) + months * CardDays * Calendar.Day;
        card["DeadLine"] = end;
        return end;
    }

    /// <summary>A new copy of a hero, null when the player has as many as can be.</summary>
    public JsonObject? AddHero(int hero)
    {
        var heroes = State.Object("Hero");
        var row = Tables.Find("HeroData", hero);
        for (int copy = 1; copy <= MaxCopies; copy++)
        {
            var id = hero * 1000 + copy;
            if (heroes.ContainsKey(id.ToString())) continue;
            var made = NewHero(id, row);
            heroes[id.ToString()] = made;
            // Whoever knows a hero may show his face.
            if (Tables.Find("Item", row?.Int("HeroIcon") ?? 0) is { } face && face.Is(ItemType.SpecialHeadIcon)
                && Amount(face.Int("ID")) == 0)
                World.PushWithAnswer(this, "Item.ChangeAmount", face.Id, ChangeStack(face, 1), 0);
            return made;
        }
        return null;
    }

    private JsonObject NewHero(int id, Row? row)
    {
        JsonArray talents = [];
        for (int i = 1; i <= 3; i++)
            talents.Add(row?.Int($"Talent{i}_ID") is > 0 and var talent
                ? new JsonObject { ["TalentID"] = talent, ["Rating"] = 1, ["Level"] = 1 } : null);
        return new()
        {
            ["ID"] = id,
            ["Rank"] = Math.Max(1, row?.Int("InitRank") ?? 1),
            ["Rating"] = 0,
            ["Level"] = 1,
            ["Exp"] = 0,
            ["Skill"] = SkillsOf(row).ToJson(NewSkill),
            ["SpecSkill"] = 0,
            ["Equip"] = new JsonArray([.. Enumerable.Range(0, 6).Select(_ => new JsonObject())]),
            ["Talent"] = talents,
        };
    }

    /// <summary>Gives his heroes the skills that the tables have given them since.</summary>
    public void RenewSkills()
    {
        foreach (var hero in Heroes)
        {
            if (Tables.Find("HeroData", hero.Int("ID") / 1000) is not { } row) continue;
            var (slots, skills) = (hero.Array("Skill"), SkillsOf(row));
            if (slots.Select(slot => (int)slot![0]!).SequenceEqual(skills)) continue;
            hero["Skill"] = skills.ToJson(skill => slots.FirstOrDefault(slot => (int)slot![0]! == skill)?.DeepClone() ?? NewSkill(skill));
        }
    }

    private static List<int> SkillsOf(Row? row) => [.. Enumerable.Range(1, 6).Select(i => row?.Int($"Skill{i}_ID") ?? 0).Where(skill => skill > 0)];

    private JsonArray NewSkill(int skill) => [skill, 1, IsFree(skill), 1];

    /// <summary>Whether a skill costs nothing to learn, so that a new hero has it.</summary>
    private bool IsFree(int skill) => Tables.Where("HeroSkill", "ID", skill).FirstOrDefault(s => s.Int("Rating") == 1) is not { } row
        || row.Int("UnlockNeedRating") == 0 && row.Int("UnlockNeedGold") == 0;

    /// <summary>One end time for every unit: the newest units get the given one, used units lose the oldest.</summary>
    private static void KeepEndTimes(JsonArray ends, int units, long end)
    {
        while (ends.Count > units)
            ends.RemoveAt(0);
        while (ends.Count < units)
            ends.Add(end);
    }
}
