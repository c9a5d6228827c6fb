/*
 * Shows a mansion's visits through the shared log list, which gets each entry's time from here;
 * HomeLogItem turns an entry into its time and text.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Who has been in the mansion, day by day.</summary>
public class HomeLogDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HomeLog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeLogDialog"]);

    public LoopListContent content;
    /// <summary>
    /// Empty until Show hands over a list, so SetData has something to draw in any case.
    /// </summary>
    private List<HomeLog> logs = [];

    public static void Show(List<HomeLog> listLogs) => UI.Dialog.ShowWith<HomeLogDialog>(ThisInfo, dialog => dialog.logs = listLogs);

    public override void SetData() => content.ShowLog(logs, line => line.Time);
}

public class HomeLogItem : LogListItem<HomeLog>
{
    protected override (long, string) Read(HomeLog line) => (line.Time, line.GetDescription());
}
