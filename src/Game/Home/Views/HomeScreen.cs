namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// A menu of a mansion. It is drawn anew whenever it comes to the top, and when a friend has been at work.
/// A visit ends with the friendship.
/// </summary>
public abstract class HomeScreen : DialogUI
{
    /// <summary>Null for the player's own.</summary>
    private HomeInfo? visited;

    protected HomeInfo? homeInfo => visited ?? Client.Home.Info;

    protected static BaseUIInfo Describe(UIType type, string name, bool isNotCloseClear = false) =>
        BaseUIInfo.Menu(type, "UI/Dialog/Home/" + name, hasBorder: false, isNotCloseClear);

    protected static void Open<T>(BaseUIInfo screen, HomeInfo home) where T : HomeScreen =>
        UI.Dialog.ShowWith<T>(screen, board => board.visited = home.IsMy ? null : home);

    /// <summary>The player's own mansion; if he can't go there, he is told why.</summary>
    protected static HomeInfo? Own(SystemFunc? func)
    {
        if (!func.CheckUnlocked()) return null;
        if (!Client.Home.IsOpen) TextTip.Show("需要首先创建家园");
        return Client.Home.Info;
    }

    protected override void OnEnabled() =>
        this.ListenWhileShown(RefreshInfo, EventEnum.Home_ChangeByFriend, EventEnum.Friend_OnDelete, EventEnum.System_OverDay);

    public override void SetData() => RefreshInfo();

    public override void ResumeUI()
    {
        base.ResumeUI();
        // The same screen may have shown another mansion since the player left this one.
        UI.Dialog.CurrentStack.Arguments.GetValueOrDefault(Info.Type)?.Invoke(this);
        RefreshInfo();
    }

    public void RefreshInfo()
    {
        if (!this.Exists() || homeInfo is not { } home) return;
        if (home.IsMy || Client.Friend.IsInMyFriendList(home.playerID)) Draw(home);
        else UI.Dialog.AfterChange(CloseIfOnTop);
    }

    protected abstract void Draw(HomeInfo home);
}
