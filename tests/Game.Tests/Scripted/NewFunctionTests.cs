/*
 * Checks how newly unlocked functions are presented on the main screen. Each test starts from
 * OnTheMainScreen and sends System_NewFuncUnlocked itself, so nothing has to be earned; it then
 * watches UnlockFuncAnimation and the messages.
 */
namespace Tests.Scripted;

using GameClient;
using GameUI;

[Collection("client")]
public class NewFunctionTests
{
    /// <summary>
    /// The caller owns the game and must dispose of it.
    /// </summary>
    private static GameHost OnTheMainScreen()
    {
        var game = new GameHost();
        game.Begin(level: 60, LocalServer.Population.None);
        game.Login();
        Client.EventMgr.SendEvent(EventEnum.System_EnterGame);
        MainUI.Show();
        // Only after its opening does the city scroll to a building.
        BackGroundMovement.instance!.TweensFinished();
        return game;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_has_a_building_flies_there_and_nothing_flies_behind_the_fold(bool isFolded)
    {
        using var game = OnTheMainScreen();
        game.Play(1);
        if (isFolded) game.Tap("更多");
        foreach (var name in new[] { "Equip", "Artifact" }) Client.EventMgr.SendEvent(EventEnum.System_NewFuncUnlocked, Client.FuncMgr.GetFunc(name));
        game.Until(() => UnlockFuncAnimation.instance!.CityItem.Host.Active, seconds: 10);
        // Equip flies to its building in both cases. For Artifact, the folded menu leaves only the
        // message to wait for.
        game.Until(() => isFolded ? GameHost.IsShown("神器已解锁！") : UnlockFuncAnimation.instance!.BoardItem.Host.Active, seconds: 15);
    }

    [Theory]
    [InlineData("Arena,Maze,Hero.Mantra")]
    [InlineData("SignIn,LeaderBoard,Hero.Mantra")]
    public void What_opens_is_presented_on_the_main_screen_and_the_player_gets_his_hands_back(string opened)
    {
        using var game = OnTheMainScreen();
        PackageBoard.Show();
        foreach (var name in opened.Split(',')) Client.EventMgr.SendEvent(EventEnum.System_NewFuncUnlocked, Client.FuncMgr.GetFunc(name));
        game.Play(3);
        // Another screen is open, so the presentation must wait and leave it on top until it is
        // closed.
        Assert.True(UI.Dialog.IsOnTop(PackageBoard.ThisInfo.Type));

        UI.Dialog.CloseUI();
        game.Until(() => UnlockFuncAnimation.instance is { IsFlying: true }, seconds: 10);
        Assert.False(MainUICamera.instance!.IsEnableTouchUI);
        // Hero.Mantra is last in both rows, so its message marks the end. Touch, locked during the
        // flight, must be back by then.
        game.See("心法已解锁！", seconds: 15);
        Assert.True(MainUICamera.instance.IsEnableTouchUI);
        Assert.False(Client.Script.IsScriptRunning);
    }
}
