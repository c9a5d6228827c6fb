/*
 * Turns an entry of a guild's log into a line of rich text. GuildLog keeps the JSON and reads it
 * on demand: Type picks the sentence, and GetDescription fills it with the names and numbers of
 * that kind of event, coloured by AddColor. A type without a sentence gives an empty string.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>
/// The entry's number is cast to this, so the order matters: Create is 1 and ChangeInvition 16. A
/// new type goes at the end.
/// </summary>
public enum GuildLogType
{
    Unknown, Create, ChangeNotice, ChangeSetting, MemberEnter, AcceptMember, DutyChange, MemberLeave, KickoutMember, ChangeMaster, GetReward, AddExp,
    LevelUp, ApplyMaster, ChangeName, BuildSpeed, ChangeInvition,
}

/// <summary>Something that happened in a guild.</summary>
public class GuildLog(JObject? entry)
{
    /// <summary>
    /// Indexed by the entry's Build: 2 gives 账房, while 0 gives no name, and neither does an index
    /// past the end, thanks to ElementAtOrDefault.
    /// </summary>
    private static readonly string[] Buildings = ["", "聚义厅", "账房", "厢房", "匠心阁", "演武场", "中军营"];

    private readonly JObject json = entry ?? new JObject();

    public GuildLogType Type => (GuildLogType)json["Type"].OptInt();
    public long Time => json["Time"].OptLong();

    /// <param name="color">Six hexadecimal digits, for names and values.</param>
    public string GetDescription(string color)
    {
        string guild = Client.Guild.Word, executor = AddColor(json["Executor"].OptString()), player = AddColor(json["Player"].OptString());
        string building = AddColor(Buildings.ElementAtOrDefault(json["Build"].OptInt()));
        return Type switch
        {
            GuildLogType.Create => $"{executor} 创建了{guild}。",
            GuildLogType.ChangeNotice => $"{executor} 更改了公告。",
            GuildLogType.ChangeSetting => $"{executor} 修改了设置。",
            GuildLogType.MemberEnter => $"{executor} 加入了本{guild}。",
            GuildLogType.AcceptMember => $"{executor} 同意了 {player} 的入会申请。",
            GuildLogType.DutyChange => $"{player} 的职位被 {executor} 调整为：{AddColor(GuildCallBackMsg.TitleOf((GuildDuty)json["Duty"].OptInt()))}。",
            GuildLogType.MemberLeave => $"{executor} 离开了{guild}，太遗憾了！",
            GuildLogType.KickoutMember => $"{executor} 将 {player} 踢出了{guild}。",
            GuildLogType.ChangeMaster => $"{executor} 将帮主转交给了 {player} 。",
            GuildLogType.GetReward => $"{executor} 领取了{guild}俸禄。",
            GuildLogType.AddExp => $"{executor} 为{guild}贡献了 {Number("Exp")} 点声望。",
            GuildLogType.LevelUp => $"太好了！{building}等级已经提升到 {Number("Level")} 级!",
            GuildLogType.ApplyMaster => $"{executor} 申请成为 {AddColor("帮主")}。",
            GuildLogType.ChangeName => $"{executor} 更改了{guild}名称。",
            GuildLogType.BuildSpeed => $"{executor} 为 {building} 加速升级了一次",
            GuildLogType.ChangeInvition => $"{executor} 更改了帮会邀请。",
            _ => "",
        };

        string Number(string key) => AddColor($"{json[key].OptInt()}");
        // No tags are put around an empty value, so a missing name leaves no markup behind.
        string AddColor(string? value) => string.IsNullOrEmpty(value) ? "" : $"<color=#{color}>{value}</color>";
    }
}
