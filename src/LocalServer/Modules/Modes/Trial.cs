/*
 * Runs the trials level by level. Start counts a play, checks the team, rolls the chests into the
 * level's state and begins a Run. GetReward opens single chests while it lasts; End closes it,
 * opens the others that were reached and notes a win. Sweep skips the fight on a level already won
 * and pays its chests at once for gems. A level's state also holds IsWin, which opens the next
 * level of the chapter.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The trials. A start fills the level's chests anew; each is paid once, when it is opened or at the end.</summary>
internal sealed class Trial : Module
{
    private sealed record Run(int Level);

    /// <summary>He has won the levels that opened well below his own.</summary>
    public override void Furnish(Player me)
    {
        const int Margin = 10;
        if (me.IsResident) return;
        // A player of level 40 has won the levels with an EnterLevel of up to 30.
        foreach (var level in Tables["Trial"].Where(level => level.Int("EnterLevel") + Margin <= me.Level))
            StateOf(me, level.Id)["IsWin"] = true;
    }

    [Needs("Trial")]
    public void SetTeam(Player me, JsonArray team) => me.State.Object("Trial")["Team"] = me.TeamAtHome(team);

    public JsonArray Refresh(Player me, int id) => [StateOf(me, Tables.Get("Trial", id).Id).Copy()];

    [Needs("Trial")]
    public JsonArray Start(Player me, int id)
    {
        var level = Tables.Get("Trial", id);
        // The play is counted at the start, so it is spent however the trial ends.
        var mask = TakePlays(me, level, 1).Int("HeroType");
        var team = me.Fighters(me.State.Object("Trial").Array("Team"));
        // A hero's number divided by 1000 gives his HeroData row, 12 for 12345. His type must have
        // all bits of the mask: with mask 6, type 7 passes and type 4 doesn't. Mask 0 lets
        // everybody in.
        Check.That(team.All(hero => (Tables.Get("HeroData", (int)hero / 1000).Int("HeroType") & mask) == mask), "有英雄不符合试炼要求！");
        var state = StateOf(me, id);
        state["Boxs"] = FillChests(level);
        state["GotReward"] = 0;
        me.BeginFight(new Run(id));
        return [state.Copy()];
    }

    public JsonArray GetReward(Player me, int id, int index, int wave)
    {
        Check.That(me.RunningFight<Run>()?.Level == id, "战斗尚未开始！");
        var state = StateOf(me, id);
        var chests = state.Array("Boxs").Objects().ToList();
        var chest = Check.At(chests, index);
        CheckWave(me, id, wave, LastWave(chests));
        Check.That(CanOpen(chest, wave), "宝箱无法开启！");
        return Open(me, state, [chest]);
    }

    /// <param name="wave">The one that was fought last. Having come to the last of all counts as a win.</param>
    public JsonArray End(Player me, int id, int wave)
    {
        Check.That(me.EndFight<Run>().Level == id, "战斗尚未开始！");
        me.State.Object("Trial").Remove("Team");
        var state = StateOf(me, id);
        var chests = state.Array("Boxs").Objects().ToList();
        CheckWave(me, id, wave, LastWave(chests));
        if (wave == LastWave(chests)) state["IsWin"] = true;
        // Chests that GetReward has opened fail CanOpen, so they aren't paid twice.
        return Open(me, state, chests.FindAll(chest => CanOpen(chest, wave)));
    }

    [Needs("Trial.Sweep")]
    public JsonArray Sweep(Player me, int id, int times)
    {
        Check.Range(times, 1, 99);
        var level = Tables.Get("Trial", id);
        TakePlays(me, level, times);
        var state = StateOf(me, id);
        // TakePlays looks only at the level before, so the win of this one is asked for here.
        Check.That(state.Bool("IsWin"), "需要首先通关此关卡");
        var receipt = new Receipt(me).Take(ItemType.Gem, Misc.Int("Trial.GemSweepCost") * times);
        // Rolled apart from the state, whose own chests stay as they were.
        receipt.Give(ContentsOf(Enumerable.Range(0, times).SelectMany(_ => FillChests(level).Objects())));
        return [state.Copy(), receipt.Lines, receipt.Amounts(), me.Amount(ItemType.Gem)];
    }

    /// <summary>
    /// The strength asked for grows with the wave. With an EnterBattlePoint of 1000 and 5 waves,
    /// wave 2 needs 1000 * 2 / 5 = 400. Wave 0 is out of range.
    /// </summary>
    private void CheckWave(Player me, int id, int wave, int last) =>
        Strength.CheckWin(me, Tables.Get("Trial", id).Number("EnterBattlePoint") * Check.Range(wave, 1, last) / last);

    private static JsonObject StateOf(Player me, int id) => me.State.Object("Trial").Object("Info").Object(id.ToString());

    /// <summary>
    /// Max throws on an empty list, so a level needs at least one chest.
    /// </summary>
    private static int LastWave(List<JsonObject> chests) => chests.Max(chest => chest.Int("WaveCount"));
    /// <summary>
    /// The key is stored with the state and spelled the same in FillChests and Open; all three have
    /// to agree.
    /// </summary>
    private static bool CanOpen(JsonObject chest, int wave) => !chest.Bool("Opended") && chest.Int("WaveCount") <= wave;

    /// <summary>Refused unless the level is open to him today. Returns its chapter.</summary>
    private Row TakePlays(Player me, Row level, int times)
    {
        var chapter = Tables.Get("TrialChapter", level.Int("ChapterID"));
        // The day turns at the hour of DaytimeLine: were that 5, three o'clock on Monday morning
        // would still count as Sunday. DayOfWeek has Sunday as 0, which becomes 7 here, and Monday
        // becomes 1.
        var weekday = ((int)Calendar.Local(Now - Misc.Int("DaytimeLine") * Calendar.Hour).DayOfWeek + 6) % 7 + 1;
        Check.That(chapter.Ints("OpenDay").Contains(weekday), "章节今日不开启");
        Check.That(me.LevelSoon >= Math.Max(chapter.Int("RequireLevel"), level.Int("EnterLevel")), "侠士等级不足");
        var previous = Tables.Where("Trial", "ChapterID", chapter.Id).FirstOrDefault(other => other.Int("IndexInChapter") == level.Int("IndexInChapter") - 1);
        Check.That(previous is null || StateOf(me, previous.Id).Bool("IsWin"), "请先通关上个关卡");
        var limit = chapter.Int("PlayLimit") + me.VipRow.Int("Trial_Enter");
        // The levels of a chapter share one counter. A limit below 1 means that there is none.
        me.CountToday($"Trial_{chapter.Id}_Played", limit < 1 ? int.MaxValue : limit, times);
        return chapter;
    }

    /// <summary>
    /// Amounts are drawn up to Max + 1 so that Max itself can come up: 2 to 4 gives 2, 3 or 4.
    /// </summary>
    private JsonArray FillChests(Row level) => JsonNode.Parse(level.Text("Rewards"))!.AsArray().Objects().ToJson(step => new JsonObject
    {
        ["WaveCount"] = step.Int("WaveCount"),
        ["Opended"] = false,
        ["Items"] = step.Array("Rewards").Objects().ToJson(item => new Pair(item.Int("ID"), Dice.Next(item.Int("Min"), item.Int("Max") + 1)).ToJson()),
    });

    /// <summary>One line for each kind of item.</summary>
    private static IEnumerable<Pair> ContentsOf(IEnumerable<JsonObject> chests) => chests.SelectMany(chest => chest.Array("Items"))
        .GroupBy(item => (int)item![0].AsLong()!, item => (int)item![1].AsLong()!).Select(kind => new Pair(kind.Key, kind.Sum()));

    /// <summary>
    /// The chests must be the state's own nodes and not copies, or the mark would be lost and they
    /// could be opened again.
    /// </summary>
    private static JsonArray Open(Player me, JsonObject state, List<JsonObject> chests)
    {
        var receipt = new Receipt(me).Give(ContentsOf(chests));
        foreach (var chest in chests) chest["Opended"] = true;
        state.Increase("GotReward", chests.Count);
        return [state.Copy(), receipt.Lines, receipt.Amounts()];
    }
}
