namespace GameUI;

using Engine;
using GameClient;

/// <summary>What happened in the guild, under the dates of its days.</summary>
public class GuildLogDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildLogDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GuildLog, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtTitle;
    public LoopListContent content;
    private List<GuildLog> logs = [];

    public static void Show(List<GuildLog> listLogs) => UI.Dialog.ShowWith<GuildLogDialog>(ThisInfo, dialog => dialog.logs = listLogs);

    public override void SetData()
    {
        txtTitle.Value = $"{Client.Guild.Word}日志";
        content.setData([.. logs.GroupBy(log => log.Time.ToDateTime().Date).SelectMany(day => day.Prepend<object>(day.Key))]);
    }
}

/// <summary>An event, or the date above those of a day.</summary>
public class GuildLogItem : BaseLoopListItem
{
    public Text labTime, labLog, labDate;
    public SceneObject goTitle, goTip;
    public Color nameColor;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        goTitle.Active = data is DateTime;
        goTip.Active = data is GuildLog;
        if (data is DateTime date) labDate.Value = $"{date.Month}月{date.Day}日";
        if (data is not GuildLog log) return;
        labTime.Value = $"【{log.Time.ToDateTime():HH:mm:ss}】";
        labLog.Value = log.GetDescription(UIData.Get16Color(nameColor));
    }
}
