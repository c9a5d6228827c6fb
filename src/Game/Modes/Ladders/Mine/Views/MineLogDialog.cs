namespace GameUI;

using Engine;
using GameClient;

/// <summary>What has happened around the player's spots, under the heading of each day.</summary>
public class MineLogDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MineLog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Mine/MineLogDialog"]);

    public LoopListContent content;
    private List<MineLog> logs = [];

    public static void Show(List<MineLog> listLogs) => UI.Dialog.ShowWith<MineLogDialog>(ThisInfo, dialog => dialog.logs = listLogs);

    public override void SetData() => content.ShowLog(logs, log => log.Time);
}

/// <summary>A log, or the date of those below it.</summary>
public class MineLogItem : BaseLoopListItem
{
    public Text labLog, labDate;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        labDate.Value = data is DateTime day ? $"{day.Month}月{day.Day}日" : "";
        labLog.Value = data is MineLog log ? $"【{log.Time.ToDateTime():HH:mm:ss}】{log.GetDescription()}" : "";
    }
}
