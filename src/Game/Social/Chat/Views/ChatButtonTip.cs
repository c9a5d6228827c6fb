namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>The chat's button, which the player drags where he likes. It counts the lines that have come since he last looked.</summary>
public class ChatButtonTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/ChatButtonTip";
    private const int MostCounted = 99;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_SmallChat, [ITEM_NAME]);

    public UIFingerMove movingicon;
    public SceneObject goRedPoint;
    public Text txtNewMsgCount;

    private int newMsgCount;

    public static void Show() => UI.Tip.ShowUI<ChatButtonTip>(ThisInfo);
    public static void Close() => UI.Tip.CloseUI<ChatButtonTip>(ThisInfo);

    public void BtnShowChatBoard()
    {
        if (!movingicon.IsMoving) ChatBoard.Show(0);
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(ShowNewMsg, ChatButtonBoard.News);
        Count(0);
    }

    protected override void OnStarted() => CountUnreadTalks();

    /// <summary>It would lie over other screens and over questions, so it keeps to the fight that one watches.</summary>
    protected override void OnFrame()
    {
        movingicon.Host.Active = UI.Dialog.IsOnTop(AdventurePlayBoard.ThisInfo.Type) && NoticeTip.TipDatas.Count == 0;
        if (UI.Dialog.CurrentDialog == UIType.Dialog_ChatBoard && newMsgCount > 0) Count(0);
    }

    private void ShowNewMsg(EventEnum channel, object?[] args)
    {
        if (args.Length > 0) Count(newMsgCount + 1);
        else if (channel == EventEnum.Chat_OnPrivateMsg) CountUnreadTalks();
    }

    /// <summary>A history may hold what was counted when it was said.</summary>
    private void CountUnreadTalks() => Count(Math.Max(newMsgCount, Client.Chat.PrivateChat.GetSessionList().Count(talk => talk.HasNewMsg)));

    private void Count(int count)
    {
        newMsgCount = count;
        goRedPoint.Active = count > 0;
        txtNewMsgCount.Value = count > MostCounted ? "99+" : count.ToString();
    }
}
