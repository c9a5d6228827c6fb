/*
 * Show stores the caller's list in the dialog, and SetData gives it to the loop list with each
 * entry's Time as the key. GuildLogItem turns one entry into that time and a description.
 */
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
        content.ShowLog(logs, log => log.Time);
    }
}

public class GuildLogItem : LogListItem<GuildLog>
{
    public Color nameColor;

    /// <summary>
    /// The description carries its own colour code, made from nameColor.
    /// </summary>
    protected override (long, string) Read(GuildLog log) => (log.Time, log.GetDescription(UIData.Get16Color(nameColor)));
}
