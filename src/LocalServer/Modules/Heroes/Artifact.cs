/*
 * Keeps a player's artifacts: adds copies, raises their levels, redraws and swaps their talents,
 * and removes those whose time is over. Requests name a copy by kind and number; Usable or Owned
 * turn that into the live JSON node in the state, which is then changed in place. Levelling
 * alternates between Intensify, which fills Exp up to the level's limit, and Breach, which may
 * raise the level and so make room again. Copies leave through Remove, which also clears what
 * Armoury holds about them. AddToCard gives the main copy's power to the player's card, and the
 * board goes by that score.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// The player's artifacts lie in his state by kind and number of the copy, as the client reads them. Which is the main one, and the talents that
/// were drawn away, stay here.
/// </summary>
internal sealed class Artifact : Module
{
    private const int Slots = 3, KeptTalents = 5, MaxTickets = 3;

    private sealed class Armoury
    {
        /// <summary>
        /// Zero here and in MainIndex means that there is no main artifact; copies are numbered
        /// from 1, so the pair finds nothing.
        /// </summary>
        public int MainId { get; set; }
        public int MainIndex { get; set; }

        /// <summary>By "kind-number", the oldest first.</summary>
        public Dictionary<string, List<int>> Discarded { get; set; } = [];
    }

    /// <summary>A new copy under the smallest free number. Closed slots get their talents at once, too.</summary>
    internal JsonObject Add(Player me, int id, Random dice)
    {
        var row = Tables.Get("Artifact", id);
        var copies = me.State.Object("Artifact").Object($"{id}");
        // One more number is tried than there are copies, so a free one is always found. With
        // copies 1 and 3, the new one becomes 2.
        var index = Enumerable.Range(1, copies.Count + 1).First(number => !copies.ContainsKey($"{number}"));
        // An EndTime of 0 marks a copy that lasts for good. Material gets an empty list of
        // talents, the others get all three.
        var copy = new JsonObject
        {
            ["ID"] = id,
            ["Index"] = index,
            ["Level"] = 0,
            ["Exp"] = 0,
            ["MainSkill"] = row.Int("MainSkill"),
            ["EndTime"] = row.Int("TimeType") == 0 ? 0 : Now + row.Long("Time"),
            ["Skill"] = Enumerable.Range(0, row.Bool("IsMat") ? 0 : Slots).ToJson(_ => DrawTalent(dice)),
        };
        copies[$"{index}"] = copy;
        return copy;
    }

    [Needs("Artifact")]
    public void SetMain(Player me, int id, int index)
    {
        // Called for its refusals alone: a material, missing or expired artifact stops here,
        // before the old choice is overwritten.
        Usable(me, id, index);
        var armoury = me.Part<Armoury>();
        armoury.MainId = id;
        armoury.MainIndex = index;
    }

    /// <summary>The board goes by the server's own sum, so there is nothing to keep.</summary>
    public void SyncBattlePower(Player me, int power) { }

    public JsonArray GetBattlePowerBoard(Player me) => [null, World.Board(card => card.Score("Artifact"))];

    /// <summary>What is eaten fills the level and no more, and only that is paid for.</summary>
    /// <param name="food">Kind and number of each.</param>
    [Needs("Artifact")]
    public JsonArray Intensify(Player me, int id, int index, Pair[] food)
    {
        var copy = Usable(me, id, index);
        // Exp counts on through the levels, so the row's Exp is the total at which this level is
        // full. At 70 of 100, food worth 50 adds 30, and gold is paid for 30.
        var room = LevelOf(copy).Int("Exp") - copy.Int("Exp");
        // The class is written as Game.Check because this module has a method named Check, which
        // hides it.
        Game.Check.That(room > 0, "当前神器需要突破后才能继续铸造！");
        Game.Check.That(food.Length > 0);
        var gained = 0L;
        foreach (var (kind, number) in food)
        {
            // Owned rather than Usable, as material may be eaten. Each piece is removed at once,
            // so one that is named twice is not found the second time and refuses the call.
            var eaten = Owned(me, kind, number);
            // These compare nodes by identity, which works because Find hands out the very node in
            // the state.
            Game.Check.That(eaten != copy && eaten != MainOf(me), "该神器不能作为材料！");
            gained += GradeOf(eaten).Int("ExpBase") + (int)(GradeOf(eaten).Float("ExpConvert") * eaten.Int("Exp"));
            Remove(me, eaten);
        }
        gained = Math.Min(gained, room);
        me.Change("Gold", -gained * Misc.Int("Artifact.GoldConvert"));
        return [copy.Int("Level"), copy.Increase("Exp", gained), .. me.Settled("Gold")];
    }

    /// <summary>Material and tickets go however the dice fall.</summary>
    [Needs("Artifact")]
    public JsonArray Breach(Player me, int id, int index, int[] tickets)
    {
        var copy = Usable(me, id, index);
        var level = LevelOf(copy);
        Game.Check.That(copy.Int("Exp") >= level.Int("Exp"), "神器经验未满！");
        // The last row has no level after it to rise to.
        Game.Check.That(level != Tables["ArtifactLevel"][^1], "神器已达最高等级！");
        Game.Check.That(tickets.Length <= MaxTickets);
        // The tickets add to the level's own rate. They are paid for before the dice are thrown.
        var chance = level.Int("UpRate") + tickets.Sum(ticket => Tables.Item(ticket, ItemType.ArtifactBreachTicket).Int("ItemParam"));
        var receipt = new Receipt(me).Take(tickets.Select(ticket => new Pair(ticket, 1)));
        var left = me.ChangeStack(Tables.Item(ItemType.ArtifactBreachMat), -level.Int("MatAmount"));
        var isBreached = Dice.Chance(chance);
        // A failed try raises the level by 0, which still yields the present level for the answer.
        // Exp stays as it is either way, being a running total.
        return [isBreached, copy.Increase("Level", isBreached ? 1 : 0), copy.Int("Exp"), left, receipt.Amounts()];
    }

    /// <param name="locked">The open slots that keep their talents, for a lock each.</param>
    [Needs("Artifact")]
    public JsonArray ResetSkill(Player me, int id, int index, int[] locked)
    {
        var copy = Usable(me, id, index);
        Game.Check.That(Game.Check.Distinct(locked).All(slot => IsOpen(copy, slot)));
        // Closed slots are neither drawn nor paid for; they keep the talents that Add gave them.
        // If every open slot is locked, nothing is left and the call is refused.
        var drawn = Enumerable.Range(0, Slots).Except(locked).Where(slot => IsOpen(copy, slot)).ToList();
        Game.Check.That(drawn.Count > 0, "天赋已加锁无法洗炼！");
        me.Change("Gold", -drawn.Count * GradeOf(copy).Int("ResetCostGold"));
        var (talents, discarded) = (copy.Array("Skill"), DiscardedOf(me, copy));
        foreach (var slot in drawn)
        {
            discarded.Add((int)talents[slot].AsLong()!);
            talents[slot] = DrawTalent(Dice);
        }
        // The oldest go first: five kept and three just added make eight, so the first three are
        // dropped.
        discarded.RemoveRange(0, Math.Max(0, discarded.Count - KeptTalents));
        return [talents.Copy(), .. me.Settled("Gold"), me.ChangeStack(Tables.Item(ItemType.TalentLock), -locked.Length)];
    }

    public JsonArray GetReuseSkill(Player me, int id, int index) => [DiscardedOf(me, Usable(me, id, index)).ToJson(talent => talent)];

    [Needs("Artifact")]
    public JsonArray ExchangeSkill(Player me, int id, int index, int slot, int place)
    {
        var copy = Usable(me, id, index);
        var (talents, discarded) = (copy.Array("Skill"), DiscardedOf(me, copy));
        Game.Check.That(IsOpen(copy, slot));
        // The index is checked before anything is written. The two talents then trade places, so
        // the list keeps its length and order.
        var back = Game.Check.At(discarded, place);
        discarded[place] = (int)talents[slot].AsLong()!;
        talents[slot] = back;
        return [talents.Copy(), discarded.ToJson(talent => talent), me.ChangeStack(Tables.Item(ItemType.Gem), -GradeOf(copy).Int("ExchangeCostGem"))];
    }

    /// <summary>Takes back the copies of these kinds whose time is over, and tells which they were.</summary>
    public JsonArray Check(Player me, int[] kinds)
    {
        // The list has to be complete before the first removal, since All walks the same JSON
        // objects from which Remove takes entries.
        var expired = All(me).Where(copy => kinds.Contains(copy.Int("ID")) && IsExpired(copy)).ToList();
        expired.ForEach(copy => Remove(me, copy));
        return [expired.ToJson(copy => new JsonArray(copy.Int("ID"), copy.Int("Index")))];
    }

    public override void OnLogin(Player me) => All(me).Where(IsExpired).ToList().ForEach(copy => Remove(me, copy));

    public override void AddToCard(Player me, Card card)
    {
        if (MainOf(me) is not { } main || IsExpired(main)) return;
        // The power is added to a copy, so that it doesn't end up in the saved artifact.
        var shown = main.Copy();
        shown["BattlePower"] = card.Scores["Artifact"] = PowerOf(main);
        card.Shown["Artifact"] = shown;
    }

    /// <summary>A main artifact that has grown with his level. A player has some more to choose from, and to feed it with.</summary>
    public override void Furnish(Player me)
    {
        if (!me.IsOpen("Artifact")) return;
        // Seeding with the player's id gives the same player the same draws each time. The id must
        // be a whole number.
        var dice = new Random(int.Parse(me.Id));
        var lasting = Tables["Artifact"].Where(row => row.Int("TimeType") == 0).ToLookup(row => row.Bool("IsMat"), row => row.Id);
        var main = Add(me, me.IsResident ? dice.Pick(lasting[false]) : lasting[false].First(), dice);
        // A resident gets 50 to 79 percent of the levels since the opening: 40 levels at 60
        // percent make 24. Anyone else gets a sixth of his level. The cap is the number of the
        // last level.
        var level = Math.Min(me.IsResident ? me.LevelsSince("Artifact") * dice.Next(50, 80) / 100 : me.Level / 6, Tables["ArtifactLevel"].Length - 1);
        main["Level"] = level;
        // The limit of the level before is the least Exp that a copy of this level can have. Level
        // 0 finds no such row and starts at 0.
        main["Exp"] = Tables.Find("ArtifactLevel", "Level", level - 1)?.Int("Exp") ?? 0;
        SetMain(me, main.Int("ID"), main.Int("Index"));
        if (me.IsResident) return;
        // The player gets one of each other lasting kind, and twelve copies of the first material.
        foreach (var id in lasting[false].Skip(1).Concat(Enumerable.Repeat(lasting[true].First(), 12))) Add(me, id, dice);
    }

    /// <summary>
    /// Evaluated lazily over the live state; whoever removes copies must make a list of it first. A
    /// player without artifacts yields nothing.
    /// </summary>
    private static IEnumerable<JsonObject> All(Player me) =>
        (me.State["Artifact"] as JsonObject)?.SelectMany(kind => kind.Value!.AsObject()).Select(copy => copy.Value!.AsObject()) ?? [];

    private static JsonObject? Find(Player me, int id, int index) => me.State["Artifact"]?[$"{id}"]?[$"{index}"] as JsonObject;
    private static JsonObject? MainOf(Player me) => Find(me, me.Part<Armoury>().MainId, me.Part<Armoury>().MainIndex);

    /// <summary>
    /// An expired copy counts as missing even while it still lies in the state.
    /// </summary>
    private JsonObject Owned(Player me, int id, int index) => Find(me, id, index) is { } copy && !IsExpired(copy) ? copy : throw new Refusal("神器不存在！");

    /// <summary>An artifact that he can wield and improve: none of those that are only material.</summary>
    private JsonObject Usable(Player me, int id, int index) =>
        Tables.Get("Artifact", id).Bool("IsMat") ? throw new Refusal("材料神器无法使用！") : Owned(me, id, index);

    /// <summary>The next copy with its number mustn't inherit anything.</summary>
    private static void Remove(Player me, JsonObject copy)
    {
        var armoury = me.Part<Armoury>();
        // This must come before the copy leaves the state. Afterwards MainOf would find nothing,
        // the choice would stay, and the next copy under this number would become the main one
        // unasked.
        if (copy == MainOf(me))
        {
            armoury.MainId = 0;
            armoury.MainIndex = 0;
        }
        armoury.Discarded.Remove(KeyOf(copy));
        me.State.Object("Artifact").Object(copy.Text("ID")).Remove(copy.Text("Index"));
    }

    private static string KeyOf(JsonObject copy) => $"{copy.Int("ID")}-{copy.Int("Index")}";

    private static List<int> DiscardedOf(Player me, JsonObject copy) => me.Part<Armoury>().Discarded.GetOrAdd(KeyOf(copy));

    /// <summary>
    /// The copy is over from the very moment that EndTime equals Now.
    /// </summary>
    private bool IsExpired(JsonObject copy) => copy.Long("EndTime") is > 0 and var end && end <= Now;
    private bool IsOpen(JsonObject copy, int slot) => slot is >= 0 and < Slots && copy.Int("Level") >= Misc.Int($"Artifact.SkillUnlock_{slot}");
    private Row LevelOf(JsonObject copy) => Tables.Find("ArtifactLevel", "Level", copy.Int("Level"))!;
    private Row GradeOf(JsonObject copy) => Tables.Find("ArtifactGrade", "Grade", Tables.Get("Artifact", copy.Int("ID")).Int("Grade"))!;
    private int DrawTalent(Random dice) => dice.Pick(Tables["ArtifactSkill"], talent => talent.Int("Rate")).Id;

    /// <summary>Rounds as the client does, which sorts the board by its own sum.</summary>
    private int PowerOf(JsonObject copy)
    {
        var (row, level) = (Tables.Get("Artifact", copy.Int("ID")), copy.Int("Level"));
        // Life 1000, Attack 100, Armor 40 and level 2 make 244 + 64.6 + 10 + 130 = 448.6. Talents
        // rated 1, 2 and 3 add 600, and 1048.6 is cut to 1048. The sum stays a float until that
        // last step.
        var power = Attribute("Life") * 0.244f + 2 * Attribute("Attack") * 0.323f + 2 * Attribute("Armor") * 0.125f + level * 65;
        return (int)copy.Array("Skill").Aggregate(power, (sum, talent) => sum + 100 * Tables.Get("ArtifactSkill", talent.AsLong()!.Value).Int("Rating"));

        // The first number is the value at level 0, the second what each level adds.
        float Attribute(string name) => (float)row.Numbers(name)[0] + (float)row.Numbers(name)[1] * level;
    }
}
