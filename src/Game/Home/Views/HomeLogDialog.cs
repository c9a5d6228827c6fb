namespace GameUI;

using Engine;
using GameClient;

/// <summary>Who has been in the mansion, day by day.</summary>
public class HomeLogDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HomeLog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeLogDialog"]);

    public LoopListContent content;
    private List<HomeLog> logs = [];

    public static void Show(List<HomeLog> listLogs) => UI.Dialog.ShowWith<HomeLogDialog>(ThisInfo, dialog => dialog.logs = listLogs);

    public override void SetData() =>
        content.setData([.. logs.GroupBy(line => line.Time.ToDateTime().Date).SelectMany(day => day.Prepend<object>(day.Key))]);
}

/// <summary>A date, or a line under it.</summary>
public class HomeLogItem : BaseLoopListItem
{
    public SceneObject goTitle, goTip;
    public Text labDate, labTime, labLog;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        goTitle.Active = obj is DateTime;
        goTip.Active = obj is HomeLog;
        if (obj is DateTime day) labDate.Value = $"{day:M月d日}";
        if (obj is HomeLog line)
        {
            labTime.Value = $"【{line.Time.ToDateTime():HH:mm:ss}】";
            labLog.Value = line.GetDescription();
        }
    }
}
