namespace GameClient;

using Engine;

/// <summary>The console at the lower edge of the screen: F1 or three fingers open and close it.</summary>
public class GMMenu : Component, IGUIModule
{
    private const float Height = 100;

    private static readonly string[] TabNames = ["玩家", "背包", "装备", "英雄", "主线", "战役", "充值", "重置", "镇妖塔", "防沉迷"];

    private int lastTouchCount;

    /// <summary>The game master's tools by their tabs. The client comes without any, so none is drawn.</summary>
    public List<(string Name, object? Tool)> list { get; } = [.. TabNames.Select(name => (name, (object?)null))];

    public void AddWindow(string name, object obj) => list.Add((name, obj));

    public GUIWindow Window { get; } = new("GM控制台", 0, 0, dragable: false);

    private static ClientGUI Gui => ClientGUI.Ins!;

    protected override void OnFrame()
    {
        if (Input.IsPressed(Key.F1)) Toggle();
        else if (Input.IsPressed(Key.Escape)) Gui.CloseWindow(this);
        if (Input.TouchCount == lastTouchCount) return;
        lastTouchCount = Input.TouchCount;
        if (lastTouchCount >= 3) Toggle();
    }

    protected override void OnDisabled()
    {
        if (ClientGUI.Ins.Exists()) Gui.CloseWindow(this);
    }

    private void Toggle()
    {
        if (Gui.IsWindowOpen(this)) Gui.CloseWindow(this);
        else Gui.ShowWindow(this, false);
    }

    public void OnWinOpen() => Window.WinRect = new(Gui.OriginPos.X, Gui.VisibleSize.Y - Height, Gui.VisibleSize.X, Height);

    public void WinFunc()
    {
        var user = Client.Login.Info.UserID;
        if (Client.Inited) Sketches.Label("未打开GM功能\n请定义CLIENT_GM！");
        else if (user != 0)
        {
            Sketches.BeginRow();
            Sketches.Label("UID:" + user);
            if (Sketches.Button("重置账号")) ResetAccount();
            Sketches.EndRow();
        }
        Sketches.FlexibleSpace();
        if (Sketches.Button("关闭")) Gui.CloseWindow(this);
    }

    private static void ResetAccount() => Client.DataPack.Request("System", "GM_ResetAll", null, _ =>
    {
        // Before the player's data is up, the root holds the files of every account on this device.
        var root = CacheFile.RootDir;
        CacheFile.RootDir = ModSystem.UserCacheDir;
        CacheFile.Clear();
        CacheFile.RootDir = root;
    });
}
