namespace GameUI;

using Engine;
using GameClient;

/// <summary>The friends who have a mansion.</summary>
public class HomeFriendBoard : HomeScreen
{
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_HomeFriend, "HomeFriendBoard");

    public LoopListContent lpContent;

    public static void Show()
    {
        if (Client.Friend.GetFunc().CheckUnlocked()) Client.Friend.Reload(() => UI.Dialog.ShowUI<HomeFriendBoard>(ThisInfo));
    }

    protected override void Draw(HomeInfo home) => lpContent.setData([.. Client.Friend.GetFriendList().Where(friend => friend.HaveHome)]);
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
        if (home is not null) HomeBoard.Show(home);
    });
}
