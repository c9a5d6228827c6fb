/*
 * Shows a gift history that the caller has already fetched. Show stores the list in the dialog,
 * SetData passes it on with each line's time, and FriendLogItem supplies the time and the coloured
 * sentence.
 */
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

    public override void SetData() => content.ShowLog(logs, line => line.Time);
}

public class FriendLogItem : LogListItem<FriendLog>
{
    protected override (long, string) Read(FriendLog line) => (line.Time, line.GetDescription(UIData.Get16Color(UIData.ComDarkGreen)));
}
