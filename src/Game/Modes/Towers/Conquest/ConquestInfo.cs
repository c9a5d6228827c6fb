/*
 * Keeps one stage's guard and chest state, and carries the fight to the server and back. StartGame
 * reads the team that SetTeam has put into ModConquest, so that call must come first; GameWin or
 * GameFail then reports the wounds. State goes from UnPass to Passed to Rewarded in the reply
 * handlers, and GetReward turns away any state but Passed.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum ConquestState { UnPass, Passed, Rewarded }

/// <summary>A stage with its guard, and the map of the fight against him. Only its chest pays.</summary>
public class ConquestInfo(JObject json) : DuelMapInfo(Client.Conquest.GetConquestData(json["ID"].AsInt())!)
{
    public new ConquestData Data => (ConquestData)base.Data;
    public ConquestState State { get; private set; } = json["State"].OptEnum(ConquestState.UnPass);
    public ConquestEnemy EnemyPlayer { get; } = PlayerInfo.Read<ConquestEnemy>(json["EnemyInfo"]);
    public override Opponent Opponent => EnemyPlayer;

    /// <summary>Unlike the other duels, this one can be fought by hand.</summary>
    public override bool CanAutoFight => true;

    public bool CanGetReward => State == ConquestState.Passed;
    public bool IsFirst => Data.MapID == 1;
    /// <summary>
    /// Holds only while the stages are numbered from 1 without gaps: with 30 rows, stage 30 is the
    /// last.
    /// </summary>
    public bool IsLast => Data.MapID == Conquest.ConquestCount;

    private static ModConquest Conquest => Client.Conquest;

    public override void StartGame(Action<bool>? onDone = null)
    {
        if (Conquest.Team.Leader is null)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Conquest", "Start", [Data.MapID, Conquest.Team.ToIDArray()], _ =>
        {
            InitEnemy();
            Enter(GameMode.Conquest, Conquest.Team);
            Client.EventMgr.SendEvent(EventEnum.Game_Conquest_Start);
        }, onDone);
    }

    public override void GameWin(Action<bool>? onDone) => Client.DataPack.Request("Conquest", "Win", [Data.MapID, Conquest.GetTeamDamage()], _ =>
    {
        State = ConquestState.Passed;
        // Fills every place with 1, so each of the beaten guard's heroes has 1 - 1 = 0 life left.
        EnemyPlayer.SetDamage(1);
        Client.EventMgr.SendEvent(EventEnum.Game_Conquest_End, true);
        Client.EventMgr.SendEvent(EventEnum.Task_ChallengeConquest);
    }, onDone);

    /// <summary>
    /// Unlike a win, which leaves the guards nothing, a defeat also sends their losses, since the
    /// next try begins with them.
    /// </summary>
    public override void GameFail(Action<bool>? onDone) =>
        Client.DataPack.Request("Conquest", "Fail", [Data.MapID, Conquest.GetTeamDamage(), JArray.From(EnemyPlayer.Damage, share => share)],
            _ => Client.EventMgr.SendEvent(EventEnum.Game_Conquest_End, false), onDone);

    /// <summary>The server counts that fight as lost with all who fought, so the board must ask anew.</summary>
    public override void OnResultLost()
    {
        Conquest.ResetInfo();
        base.OnResultLost();
    }

    public void GetReward(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (!CanGetReward)
        {
            onDone?.Invoke(false, null);
            return;
        }
        Client.DataPack.RequestValue("Conquest", "GetReward", [Data.MapID], reply =>
        {
            // From here on GetConquest passes over this stage, unless it is the last.
            State = ConquestState.Rewarded;
            return Client.Bag.TakeIn(reply[0], reply[1]);
        }, onDone);
    }
}

/// <summary>Wins of the last stage.</summary>
public class ConquestFinishChecker() : CountChecker("ConquestFinish", EventEnum.Game_Conquest_End)
{
    public override string FuncName => "Conquest";

    /// <summary>
    /// The stage just won is still the current one, because its chest isn't taken yet. A lost fight
    /// sends false and counts 0.
    /// </summary>
    protected override long Count(EventEnum type, object?[] args) => args is [true, ..] && Client.Conquest.GetConquest() is { IsLast: true } ? 1 : 0;
}
