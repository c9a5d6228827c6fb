/*
 * Lists the friends who have a mansion and leads into theirs. Show reloads the friends first and
 * opens the screen from the answer; a new friend then redraws it through RefreshInfo. Draw
 * compares the owners with those last listed to choose between refreshing rows and refilling the
 * list.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The friends who have a mansion.</summary>
public class HomeFriendBoard : HomeScreen
{
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_HomeFriend, "HomeFriendBoard");

    public LoopListContent lpContent;
    /// <summary>
    /// Null until the first draw, which therefore always fills the list.
    /// </summary>
    private List<FriendInfo>? listed;

    public static void Show()
    {
        if (Client.Friend.GetFunc().CheckUnlocked()) Client.Friend.Reload(() => UI.Dialog.ShowUI<HomeFriendBoard>(ThisInfo));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        this.ListenWhileShown(RefreshInfo, EventEnum.Friend_OnNewFriend);
    }

    /// <summary>The list keeps its place unless its rows have changed.</summary>
    protected override void Draw(HomeInfo home)
    {
        var owners = Client.Friend.GetFriendList().FindAll(friend => friend.HaveHome);
        // Compares order too, so the same friends in another order fill the list again.
        if (listed?.SequenceEqual(owners) == true) lpContent.RefreshItemData();
        else
        {
            listed = owners;
            lpContent.setData([.. owners], () =>
            {
                // With a dialog above, the focus must stay there.
                if (UI.Dialog.IsOnTop(Info.Type)) lpContent.FocusFirst();
            });
        }
    }
}

public class HomeFriendItem : PlayerCell<FriendInfo>
{
    public SceneObject imgCanClean, txtCleaned;

    protected override PlayerInfo Player => info;

    public override void RefreshData()
    {
        base.RefreshData();
        txtCleaned.Active = FamilyInfo.ClearFriends.Contains(info.PlayerID);
        imgCanClean.Active = !txtCleaned.Active;
    }

    public void BtnEnterHome() => Client.Home.VisitFriend(info.PlayerID, home =>
    {
        // Without a home in the answer the player stays on the list.
        if (home is not null) HomeBoard.Show(home);
    });
}
