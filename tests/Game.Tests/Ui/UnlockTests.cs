/*
 * Checks when the functions of the game open for a player, how that is announced and how it looks
 * on screen. Some tests feed ModFuncManager a small table of their own through a real SQLite file,
 * others log in and use the game's own data. Functions open in answer to events: a test sets the
 * level, sends Player_LevelUp and then reads what was announced or how an entry looks. The last
 * tests follow the flight of a new function to its place and the dialog that tells of it.
 */
namespace Tests.Ui;

using Engine;
using GameClient;
using GameUI;
using Microsoft.Data.Sqlite;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

[Collection("client")]
public class UnlockTests
{
    /// <summary>
    /// The values are name, whether it is announced, the function it waits for, and two conditions
    /// with their goals. Last and Middle stand before the functions they wait for, so that opening
    /// them cannot rely on the order of the table.
    /// </summary>
    private const string Rows = """
        ('Open', 1, NULL, NULL, 0, NULL, 0),
        ('Last', 1, 'Middle', NULL, 0, NULL, 0),
        ('Middle', 1, 'First', NULL, 0, NULL, 0),
        ('First', 1, NULL, 'PlayerLevel', 5, '', 0),
        ('SameLevel', 1, NULL, 'PlayerLevel', 5, '', 0),
        ('Silent', 0, NULL, 'PlayerLevel', 4, 'VIPLevel', 2),
        ('Far', 1, NULL, 'PlayerLevel', 101, '', 0),
        ('Orphan', 1, 'Nobody', NULL, 0, NULL, 0)
        """;

