namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.UI;

/// <summary>An activity that the server has set up.</summary>
public class ActivityInfo : ActivityInfoBase
{
    /// <summary>The screen that it points to.</summary>
    public string GotoViewName { get; init; } = "";
    public string GotoViewArgs { get; init; } = "";
    public DownloadTexture? DetailPic { get; init; }

    /// <summary>By their numbers, in the server's order.</summary>
    public Dictionary<int, TaskInfo> TaskList { get; } = [];

    public ActivityInfo(JObject json)
    {
        InitInfo(json);
        Type = json["Type"].OptEnum(ActivityType.Normal);
        IsRead = json["IsRead"].OptBool();
        ExecLua();
        if (IsShowInMenu) NotifyMark.SetParentNotify(Client.Activity.GetNotifyMark(ShowType));
    }

    public string GetGotoViewArgs() => GotoViewArgs;

    public void Read()
    {
        if (IsRead) return;
        IsRead = true;
        CheckNotify();
        Client.Activity.SaveIndex();
    }
}
