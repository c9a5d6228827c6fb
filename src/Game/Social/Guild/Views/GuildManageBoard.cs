/*
 * Manages the guild on pages that share one GuildInfo. GuildMenu's RefreshInfo passes the current
 * guild to SetData, which fills the summary and the request tab, and the member list while its
 * page is active. GuildMasterTab guards the tabs at the click, and SetData moves a player off them
 * when his duty changes later. GuildModifyAnnPage sends the notice and then refreshes whichever
 * guild menu is current.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>Duties, requests, settings and the notice, a page each.</summary>
public class GuildManageBoard : GuildMenu
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildManageBoard";
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_GuildManager, ITEM_NAME);

    public GuildSummary summary;
    public GuildMemberList members;
    public Toggle togMembers;
    public GuildRequestListButton togRequests;
    public GuildMasterTab[] togMaster;

    public static void Show()
    {
        if (UI.Dialog.CurrentMenu != ThisInfo.Type) Bring(ThisInfo);
    }

    public override void BtnClose() => CloseIfOnTop();

    protected override void SetData(GuildInfo info)
    {
        summary.SetData(info);
        togRequests.SetData(info);
        // GuildMasterTab checks the duty only at a click, so a master who is replaced while such a
        // tab is on is moved here. This comes before the test of members.Host.Active, so that a
        // page activated by the switch is filled in the same pass.
        if (info.MyDuty != GuildDuty.Master && togMaster.Any(tab => tab.IsOn)) togMembers.IsOn = true;
        if (members.Host.Active) members.SetData(info);
    }
}

/// <summary>A tab that opens for the master only.</summary>
public class GuildMasterTab : Toggle
{
    public override void OnPointerClick(PointerEvent e)
    {
        // Without a guild the duty is null, which also leads to the tip.
        if (Client.Me.Guild?.MyDuty == GuildDuty.Master) base.OnPointerClick(e);
        else TextTip.Show("需要更高权限");
    }
}

public class GuildMemberManageItem : GuildMemberItem
{
    public override void OnPointerClick(PointerEvent e)
    {
        if (Member is { } member) GuildChangePostDialog.Show(member);
    }
}

/// <summary>The page on which the notice is written.</summary>
public class GuildModifyAnnPage : Component
{
    public InputField inputNotice;

    protected override void OnEnabled() => inputNotice.Value = Client.Me.Guild?.Notice ?? "";

    public void SaveGuildNotice()
    {
        // Read strips spaces and gives null for a forbidden word. An empty notice passes and is
        // sent.
        if (GuildTexts.Read(inputNotice, "文字") is not { } notice) return;
        RequireGuild()?.ChangeNotice(notice, Then(() =>
        {
            TextTip.Show("公告修改成功");
            GuildMenu.Current?.RefreshInfo();
        }));
    }
}
