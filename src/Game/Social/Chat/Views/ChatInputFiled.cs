namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>The row that all channels are written in. Whatever is sent, by whichever button, passes <see cref="MaySpeak"/>.</summary>
public class ChatInputFiled : Component
{
    public InputField InputField;
    public Tween twrAttachAnimator;

    /// <summary>Where the picker opens beside the chat, this makes room for it.</summary>
    public Tween twnAside;
    public ChatAttachInputPanel panelAttach;
    public EmojiButton btnEmoji;

    [State] public ChatBase? currentChat { get; private set; }

    /// <summary>Without a channel the row is gone.</summary>
    public void WriteTo(ChatBase? chat)
    {
        currentChat = chat;
        Host.Active = chat is not null;
        if (panelAttach.Host.Active) ShowAttach(false);
    }

    public void BtnShowAttach() => ShowAttach(!panelAttach.Host.Active);

    public void ShowAttach(bool isOpen)
    {
        twrAttachAnimator.Play(isOpen);
        twnAside.Play(isOpen);
        panelAttach.Host.Active = isOpen;
        if (!isOpen) return;
        btnEmoji.Close();
        panelAttach.Open();
    }

    public void BtnSend()
    {
        if (!MaySpeak()) return;
        // Who has a keyboard types on. A remote control goes on to other controls.
        if (!FocusManager.Ins.Enable) UiInput.Select(InputField.Host);
        string text = InputField.Value.Replace(" ", "");
        if (text.Length == 0) TextTip.Show("发送的内容为空，请先输入");
        else if (HasWaited())
            currentChat!.SendMsg(new ChatMsg { Msg = text }, success =>
            {
                if (success && this.Exists()) InputField.Value = "";
            });
    }

    public bool MaySpeak() => currentChat?.MaySpeak() == true;

    public bool HasWaited()
    {
        long left = currentChat is WorldChat ? Client.Chat.PublicChat.SecondsToWait : 0;
        if (left > 0) TextTip.Show($"请过{left}秒后发言");
        return left == 0;
    }

    internal static bool IsOpen(SystemFunc? func)
    {
        if (func is not { Unlocked: false, IsVIPFunc: true }) return func.CheckUnlocked();
        NoticeTip.Show(new($"{func.Description}，是否前往充值？", () => DiamondDialog.Show()));
        return false;
    }
}
