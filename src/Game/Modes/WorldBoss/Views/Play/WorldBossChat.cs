/*
 * Shows the latest messages of the world boss channel in a fixed set of labels and sends what is
 * typed. On being enabled it subscribes, draws what the client already holds, then asks for the
 * history. A new socket connection asks for the history again.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The last words of the boss's room, and a field to add some.</summary>
public class WorldBossChat : ChatBase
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
        // Element 0 of latest goes to the bottom label: with four labels, label 3 takes element 0
        // and label 0 takes element 3. Missing messages leave the upper labels blank.
        foreach (var (index, label) in lines.Index())
            label.Value = latest.ElementAtOrDefault(lines.Length - 1 - index) is { } line ? $"{line.Player.Nickname}：{line.Msg}" : "";
    }

    public void Send()
    {
        if (!MaySpeak()) return;
        // Spaces inside the text go too, so "a b" is sent as "ab".
        string text = inputChat.Value.Replace(" ", "");
        if (text.Length == 0) TextTip.Show("发送的内容为空，请先输入");
        else SendMsg(new ChatMsg { Msg = text }, null);
    }

    public override void SendMsg(ChatMsg msg, Action<bool>? onDone)
    {
        if (msg.Msg.Length == 0 && msg.hrefList.Count == 0)
        {
            TextTip.Show("请输入内容");
            return;
        }
        Client.Chat.WorldBossChat.SendMsg(msg, success =>
        {
            // The field is cleared on success alone, so a refused text can be sent again.
            if (success && this.Exists()) inputChat.Value = "";
            onDone?.Invoke(success);
        });
    }
}
