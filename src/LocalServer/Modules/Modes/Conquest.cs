namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The conquest: stages guarded by other players' teams. The wounds of both sides stay until the player resets it.</summary>
internal sealed class Conquest : Module
{
    private const int GuardPlaces = 6, Candidates = 3;

    /// <summary>The guards of the first and of the last stage, against the player's five best heroes. Wounds add up, so most are well below him.</summary>
    private const double WeakestShare = 0.52, StrongestShare = 0.6;

    /// <summary>From this level on, gems, mantras and artifacts add ever more that <see cref="Strength"/> doesn't count. The guards keep up.</summary>
    private const int VeteranLevel = 60;
    private const double RisePerLevel = 0.004;

    private enum StageState { UnPass, Passed, Rewarded }

    private sealed class ConquestStage
    {
        public StageState State { get; set; }

        /// <summary>As he was when the stage was reached.</summary>
        public JsonObject Guard { get; set; } = [];

        public double[] Damage { get; set; } = new double[GuardPlaces];
    }

    private sealed class ConquestClimb
    {
        /// <summary>Those that he has reached, the first first.</summary>
        public List<ConquestStage> Stages { get; set; } = [];

        /// <summary>The share of his life that each hero has lost.</summary>
        public Dictionary<long, double> Wounds { get; set; } = [];
    }

    private sealed record ConquestFight(int Stage, long[] Team);

    private int StageCount => Tables["Conquest"].Length;

    [Needs("Conquest")]
    public JsonArray GetState(Player me)
    {
        // Who looks at the tower isn't fighting.
        Concede(me);
        return [me.Part<ConquestClimb>().Wounds.ToJson(wound => new JsonArray(wound.Key, wound.Value)), Describe(me, Reach(me))];
    }

    [Needs("Conquest")]
    public JsonArray ResetConquest(Player me)
    {
        var climb = me.Part<ConquestClimb>();
        Check.That(climb.Stages is not [.., { State: StageState.Passed }], "请领取当前关卡奖励！");
        var resets = me.CountToday("ConquestTimes", me.VipRow.Int("LimitResetConquest"));
        climb.Stages = [];
        climb.Wounds = [];
        me.DropFight<ConquestFight>();
        return [resets, Describe(me, Reach(me))];
    }

    [Needs("Conquest")]
    public JsonArray GetNextConquest(Player me, int id)
    {
        Check.That(id < Reach(me), "当前关卡未通关！");
        return [Describe(me, id + 1)];
    }

    [Needs("Conquest")]
    public JsonArray GetPrevConquest(Player me, int id) => [Describe(me, id - 1)];

    [Needs("Conquest")]
    public void Start(Player me, int id, JsonArray ids)
    {
        Concede(me);
        Check.That(StageOf(me, id).State == StageState.UnPass, "当前层数不可进入");
        var team = me.Fighters(ids);
        var (wounds, level) = (me.Part<ConquestClimb>().Wounds, Misc.Int("Conquest.HeroRequireLevel"));
        Check.That(team.All(hero => me.Hero(hero).Int("Level") >= level), $"英雄等级需达到{level}级");
        Check.That(team.All(hero => wounds.GetValueOrDefault(hero) < 1), "该英雄已阵亡，请选择其他英雄！");
        me.BeginFight(new ConquestFight(id, team));
    }

    /// <summary>The next copy with his number begins unhurt.</summary>
    internal void Forget(Player me, long hero)
    {
        // First, since a fight that he has left open would count the next copy with his number among the fallen.
        Concede(me);
        me.Part<ConquestClimb>().Wounds.Remove(hero);
    }

    /// <summary>A fight that was left without a report is lost, and so are those who fought.</summary>
    private static void Concede(Player me)
    {
        if (me.RunningFight<ConquestFight>() is not { } fight) return;
        me.DropFight<ConquestFight>();
        foreach (var hero in fight.Team) me.Part<ConquestClimb>().Wounds[hero] = 1;
    }

    public void Win(Player me, int id, JsonArray wounds)
    {
        var stage = End(me, id, wounds);
        Strength.CheckWin(me, Strength.OfTeam(stage.Guard, Tables));
        stage.State = StageState.Passed;
        Array.Fill(stage.Damage, 1);
    }

    public void Fail(Player me, int id, JsonArray wounds, double[] guardDamage)
    {
        var stage = End(me, id, wounds);
        foreach (var (place, share) in guardDamage.Take(GuardPlaces).Index()) stage.Damage[place] = Math.Clamp(share, 0, 1);
    }

    public JsonArray GetReward(Player me, int id)
    {
        var (stage, row) = (StageOf(me, id), Tables.Get("Conquest", id));
        Check.That(stage.State == StageState.Passed, stage.State == StageState.UnPass ? "当前关卡未通关！" : "该关卡奖励已领取");
        stage.State = StageState.Rewarded;
        var receipt = new Receipt(me).Give(ItemType.Gold, row.Int("Gold")).Give(ItemType.ConquestCoin, row.Int("ConquestCoin")).Give(row.Pairs());
        return [receipt.Lines, receipt.Amounts()];
    }

    private static ConquestStage StageOf(Player me, int id) => Check.At(me.Part<ConquestClimb>().Stages, id - 1);

    /// <param name="wounds">[hero, lost share] or null for each place; only those who fought count.</param>
    private static ConquestStage End(Player me, int id, JsonArray wounds)
    {
        var fight = me.EndFight<ConquestFight>();
        Check.That(fight.Stage == id, "战斗尚未开始！");
        foreach (var wound in wounds.OfType<JsonArray>())
            if (wound is [var hero, var lost] && hero.AsLong() is { } heroId && fight.Team.Contains(heroId) && lost.AsNumber() is { } share)
                me.Part<ConquestClimb>().Wounds[heroId] = Math.Clamp(share, 0, 1);
        return StageOf(me, id);
    }

    /// <summary>The first stage whose chest he hasn't taken, or the last. It gets its guard when he comes to it.</summary>
    private int Reach(Player me)
    {
        var stages = me.Part<ConquestClimb>().Stages;
        if (stages.Count < StageCount && stages is [] or [.., { State: StageState.Rewarded }]) stages.Add(new() { Guard = DrawGuard(me, stages) });
        return stages.Count;
    }

    /// <summary>Somebody new who is about as strong as the next stage wants. Alone in the world, he meets himself.</summary>
    private JsonObject DrawGuard(Player me, List<ConquestStage> below)
    {
        var height = below.Count / (StageCount - 1.0);
        var strength = Strength.OfBestTeam(me) * (1 + RisePerLevel * Math.Max(0, me.Level - VeteranLevel));
        var wanted = strength * double.Lerp(WeakestShare, StrongestShare, height * height);
        var met = below.Select(stage => stage.Guard.Text("ID")).ToHashSet();
        var nearest = World.Cards.Where(card => card.Id != me.Id && card.Power > 0)
            .OrderBy(card => met.Contains(card.Id)).ThenBy(card => Math.Abs(card.TeamPower - wanted)).Take(Candidates).ToList();
        return (nearest.Count == 0 ? me : World.Look(Dice.Pick(nearest).Id)!).AsOpponent("Arena");
    }

    private static JsonObject Describe(Player me, int id)
    {
        var stage = StageOf(me, id);
        var guard = stage.Guard.Copy();
        guard["Damage"] = stage.Damage.ToJson(share => share);
        return new() { ["ID"] = id, ["State"] = (int)stage.State, ["EnemyInfo"] = guard };
    }
}
