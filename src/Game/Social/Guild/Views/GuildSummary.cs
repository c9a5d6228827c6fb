namespace GameUI;

using Engine;
using GameClient;

/// <summary>The head of the members' menus: the guild's picture, numbers and notice.</summary>
public class GuildSummary : Component
{
    public Image sprIcon;
    public Text txtLevel, txtMemberAmount, txtID, txtNotice;

    public void SetData(GuildInfo info)
    {
        sprIcon.Show(info.Crest);
        txtLevel.Value = $"聚义厅 Lv：{info.Level}";
        txtMemberAmount.Value = $"帮会成员：{info.CurrentMembers}/{info.MembersLimit}";
        txtID.Value = $"帮会ID：{info.ID}";
        txtNotice.Value = info.Notice;
    }
}
