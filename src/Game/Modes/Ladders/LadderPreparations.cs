/*
 * Decides, for each ladder, which team the fight preparation starts from and what confirming it
 * does. DefencePreparation only saves the team through the function it is given. ArenaPreparation
 * keeps the team on the device and starts a fight if an enemy is chosen, and MinePreparation
 * starts one for the current spot.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Data.Json;

/// <summary>A team that is only stored: it fights when somebody comes.</summary>
public class DefencePreparation(TeamInfo? stored, Action<TeamInfo, Action<bool>?> save) : FightPreparation
{
    public override List<HeroInfo> GetHeros() => Client.Me.GetMyHeros();
    public override TeamInfo CopyTeam() => CopyOrCampaign(stored);

    public override void Confirm(TeamInfo team) => save(team, Completion.OnSuccess(Leave));

    internal static void Leave()
    {
        // The answer may come after the player has moved on, and another menu must not be closed.
        if (UI.Dialog.CurrentMenu == UIType.Menu_FightPrepare) UI.Dialog.CloseUI();
    }
}

/// <summary>The arena's attackers, whom only this device remembers.</summary>
public class ArenaPreparation : FightPreparation
{
    /// <summary>
    /// Made of player and server, so that accounts on one device keep separate teams.
    /// </summary>
    private static string Key => "ArenaBattle" + Client.Me.PlayerID + Client.Network.NowServer?.UUID;

    public override string ConfirmText => StartsFight;
    public override List<HeroInfo> GetHeros() => Client.Me.GetMyHeros();

    public override TeamInfo CopyTeam() =>
        JObject.OptParse(Preferences.GetText(Key), null) is { } stored ? new(new TeamInfo(stored)) : base.CopyTeam();

    public override void Confirm(TeamInfo team)
    {
        Client.Arena.SetBattleTeam(team);
        Preferences.SetText(Key, team.ToJsonStrWithHeroID());
        if (ArenaBoard.EnemyInfo is { } enemy) Client.Arena.StartGame(enemy, Completion.OnSuccess(PlayStartSound));
    }
}

/// <summary>Who robs or takes the spot that was looked at last. Those who take it stay to defend it.</summary>
public class MinePreparation : FightPreparation
{
    public override List<HeroInfo> GetHeros() => Client.Me.GetMyHeros();
    public override TeamInfo CopyTeam() => CopyOrCampaign(Client.Mine.BattleTeam);

    public override void Confirm(TeamInfo team)
    {
        if (Client.Mine.CurrentMine is not { } spot) return;
        Client.Mine.SetBattleTeam(team);
        // Chosen before the start, because taking a free spot makes it occupied by the time the
        // callback runs.
        var onStarted = Completion.OnSuccess(spot.IsOccupied ? PlayStartSound : OnTaken);
        // Those who occupy become the defenders, so their team is saved first, and the fight
        // starts only if that succeeds.
        if (spot.OperationType == MineOperationType.Occupy) Client.Mine.SaveTeam(team, Completion.OnSuccess(() => spot.StartGame(onStarted)));
        else spot.StartGame(onStarted);
    }

    private static void OnTaken()
    {
        TextTip.Show("成功占领该矿");
        DefencePreparation.Leave();
    }
}
