/*
 * Shows the guild's own version of the confirm box: Show adds the data to TipDatas as the tip
 * opens, and Warn first sets IsFocusNo.
 */
namespace GameUI;

/// <summary>The confirm box of the guild's screens.</summary>
public class GuildNoticeTip : NoticeTip
{
    public new const string ITEM_NAME = "UI/Tip/GuildNoticeTip";
    public static new readonly BaseUIInfo ThisInfo = new(UIType.Tip_GuildNotice, [UIItemName.TIP_NOCLICKBG, ITEM_NAME]);

    public static new void Show(NoticeTipData data) => UI.Tip.ShowUI<GuildNoticeTip>(ThisInfo, _ => TipDatas.Add(data));

    public static new void Warn(NoticeTipData data)
    {
        data.IsFocusNo = true;
        Show(data);
    }

    public static new void Close() => UI.Tip.CloseUI<GuildNoticeTip>(ThisInfo);

    /// <summary>
    /// Sends the inherited closing to this class's Close, and so to its own ThisInfo.
    /// </summary>
    protected override void DoClose() => Close();
}
