/*
 * Shows a card with a guild's main figures, and the leaderboard row that opens it. Both draw from
 * the GuildInfo they are handed and ask the server for nothing, so the card is as old as the list
 * it was opened from.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The card of any guild.</summary>
public class GuildInfoTipDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildInfoTipDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GuildInfo, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Image spricon;
    public Text labName, labID, labRanking, labCount, labTip, txtLevel;
    private GuildInfo? info;

    public static void Show(GuildInfo info) => UI.Dialog.ShowWith<GuildInfoTipDialog>(ThisInfo, dialog => dialog.info = info);

    public override void SetData()
    {
        // Without a guild to show, the texts are left as they are.
        if (info is null) return;
        spricon.Show(info.Crest);
        labName.Value = info.Name;
        labID.Value = $"帮会ID：{info.ID}";
        labRanking.Value = $"{info.Ranking}";
        labCount.Value = $"{info.CurrentMembers}/{info.MembersLimit}";
        labTip.Value = info.Notice;
        txtLevel.Value = $"{info.Level}";
    }
}

/// <summary>A guild's row on the leaderboard.</summary>
public class GuildRankingItem : BaseLoopListItem<GuildInfo>, IPointerClick
{
    public Image sprIcon;
    public RankSeal seal;
    public Text labName, labLevel, labExp;

    protected override void Draw(GuildInfo guild)
    {
        sprIcon.Show(guild.Crest);
        labName.Value = guild.Name;
        labLevel.Value = $"等级：{UIData.StrColorDarkGreen}{guild.Level}{UIData.StrColorEnd}";
        labExp.Value = $"建设值：{UIData.StrColorDarkGreen}{guild.Level.Exp}{UIData.StrColorEnd}";
        // The place comes from the guild's record and not from the row's position, so the order of
        // the list doesn't affect it.
        seal.Show(guild.Ranking);
    }

    /// <summary>
    /// Relies on the row having been given a guild before it can be tapped.
    /// </summary>
    public void OnPointerClick(PointerEvent e) => GuildInfoTipDialog.Show(info!);
}
