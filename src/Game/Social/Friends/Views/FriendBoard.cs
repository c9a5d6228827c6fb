/*
 * Shows the friend screen and its four pages. Show loads both lists before the board opens.
 * FriendPage fills its list when the page is enabled and empties it when disabled; the pages add
 * the events on which they refill or merely redraw. Buttons that act on everybody go through
 * ForAll, which gathers the single answers into one message.
 */
namespace GameUI;

using Engine;
using GameClient;

public class FriendListName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Friend.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Friend.NotifyMark;
    public void Show() => FriendBoard.Show();
}

/// <summary>Friends, the search for more, requests and the black list. Each page fills itself when its tab shows it.</summary>
public class FriendBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Friend/FriendBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Friend, ITEM_NAME);

    public CommonRedPoint redPoint, friendRedPoint;

    public static void Show()
    {
        // The board stays closed while the function is locked or when loading fails.
        if (Client.Friend.GetFunc().CheckUnlocked()) Client.Friend.Reload(() => UI.Dialog.ShowUI<FriendBoard>(ThisInfo));
    }

    public override void SetData()
    {
        redPoint.SetData(Client.Friend.RequestMark);
        friendRedPoint.SetData(Client.Friend.FriendMark);
    }

    /// <summary>A card or a gift dialog may have changed who is what.</summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        // Fills the page found below the board again, since returning from a dialog doesn't by
        // itself enable the page anew.
        this.GetBelow<FriendPage>()?.ResetData();
    }

    public void ShowRule() => CommonRuleDialog.Show(Client.Friend.GetFunc()!);
}

public abstract class FriendPage : Component
{
    public LoopListContent friendList;

    protected static ModFriend Friends => Client.Friend;
    protected static int Limit => Client.Me.Level.Data.FriendLimit;

    protected override void OnEnabled() => ResetData();
    protected override void OnDisabled() => friendList.ClearData();
    public abstract void ResetData();

    /// <summary>Sends a request for each, and tells after the last answer for whom it has succeeded.</summary>
    protected void ForAll<T>(List<T> all, Action<T, Action<bool>> request, Action<List<T>> then)
    {
        List<T> done = [];
        // Set to the full count before the first request, so answers that come at once can't end
        // the round early. An empty list does nothing.
        int open = all.Count;
        foreach (var one in all)
            request(one, success =>
            {
                if (success) done.Add(one);
                // Of three requests with one failure, open falls 2, 1, 0, and the third answer
                // reports two successes. Nothing is reported if all failed or the page is gone.
                if (--open > 0 || done.Count == 0 || !this.Exists()) return;
                friendList.RefreshItemData();
                then(done);
            });
    }
}

public class MyFriendWindow : FriendPage
{
    public Text txtLimit;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // A new day is among them because sending depends on a daily value.
        this.ListenWhileShown(ResetData, EventEnum.Friend_OnNewFriend, EventEnum.Friend_OnDelete, EventEnum.System_OverDay);
        // These change what a row shows but not who is listed, so redrawing is enough.
        this.ListenWhileShown(friendList.RefreshItemData, EventEnum.Friend_OnReceiveGift, EventEnum.Friend_OnGiftGet, EventEnum.Friend_OnReceiveExp);
    }

    public override void ResetData()
    {
        var list = Friends.GetFriendList();
        friendList.setData([.. list]);
        txtLimit.Value = $"好友上限：{list.Count}/{Limit}";
    }

    public void BtnShowLog() => Friends.GetFriendLog(Completion.OnSuccess<List<FriendLog>>(FriendLogDialog.Show));

    public void AllSendButton()
    {
        var due = Friends.GetFriendList().FindAll(friend => friend.CanSendExp);
        if (due.Count == 0) TextTip.Show("没有可赠送" + Friends.ExpName);
        ForAll(due, (friend, done) => friend.SendExp(done), _ => TextTip.Show(Friends.ExpName + "赠送成功"));
    }

    public void AllGetButton()
    {
        // The amounts are noted beforehand, since GetExp sets ReceivedExp to 0 and the sum would
        // come out as nothing.
        var due = Friends.GetFriendList().Where(friend => friend.ReceivedExp > 0).Select(friend => (Friend: friend, Exp: friend.ReceivedExp)).ToList();
        if (due.Count == 0) TextTip.Show("没有可领取" + Friends.ExpName);
        ForAll(due, (one, done) => one.Friend.GetExp(done), got => TextTip.Show($"成功领取 {got.Sum(one => one.Exp)} 个{Friends.ExpName}"));
    }
}

public class FindFriendWindow : FriendPage
{
    public InputField inputName;

    /// <summary>
    /// Doesn't call the base, whose ResetData would merely redraw; the page starts empty and fills
    /// when the answer comes.
    /// </summary>
    protected override void OnEnabled()
    {
        inputName.Value = "";
        friendList.setData([]);
        this.ListenWhileShown(ResetData, EventEnum.Friend_OnNewFriend, EventEnum.Friend_OnDelete);
        // Suggestions leave out present friends, while a search by name shows them.
        Friends.FindRandom(Completion.OnSuccess<List<PlayerInfo>>(players => Fill(players.FindAll(player => !player.IsMyFriend))));
    }

    /// <summary>
    /// Keeps the people found and redraws their rows, as no list in ModFriend holds them.
    /// </summary>
    public override void ResetData() => friendList.RefreshItemData();

    public void FindFriendList()
    {
        bool isSensitive = false;
        // Just the flag is used; the filtered text is dropped and the input stays as typed.
        Client.Words.Filter(inputName.Value, ref isSensitive);
        if (inputName.Value.Length == 0) TextTip.Show("请输入要查找的侠士昵称或ID");
        else if (isSensitive) TextTip.Show("您输入的文字中包含敏感字符，请检查");
        else Friends.FindFriend(inputName.Value, Completion.OnSuccess<List<PlayerInfo>>(Fill));
    }

    private void Fill(List<PlayerInfo> players)
    {
        // The answer may arrive after the page was hidden and its list emptied.
        if (this.Exists() && Host.ActiveInTree) friendList.setData([.. players]);
    }
}

public class FriendRequestWindow : FriendPage
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        this.ListenWhileShown(ResetData, EventEnum.Friend_OnRequest);
    }

    /// <summary>A friend has nothing to ask for any more, but his request still waits to be decided with the others.</summary>
    public override void ResetData()
    {
        friendList.setData([.. Friends.RequestList.Where(request => !request.Player.IsMyFriend)]);
        // Counts the hidden requests too: with a single request from a present friend, neither a
        // row nor the note is shown.
        friendList.emptyNote.SetShown(Friends.RequestList.Count == 0);
    }

    /// <summary>
    /// Works on a copy, because each decision removes a request from RequestList. It includes
    /// requests that the page hides.
    /// </summary>
    public void AllAgreeButton() => ForAll([.. Friends.RequestList], (FriendRequest request, Action<bool> done) => request.Accept(done), _ => ResetData());
    public void AllRefuseButton() => ForAll([.. Friends.RequestList], (FriendRequest request, Action<bool> done) => request.Refuse(done), _ => ResetData());
}

public class BlackFriendWindow : FriendPage
{
    public Text labCount;

    public static BlackFriendWindow? instance => Newest.Of<BlackFriendWindow>();

    public override void ResetData()
    {
        // A call from outside while the page is hidden does nothing; enabling it fills it anyway.
        if (!Host.ActiveInTree) return;
        friendList.setData([.. Friends.GetBlackFriendList()]);
        labCount.Value = $"上限：{Friends.BlackListCount}/{Limit}";
    }
}
