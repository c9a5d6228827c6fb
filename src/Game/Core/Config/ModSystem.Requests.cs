/*
 * Sends the requests that the system module makes for the whole client. Game requests are queued
 * through Client.DataPack, or by the modules that SyncAll calls, and their results come back later
 * in callbacks; only the device report goes over plain HTTP with a form. SyncAll depends on its
 * order of calls, since its completion is registered partway through the list. The clock it uses
 * for its timer comes from the other part of the class.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>What the system module asks of the servers for itself and on behalf of everybody.</summary>
public partial class ModSystem
{
    /// <summary>
    /// Brings every feature up to date after entering a server. The completion waits for the requests of the first half.
    /// </summary>
    public void SyncAll(Action<bool>? onDone = null)
    {
        // In TV mode the batch runs without the waiting display; the timer at the end of the
        // method turns it on again.
        Client.Network.IsShowWaiting = !Client.Config.IsTVMode;
        Client.Chat.Trumpet.GetNowMsg();
        Client.SignIn.RefreshSignIn();
        Client.Altar.RefreshAllAltars();
        Client.Shop.CheckAllShopsAutoRefresh();
        Client.Mailbox.CheckNewMail();
        Client.Guild.QueryNewRequest();
        Client.Activity.QueryActivity();
        Client.Carnival.GetCarnival();
        Client.LimitHero.QueryLimitHero();
        Client.Friend.InitMyFriends(true);
        // Chat history is asked for in the blacklist's callback, so it follows that answer. The
        // callback ignores its argument.
        Client.Friend.InitMyBlackFriends(true, _ => Client.Chat.GetHistoryMessage());
        Client.ActivityShop.QueryShop(_ => Client.ActivityShop.CheckAllShopsAutoRefresh());
        Client.Mall.QueryLuckyOne();
        Client.Turntable.GetTurntable();
        Client.Chest.RefreshAllChests();
        // The place of this line matters: a request moved from above it to below is no longer
        // waited for by onDone.
        Client.DataPack.AddCallBack(onDone);
        Client.Bag.CheckItem();
        Client.Artifact.Check();
        Client.Arena.GetLeaderBoard();
        Client.Arena.SyncTotalBattlePower();
        Client.Arena.RefreshDefenceTeam();
        Client.Leaderboard.GetTotalBattlePowerBoard();
        Client.Leaderboard.GetPlayerLevelLeaderBoard();
        Client.Me.SyncPlayerLevel();
        Client.Me.SyncTotalBattlePower();
        Client.Campaign.CheckOnlineRewardAmount();
        Client.Campaign.ResetAdventureValue();
        Client.LimitTimeTask.UpdateInfo();
        Client.Mall.QueryPackage(false);
        Client.Campaign.RefreshOnlineReward();
        Client.Player.CheckMonthCard();
        Client.Mine.RefreshDefenceTeam();
        Client.Glory.RefreshDefenceTeam();
        // Runs in every mode. The time is an absolute stamp in server seconds, so at 1000 it is
        // due at 1002.
        Client.Timer.AddTimer(NowTimeStamp + 2, () => Client.Network.IsShowWaiting = true);
    }

    /// <summary>Tells the backend that the game runs on this device. The game goes on whatever comes of it.</summary>
    public void DeviceActive()
    {
        // The values come from ModConfig, so InitConfig must have run first.
        var form = new WebForm();
        form.AddField("access", Client.Config.Channel);
        form.AddField("ptype", Client.Config.PType);
        form.AddField("spID", Client.Config.SubPackID);
        form.AddField("dvID", Client.Config.DeviceID);
        form.AddField("osID", Client.Config.Platform);
        form.AddField("vID", Client.Config.VersionCode);
        HttpManager.SimplePost(Client.Config.DeviceURL, form, (error, _) =>
        {
            if (error is not null) Log.Error("Device active error : " + error);
        });
    }

    /// <summary>The completion gets the request's success, what became of the code, and what it brought.</summary>
    public void UseRewardCode(string rewardCode, Action<bool, RewardCodeState, List<RewardItemInfo>?>? onDone) =>
        Client.DataPack.RequestValue("System", "UseRewardCode", [rewardCode], reply =>
        {
            // The first element of the reply decides the rest: the other two are read only on
            // Success, and any other state gives an empty list.
            var state = reply[0].AsEnum<RewardCodeState>();
            var items = state == RewardCodeState.Success ? Client.Bag.TakeIn(reply[1], reply[2]) : [];
            // Sent for refused codes too; on success it follows TakeIn, so listeners run after the
            // items are taken in.
            Client.EventMgr.SendEvent(EventEnum.System_UseRewardCode);
            // This pair reaches the completion as outcome, but a failed request reports NotExist
            // instead of its state.
            return (state, items);
        }, (success, outcome) => onDone?.Invoke(success, success ? outcome.state : RewardCodeState.NotExist, outcome.items));

    /// <summary>
    /// No reply is read here; onDone learns only success or failure. A null message is passed on as
    /// it is.
    /// </summary>
    public void ReportPlayer(string playerId, string reportStr, string? message, Action<bool>? onDone) =>
        Client.DataPack.AddPack("System", "ReportPlayer", [playerId, reportStr, message], onDone);

    /// <summary>
    /// May be null, and a result alone doesn't mean the function is open: TaskChecker.IsShow tests
    /// Unlocked as well.
    /// </summary>
    public SystemFunc? GetRewardCodeFunc() => Client.FuncMgr.GetFunc("RewardCode");
    public SystemFunc? GetUserCenterFunc() => Client.FuncMgr.GetFunc("UserCenter");
    public SystemFunc? GetReportPlayerFunc() => Client.FuncMgr.GetFunc("ReportPlayer");
}
