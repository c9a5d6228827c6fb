namespace GameUI;

using Engine;
using GameClient;

/// <summary>What was given and received, day by day.</summary>
public class FriendLogDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_FriendLog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Friend/FriendLogDialog"]);

    public LoopListContent content;
    private List<FriendLog> logs = [];

    public static void Show(List<FriendLog> listLogs) => UI.Dialog.ShowWith<FriendLogDialog>(ThisInfo, dialog => dialog.logs = listLogs);

    public override void SetData() =>
        content.setData([.. logs.GroupBy(line => line.Time.ToDateTime().Date).SelectMany(day => day.Prepend<object>(day.Key))]);
}

/// <summary>A date, or a line under it.</summary>
public class FriendLogItem : BaseLoopListItem
{
    public SceneObject goTitle, goTip;
    public Text labDate, labTime, labLog;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        goTitle.Active = obj is DateTime;
        goTip.Active = obj is FriendLog;
        if (obj is DateTime day) labDate.Value = $"{day:M月d日}";
        if (obj is not FriendLog line) return;
        labTime.Value = $"【{line.Time.ToDateTime():HH:mm:ss}】";
        labLog.Value = line.GetDescription(UIData.Get16Color(UIData.ComDarkGreen));
    }
}
