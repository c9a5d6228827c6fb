/*
 * Shows private talks in one of two states: nowSession null means the list of partners, anything
 * else the talk with that partner. OpenChatBoard switches the state, the panels and the input row,
 * then Draw fills what is visible. New private messages come back through InitData, which redraws
 * without changing the state. The list's cells open a talk through ChatBoard, or delete one and
 * have the list redrawn.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The list of partners, or the talk with one of them.</summary>
public class PersonalChat : ChatBase
{
    public ChatLines tableMsg;
    public LoopListContent content;
    public ChatInputFiled ipfInput;
    public SceneObject goChat, goPlayer, goNoTalks;
    public Text chatPlayerName;

    [State] public PrivateChatSession? nowSession { get; private set; }

    public void OpenPlayerListBoard() => OpenChatBoard(null);

    public void OpenChatBoard(PrivateChatSession? session)
    {
        nowSession = session;
        goChat.Active = session is not null;
        goPlayer.Active = session is null;
        // The row sends through the chat it is given, so it gets this one only while there is a
        // partner; null hides it.
        ipfInput.WriteTo(session is null ? null : this);
        Draw(isOpening: true);
    }

    public void InitData() => Draw(isOpening: false);

    private void Draw(bool isOpening)
    {
        if (nowSession is null)
        {
            content.setData([.. Client.Chat.PrivateChat.GetSessionList()]);
            // Tells an empty list apart, so that the note shows only when there is no talk at all.
            goNoTalks.Active = Client.Chat.PrivateChat.SessionList.Count == 0;
            return;
        }
        // A history that was fetched meanwhile has replaced the talk.
        nowSession = Client.Chat.PrivateChat.StartSession(nowSession.Player);
        chatPlayerName.Value = nowSession.Player.GetNickName();
        tableMsg.Show(nowSession.MsgList);
        // What is said in the open talk mustn't bring up the shade.
        nowSession.ReadSession(null, showWaiting: isOpening);
    }

    /// <summary>
    /// Calls onDone only on success. A refused or failed line never reports back, so a caller that
    /// clears its input there keeps the text.
    /// </summary>
    public override void SendMsg(ChatMsg msg, Action<bool>? onDone)
    {
        // Refused only if both text and links are missing; a link without words may go.
        if (msg is { Msg.Length: 0, hrefList.Count: 0 }) TextTip.Show("请输入内容");
        else if (nowSession is null) TextTip.Show("请选择侠士再发送私聊");
        else if (nowSession.Player.IsInBlackList) TextTip.Show("该好友已被你拉入黑名单，消息发送失败");
        else
            nowSession.SendMsg(msg, (success, isBlack) =>
            {
                if (success) onDone?.Invoke(true);
                else if (isBlack) TextTip.Show("消息已发出但被拒收，您已被对方加入黑名单");
            });
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(InitData, EventEnum.Chat_OnPrivateMsg);
        // Each enabling starts at the list, so whoever wants a certain talk must call
        // OpenChatBoard afterwards.
        OpenPlayerListBoard();
    }
}

/// <summary>A partner with the last thing that was said.</summary>
public class ChatPlayerItem : BaseLoopListItem<PrivateChatSession>
{
    public CommonPlayerIcon icon;
    public Text txtDetail;
    public SceneObject sprRedPoint;

    protected override void Draw(PrivateChatSession session)
    {
        icon.SetData(session.Player);
        // A talk can exist before anything is said in it; its detail stays empty.
        txtDetail.Value = session.MsgList.Last is { } last ? ChatButtonMsgItem.Summary(last.Value) : "";
        sprRedPoint.Active = session.HasNewMsg;
    }

    public void OpenChat()
    {
        if (info is not null) ChatBoard.Show(info);
    }

    public void DeleteChat()
    {
        if (info is not { } talk) return;
        // The talk is closed only after a yes, and the list is redrawn only on success and if the
        // board still exists.
        NoticeTip.Warn(new("删除对话后聊天记录清空，是否删除此对话消息？",
            () => talk.CloseSession(Completion.OnSuccess(() => ChatBoard.instance?.personal.InitData()))));
    }
}
