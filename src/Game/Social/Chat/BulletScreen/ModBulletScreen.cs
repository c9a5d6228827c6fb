/*
 * Carries flying lines between client and server and keeps the player's switch for them. InitData
 * loads the filler texts, and InitInfo reads the switch and passes pushed world boss lines on as
 * events. GetMsg fetches the stored lines of a campaign level, while the two send methods differ
 * only in the action they name.
 */
namespace GameClient;

using Engine;
using GameClient.BulletScreen;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;
using NorPlugin.Security;

/// <summary>Lines that fly over a boss fight. Those of the campaign are kept with their second, and fly there again for whoever comes later.</summary>
public class ModBulletScreen : ClientModule
{
    private List<string> fillers = [];
    private bool isActive;

    /// <summary>When the running fight against a boss of the campaign began.</summary>
    public long FightBossTimeStamp { get; set; }

    public bool IsActive
    {
        get => isActive;
        set
        {
            isActive = value;
            // Stored under the player's ID, so each player on a device has a separate switch.
            PlayerPrefsAES.SetBool(SwitchKey, value);
        }
    }

    public string GetRandomMsg => fillers.Count == 0 ? "" : fillers[Dice.Range(0, fillers.Count)];

    private static string SwitchKey => Client.Me.PlayerID + ".BulletScreen";

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("BulletScreen");

    public override void InitData(DbAccess db) => fillers = [.. db.Rows("Barrage", row => (string)row.GetValue("Text"))];

    public override void InitInfo(JObject json)
    {
        // The key contains the player's ID, so Client.Me must be filled before this. Without a
        // stored value the switch is on.
        isActive = PlayerPrefsAES.GetBool(SwitchKey, true);
        Client.DataPack.RegisterRPC("WorldBossBulletMsg.OnMsg",
            push => Client.EventMgr.SendEvent(EventEnum.Chat_OnWorldBossBulletMsg, new BulletScreenMsg(push[0].AsObject())));
    }

    public override void ResetData() => fillers.Clear();

    /// <summary>
    /// Sorted by second for playing in order; the list can be null, so callers must test it.
    /// </summary>
    public void GetMsg(int level, Action<bool, List<BulletScreenMsg>?> onDone) => Client.DataPack.RequestValue("BulletScreen", "GetMsg", [level],
        reply => reply[0].AsArray().Select(line => new BulletScreenMsg(line.AsObject())).OrderBy(line => line.StartTime).ToList(), onDone);

    public void SendBulletScreen(BulletScreenMsg msg, Action<bool>? onDone) => Send("Insert", msg, onDone);
    public void SendWorldBossBulletScreen(BulletScreenMsg msg, Action<bool>? onDone) => Send("SendWorldBossMsg", msg, onDone);

    /// <summary>
    /// Only level, text and second are sent; sender, VIP level and type stay behind.
    /// </summary>
    private static void Send(string action, BulletScreenMsg msg, Action<bool>? onDone) =>
        Client.DataPack.AddPack("BulletScreen", action, [msg.Level, ChatMsg.Plain(msg.Content), msg.StartTime], onDone);
}
