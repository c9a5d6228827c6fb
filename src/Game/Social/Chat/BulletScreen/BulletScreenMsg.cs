/*
 * Holds one flying line, built either from the player's own input or from the server's JSON.
 */
namespace GameClient.BulletScreen;

using NorPlugin.Data.Json;

public enum BulletMsgType { Campaign, WorldBoss }

/// <param name="Level">The campaign's map.</param>
/// <param name="StartTime">Seconds since the fight began.</param>
public record BulletScreenMsg(string PlayerID, int Level, string Content, long StartTime, int VipLevel, BulletMsgType Type)
{
    /// <summary>
    /// The time is counted from FightBossTimeStamp and never falls below 0.
    /// </summary>
    public BulletScreenMsg(MeInfo me, int level, string content, BulletMsgType type)
        : this(me.PlayerID, level, content, Math.Max(0, Client.System.NowTimeStamp - Client.BulletScreen.FightBossTimeStamp), me.VIPLevel, type) { }

    /// <summary>
    /// Missing fields fall back to defaults, so an incomplete line still loads.
    /// </summary>
    public BulletScreenMsg(JObject json) : this(json["PlayerID"].OptString(), json["Level"].OptInt(), json["Content"].OptString(),
        json["StartTime"].GetLong() ?? 0, json["VipLevel"].OptInt(), (BulletMsgType)json["Type"].OptInt())
    { }
}
