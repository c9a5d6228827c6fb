namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;

public enum BuffType { VIP }

/// <summary>Skills that the server grants to the whole account, and that strengthen the player's teams.</summary>
public class ModBuff : ClientModule
{
    /// <summary>A new list after every change, so that a team keeps what it set out with.</summary>
    public List<BuffInfo> MyBuffs { get; set; } = [];

    public override void InitInfo(JObject json) => MyBuffs = GetBuffList(json["Buff"].GetArray());
    public override void ResetInfo() => MyBuffs = [];

    /// <summary>Lets VIP levels strengthen the player's heroes.</summary>
    public SystemFunc? GetVipBuffFunc() => Client.FuncMgr.GetFunc("Buff.VipBuff");

    /// <param name="json">{"ID": skill, "Level": …} for each.</param>
    public List<BuffInfo> GetBuffList(JArray? json) =>
        json?.ToList(buff => new BuffInfo(buff["ID"].AsInt()) { Level = buff["Level"].AsInt() }) ?? [];

    /// <summary>The buffs that haven't ended; null for no array.</summary>
    /// <param name="buffArr">{"EndTime": …, "Buff": "skill|level"} for each.</param>
    public List<BuffInfo>? GetTimeBuffList(JArray? buffArr)
    {
        if (buffArr is null) return null;
        List<BuffInfo> buffs = [];
        foreach (var entry in buffArr)
        {
            long end = entry["EndTime"].AsLong();
            if (end <= Client.System.NowTimeStamp || entry["Buff"].AsString().Split('|') is not [var skill, var level]) continue;
            buffs.Add(new BuffInfo(int.Parse(skill, CultureInfo.InvariantCulture)) { Level = int.Parse(level, CultureInfo.InvariantCulture), EndTime = end });
        }
        return buffs;
    }

    /// <summary>Asks for the buffs anew.</summary>
    public void UpdateBuff(BuffType type, Action<bool>? onDone = null) => Client.DataPack.Request("Buff", "UpdateBuff", [(int)type], reply =>
    {
        MyBuffs = GetBuffList(reply[0].AsArray());
        Client.EventMgr.SendEvent(EventEnum.Buff_Update);
    }, onDone);
}
