/*
 * Offers emojis, equipment, heroes, guild invitations and trumpets beside the text input. Each tab
 * fills its list when it is switched on, and a pick runs through Send, which makes a fresh line,
 * lets the caller write it and hands it to the current page. Trumpets take their own way through
 * TrumpetSetting and the trumpet manager. Invitations and trumpets belong to the world page alone.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What can be sent besides words. A pick goes out at once, as a line of its own.</summary>
public class ChatAttachInputPanel : Component
{
    public ChatInputFiled inputFiled;
    public Toggle togEmoji, togTrumpet;
    public SceneObject btnGuildInvite;
    public LoopListContent emojis, pieces, heroes;
    public TrumpetSetting trumpetSetting;

    private bool IsWorld => inputFiled.currentChat is WorldChat;
    /// <summary>
    /// Worked out anew at each use, so a click after the player has lost his rank or guild finds
    /// null, even if Open had shown the button.
    /// </summary>
    private GuildInfo? InvitingGuild => IsWorld && Client.Me.Guild is { MyDuty: >= GuildDuty.Elder } guild ? guild : null;

    public void Open()
    {
        togEmoji.IsOn = true;
        togTrumpet.Host.Active = IsWorld;
        btnGuildInvite.Active = InvitingGuild is not null;
        OnClickEmoji(true);
    }

    public void OnClickEmoji(bool isShow)
    {
        if (isShow) EmojiItem.Fill(emojis, emoji => Send(line => line.AddEmojiInfo(emoji)));
    }

    public void OnClickEquip(bool isShow)
    {
        if (isShow) pieces.setData([.. Client.Equip.allEquipList]);
    }

    public void OnClickHero(bool isShow)
    {
        if (!isShow) return;
        heroes.setData([.. Client.Me.GetMyHeros()], isIenum: false, () =>
        {
            foreach (var cell in heroes.GetItemList().OfType<HeroSendItem>()) cell.HeroSimplyItem.OnClick = card => Send(line => line.AddHeroInfo(card.info!));
        });
    }

    public void OnSendTrumpet()
    {
        if (!IsWorld || !inputFiled.MaySpeak()) return;
        if (Client.Chat.GetTrumpetFunc() is { Unlocked: false } func)
        {
            // A level can't be bought.
            NoticeTip.Show(func.IsVIPFunc ? new(func.Description, DiamondDialog.Show) : new(func.Description, 1, "确定", null));
            return;
        }
        trumpetSetting.OnSendClick((type, text, times) =>
        {
            // The wait is checked only here, when the trumpet is confirmed, since time passes
            // while the player writes it.
            if (inputFiled.HasWaited()) Client.Chat.Trumpet.AddMsg(type, text, times, null);
        });
    }

    public void OnClickGuildInvite()
    {
        if (InvitingGuild is not { } guild) return;
        // PublicChat sets lastInvite when it sends a line of this type. With an invitation at 1000
        // and an interval of 60, 30 seconds are left at 1030.
        long left = Client.Chat.PublicChat.lastInvite + Client.System.GetMiscValue<int>("Guild.InviteTimeInteval") - Client.System.NowTimeStamp;
        if (left > 0) TextTip.Show($"请{left}秒之后再发送邀请");
        else Send(line =>
        {
            line.Type = ChatMsgType.GuildInvite;
            line.Msg = guild.Invition.Length > 0 ? guild.Invition : GuildInfo.DefaultInvition;
        });
    }

    internal void Send(Action<ChatMsg> write)
    {
        if (!inputFiled.MaySpeak() || !inputFiled.HasWaited()) return;
        var line = new ChatMsg();
        write(line);
        inputFiled.currentChat!.SendMsg(line, null);
    }
}
