namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>The upper bar of the guild's menus: its name, the way out and the rules of the menu that is up.</summary>
public class GuildBoardTop : BaseItem
{
    public Text txtTitle;

    protected override void OnLateFrame() => txtTitle.Value = Client.Me.Guild?.Name ?? "";

    public void BtnClose() => GuildMenu.Current?.BtnClose();
    public void BtnShowRule() => GuildMenu.Current?.BtnShowRule();
}

/// <summary>The lower bar of the guild's menus.</summary>
public class GuildBoardBottom : BaseItem
{
    public CommonRedPoint redPointStation, redPointMember, redPointImmortal;

    protected override void OnEnabled()
    {
        redPointStation.SetData(Client.Guild.DailyRewardMark);
        redPointMember.SetData(Client.Guild.NewRequestMark);
        redPointImmortal.SetData(Client.ImmortalTask.NotifyMark);
    }

    public void ShowGuildBoard() => GuildBoard.Show();
    public void ShowGuildMemberBoard() => GuildMemberBoard.Show();
    public void ShowImmortalBoard() => ImmortalTaskBoard.Show();

    public void ShowGuildLogDialog() => RequireGuild()?.GetEventLog((state, logs) =>
    {
        if (Passes(state) && UI.Dialog.CurrentDialog != UIType.Dialog_GuildLog) GuildLogDialog.Show(logs!);
    });
}