    [Fact]
    public void A_function_opens_with_its_condition_and_opens_what_waits_for_it()
    {
        using var game = new GameHost();
        Client.Me.Level = new PlayerLevel(1);
        var announced = new List<string>();
        Client.EventMgr.AddSysListener(EventEnum.System_NewFuncUnlocked, (_, args) => announced.Add(((SystemFunc)args[0]!).FuncName));
        var funcs = Client.FuncMgr;
        Read(funcs);
        // Reading the table opens nothing, not even functions without a condition; that is left to
        // InitInfo.
        Assert.All(funcs.GetAllUnlockFuncs(), func => Assert.Fail(func.FuncName));

        funcs.InitInfo(new JObject());
        // Orphan waits for a function that is not in the table, and this does not hold it back.
        Assert.Equal(["Open", "Orphan"], announced);
        // Silent is nearest with level 4, but GetNextLevelUnlockFunc passes it over and gives
        // First at level 5.
        Assert.Equal(("Silent", "First"), (funcs.GetNextUnlockFuncByLevel()!.FuncName, funcs.GetNextLevelUnlockFunc()!.FuncName));
        Assert.Equal((2, 4, true), (funcs.GetFunc("Silent")!.TargetVIP, funcs.GetFunc("Silent")!.TargetPlayerLevel, funcs.GetFunc("Silent")!.IsVIPFunc));

        announced.Clear();
        Client.Me.Level = new PlayerLevel(5);
        Client.EventMgr.SendEvent(EventEnum.Player_LevelUp);
        // First opens at level 5 and takes Middle and Last along before SameLevel has its turn.
        // Silent opens too, as the next check shows, but is not announced.
        Assert.Equal(["First", "Middle", "Last", "SameLevel"], announced);
        Assert.True(funcs.GetFunc("Silent")!.Unlocked);
        // Far is still closed, yet its level of 101 is not offered as a next goal.
        Assert.Null(funcs.GetNextUnlockFuncByLevel());
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The part before the dash counts in thousands: 3-12 gives 3 * 1000 + 12 = 3012, which puts it
    /// after 2-999. An id without a dash gives 1.
    /// </summary>
    [Theory]
    [InlineData("3-12", 3012)]
    [InlineData("2-999", 2999)]
    [InlineData("7", 1)]
    public void Steps_of_the_story_sort_as_they_are_played(string id, int key) => Assert.Equal(key, ModFuncManager.ConvertMainTaskId(id));

    [Fact]
    public void An_entry_is_grey_until_its_function_opens()
    {
        using var game = new GameHost();
        game.Begin(1, LocalServer.Population.None);
        game.Login();
        MainUI.Show();
        game.Play(1);
        Image entry = Entry<SignInName>().imgIcon!, tab = Entry<GuildName>().imgTab!;
        Assert.Equal((true, true), (entry.IsGrey, tab.IsGrey));
        // Rise changes the level of the client's player directly, so the host is told to accept a
        // difference in experience.
        game.ExpectDifference("experience");
        Rise(3);
        // Level 3 opens the sign-in entry, while the guild tab stays grey until 15.
        Assert.Equal((false, true), (entry.IsGrey, tab.IsGrey));
        Rise(15);
        Assert.False(tab.IsGrey);

        // Takes the first shown element that carries the component and throws if there is none.
        static T Entry<T>() where T : FunctionName => ShownElements.All.Select(static shown => shown.Get<T>()).First(static entry => entry is not null)!;
    }

    [Fact]
    public void Every_level_that_opens_something_is_told_of_beforehand()
    {
        using var game = new GameHost();
        game.Begin(1, LocalServer.Population.None);
        game.Login();
        game.ExpectDifference("experience");
        List<int> told = [];
        // Ends when no further function is named. Each rise has to open the one just named, or the
        // same would come back without end.
        while (Client.FuncMgr.GetNextLevelUnlockFunc() is { } next)
        {
            told.Add(next.TargetPlayerLevel);
            Rise(next.TargetPlayerLevel);
        }
        // Several functions may open at one level, which is told once, and the levels must come in
        // rising order.
        Assert.Equal(Client.FuncMgr.GetAllUnlockFuncs().Select(func => func.TargetPlayerLevel).Distinct().Order(), told);
    }

    private static void Rise(int level)
    {
        // The level has to be set before the event, because the listeners compare it with their
        // conditions when they are called.
        Client.Me.Level.SetLevel(level, 0);
        Client.EventMgr.SendEvent(EventEnum.Player_LevelUp);
    }

    [Fact]
    public void A_new_function_flies_to_its_place_and_gives_the_input_back()
    {
        using var game = new GameHost();
        // Announced because the last step asks for a function that does not exist.
        game.Expect("NULL FUNC");
        game.Login();
        UI.Load.CloseUI();
        MainUI.Show();
        game.Play(2);
        var animation = UnlockFuncAnimation.instance!;
        var entry = UI.Dialog.AllBelow<FunctionName>().Find(e => e.GetSystemFunc()?.FuncName == "Task")!.Host;
        // Taken beforehand, since the animation folds the entry up and has to bring it back to
        // this height.
        float height = entry.Rect!.Height;

        float seconds = animation.SetData("Task");
        game.Play(1.1f);
        // While the function is on its way its entry is invisible and the input is locked; both
        // must be undone when the returned seconds are over.
        Assert.Equal((4, 0, false), (seconds, entry.Get<CanvasGroup>()!.alpha, UiInput.IsEnabled));
        Assert.InRange(entry.Rect.Height, 0, height / 2);
        game.Play(seconds - 1.1f);
        Assert.Equal((1, height, true), (entry.Get<CanvasGroup>()!.alpha, entry.Rect.Height, UiInput.IsEnabled));

        // The search includes hidden elements, as this entry may not be on view; SetData hides it
        // until the flight arrives.
        var arena = BackGroundMovement.instance!.AllBelow<FunctionName>(hiddenToo: true).Find(e => e.GetSystemFunc()?.FuncName == "Arena")!.Host;
        seconds = animation.SetData("Arena");
        Assert.False(arena.Active);
        game.Play(seconds);
        Assert.Equal((true, true, true), (arena.Active, UiInput.IsEnabled, BackGroundMovement.instance!.IsEnabled));
        // Starts a third flight that is left running, for the dialog to interrupt.
        Assert.InRange(animation.SetData("Arena"), 4, 6);

        // Leaving in the middle of it must not leave the player locked out.
        UI.Dialog.ShowUI<NewFuncTipDialog>(NewFuncTipDialog.ThisInfo with { SortIndex = 0 });
        game.Play(0.1f);
        Assert.True(UiInput.IsEnabled);
        // An unknown name takes no time and leaves one error, not an exception.
        Assert.Equal(0, animation.SetData("Nothing"));
        Assert.EndsWith("NULL FUNC : Nothing", Assert.Single(game.Errors));
    }

    [Fact]
    public void New_functions_are_announced_one_after_another()
    {
        using var game = new GameHost();
        game.Login();
        MainUI.Show();
        NewFuncTipDialog.ShowNewFuncList.AddRange([Client.FuncMgr.GetFunc("Arena")!, Client.FuncMgr.GetFunc("Guild")!]);
        NewFuncTipDialog.Show();
        var dialog = UI.Dialog.GetBaseUI<NewFuncTipDialog>(UIType.Dialog_NewFuncTip)!;
        Assert.Equal("练武台已解锁！", dialog.labName.Value);
        dialog.CloseButton();
        // Closing the first announcement puts the second into the same dialog, which stays the
        // current one.
        Assert.Equal(("帮会已解锁！", UIType.Dialog_NewFuncTip), (dialog.labName.Value, UI.Dialog.CurrentDialog));
        dialog.CloseButton();
        // The last close ends the dialog and leaves the waiting list empty.
        Assert.Equal((UIType.None, 0), (UI.Dialog.CurrentDialog, NewFuncTipDialog.ShowNewFuncList.Count));
    }

    private static void Read(ModFuncManager funcs)
    {
        var file = Path.Combine(Storage.DataFolder, "functions.db");
        Directory.CreateDirectory(Storage.DataFolder);
        // Without pooling the file is let go when the connection is disposed, before DbAccess
        // opens it.
        using (var made = new SqliteConnection($"Data Source={file};Pooling=False"))
        {
            made.Open();
            using var command = made.CreateCommand();
            // The table is created without a check, so the data folder must not hold it yet.
            // Columns that the INSERT does not name stay NULL.
            command.CommandText = $"""
                CREATE TABLE SystemFunc (FuncName text, IsNortify bool, RequireFunc text, RequireType_1 text, RequireGoal_1 int, RequireType_2 text, RequireGoal_2 int,
                    RequireParam_1 text, RequireParam_2 text, Icon int, DisplayName text, ShortDescription text, Description text, Slogan text, Rule text,
                    GotoBtnText text, GotoViewName text, GotoViewArgs text);
                INSERT INTO SystemFunc (FuncName, IsNortify, RequireFunc, RequireType_1, RequireGoal_1, RequireType_2, RequireGoal_2) VALUES {Rows};
                """;
            command.ExecuteNonQuery();
        }
        var db = new DbAccess();
        Assert.True(db.OpenFromFile(file, ""));
        // Clears the manager before the table is read, so that the rows above are what it works
        // with.
        funcs.ResetData();
        funcs.InitData(db);
        db.CloseDB();
    }
}
