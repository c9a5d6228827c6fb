/*
 * Asks for the battle power board and the level board; their contents aren't read here, and
 * callers get a bool.
 */
namespace GameClient;

public class ModLeaderboard : ClientModule
{
    public NotifyMark CampaignNotify { get; } = new();

    public void GetTotalBattlePowerBoard(Action<bool>? onDone = null) => Client.DataPack.AddPack("Player", "GetBattlePowerBoard", args: [0], onDone: onDone);
    public void GetPlayerLevelLeaderBoard(Action<bool>? onDone = null) => Client.DataPack.AddPack("Player", "GetLeaderBoard", onDone: onDone);
}
