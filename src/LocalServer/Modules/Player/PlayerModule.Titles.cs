namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal enum TitleBoard { Arena = 1, Level, Power, Adventure }

/// <summary>The boards of level and power, and the titles that go with places on a board. Each has one holder at a time.</summary>
internal sealed partial class PlayerModule
{
    private sealed record TitleHolder(string Id);

    /// <summary>The titles that he has lost since his login, each with the name of who took it.</summary>
    private sealed class Robberies { public Dictionary<int, string> Robbers { get; set; } = []; }

    public override void OnLogin(Player me)
    {
        if (World.Read<Robberies>(me.Id) is not null) World.Remove<Robberies>(me.Id);
    }

    internal void RetellRobberies(Player me)
    {
        foreach (var (title, robber) in World.Read<Robberies>(me.Id)?.Robbers ?? [])
            if (me.Amount(title) == 0) me.Push("Player.TitleRob", title, robber);
    }

    public void SyncBattlePower(Player me, int power) => me.Power = me.BelievedPower(power);

    public JsonArray GetBattlePowerBoard(Player me, int power)
    {
        SyncBattlePower(me, power);
        return [null, World.Board(ScoreOn(TitleBoard.Power))];
    }

    public JsonArray GetLeaderBoard(Player me) => [null, World.Board(ScoreOn(TitleBoard.Level), (card, row) => row["Exp"] = card.Score("Exp"))];

    /// <summary>Everybody is on the boards of level and power, also with nothing.</summary>
    private static Func<Card, long> ScoreOn(TitleBoard board) => board switch
    {
        TitleBoard.Arena => card => card.Score("Arena"),
        TitleBoard.Level => card => card.Score("Exp") + 1,
        TitleBoard.Power => card => card.Power + 1L,
        _ => card => card.Score("Campaign"),
    };

    private static string TitlesOf(TitleBoard board) => board switch
    {
        TitleBoard.Arena => "Player.ArenaTitleRob_",
        TitleBoard.Level => "Player.LevelTitleRob_",
        TitleBoard.Power => "Player.PowerTitleRob_",
        _ => "Player.AdventureTitleRob_",
    };

    [Needs("LeaderBoard")]
    public JsonArray TitleRob(Player me, TitleBoard board, int place)
    {
        Check.That(World.Ranking(ScoreOn(board)).FindIndex(card => card.Id == me.Id) is >= 0 and var index && index + 1 == place, "排名已经变化！");
        var named = Tables.Find("Misc", "Key", TitlesOf(board) + place) ?? throw new Refusal("该名次没有称号！");
        var title = Tables.Item(int.Parse(named.Text("Value")));
        Check.That(me.Amount(title.Id) == 0, "已经拥有该称号！");
        if (World.Read<TitleHolder>($"{title.Id}") is { } holder && World.Find(holder.Id) is { } former && former.Amount(title.Id) > 0)
        {
            former.ChangeStack(title, -1);
            // His client takes off whatever title he wears.
            former.Profile["TitleID"] = 0;
            if (!former.IsResident) former.Part<Robberies>().Robbers[title.Id] = me.Name;
            former.Push("Player.TitleRob", title.Id, me.Name);
        }
        World.Put($"{title.Id}", new TitleHolder(me.Id));
        World.Raise(Announcement.About(me, $"夺得称号“{title.Text("Name")}”"));
        return [new Receipt(me).Give(title.Id, 1).Amounts()];
    }

    public override void Populate() => LetResidentsClaim();

    public override void Plan(Agenda agenda) => agenda.Habit(seconds: 600, _ => LetResidentsClaim());

    /// <summary>The residents who lead take their titles, also back from a player.</summary>
    private void LetResidentsClaim()
    {
        foreach (var board in Enum.GetValues<TitleBoard>())
        {
            if (World.Ranking(ScoreOn(board)).FirstOrDefault() is not { IsResident: true } first) continue;
            int title = Misc.Int(TitlesOf(board) + 1);
            if (World.Read<TitleHolder>($"{title}")?.Id == first.Id) continue;
            var leader = World.Find(first.Id)!;
            TitleRob(leader, board, 1);
            leader.Profile["TitleID"] = title;
        }
    }
}
