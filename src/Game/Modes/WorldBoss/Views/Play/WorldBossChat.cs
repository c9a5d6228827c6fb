namespace GameUI;

using Engine;
using GameClient;

/// <summary>The last words of the boss's room, and a field to add some.</summary>
public class WorldBossChat : Component
{
    /// <summary>From the top; the newest line is the lowest.</summary>
    public Text[] lines;
    public InputField inputChat;

    protected override void OnEnabled()
    {
        this.ListenWhileShown(Refresh, EventEnum.Chat_OnWorldBossMsg);
        this.ListenWhileShown(FetchHistory, EventEnum.System_WsClientConnected);
        Refresh();
        FetchHistory();
    }

    private static void FetchHistory() => Client.Chat.WorldBossChat.GetMsg(ModChat.Telling(EventEnum.Chat_OnWorldBossMsg));

    private void Refresh()
    {
        var latest = Client.Chat.WorldBossChat.GetLatestMsg(lines.Length);
        foreach (var (index, label) in lines.Index())
            label.Value = latest.ElementAtOrDefault(lines.Length - 1 - index) is { } line ? $"{line.Player.Nickname}：{line.Msg}" : "";
    }

    public void Send()
    {
        bool isFiltered = false;
        if (Client.Login.Info.CanSpeak) SendMsg(new ChatMsg { Msg = Client.Words.Filter(inputChat.Value.Trim(), ref isFiltered) }, null);
        else TextTip.Show("您已被禁言！");
    }

    public void SendMsg(ChatMsg msg, Action<bool>? onDone)
    {
        if (msg.Msg.Length == 0)
        {
            TextTip.Show("请输入内容");
            return;
        }
        Client.Chat.WorldBossChat.SendMsg(msg, success =>
        {
            if (success && this.Exists()) inputChat.Value = "";
            onDone?.Invoke(success);
        });
    }
}
