namespace GameUI;

using GameClient;

/// <summary>The guild's tab on the main screen.</summary>
public class GuildName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Guild.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Guild.NotifyMark;

    public void Show() => GuildBoard.Show();
}
