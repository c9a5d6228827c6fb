/*
 * Runs Lua code inside the started game and checks how it is loaded, what it can reach and what it
 * can't break. Scripts come from three places: extra shipped files given to Resources, packs put
 * into the download folder or offered by the backend, and text handed to Run. Results are read
 * back as return values or through LuaApp.Ins.Global. LuaApp.Ins and Client are shared by the
 * whole process, so the tests run in the "client" collection, each with its own GameHost.
 */
namespace Tests.Update;

using Engine;
using GameClient;
using NorPlugin.Security;

[Collection("client")]
public sealed class ScriptTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Turns a script that fails into an exception, so that a test can't mistake it for one that
    /// returned nothing.
    /// </summary>
    private static object? Run(string script) =>
        LuaApp.Ins.DoString(script, "test", out var answer) ? answer : throw new InvalidOperationException("The script failed");

    [Fact]
    public void Assemblies_run_once_after_those_they_need()
    {
        game.Expect("LuaAssembly", "LuaException");
        // The script files of an assembly are supplied encrypted, while its JSON index is plain
        // text.
        string Encrypted(string script) => DESUtil.DefaultEncrypt(script);
        // First lists a file that doesn't exist, Third needs an assembly that doesn't exist, and
        // Fourth has a file that raises an error. The sources must be added before the game starts
        // loading.
        Resources.AddSource(new Ui.ExtraFiles(
            ("First.json", """{ "Namespace": "First", "FilePaths": ["First/A", "First/None", "First/B"] }"""),
            ("First/A.txt", Encrypted("First = { order = CurrentAssembly }")), ("First/B.txt", Encrypted("First.order = First.order .. 'B'")),
            ("Second.json", """{ "DependList": ["First"], "FilePaths": ["Second/A"] }"""),
            ("Second/A.txt", Encrypted("Order = First.order .. CurrentAssembly")),
            ("Third.json", """{ "DependList": ["Nobody"], "FilePaths": ["Second/A"] }"""),
            ("Fourth.json", """{ "FilePaths": ["Fourth/A"] }"""), ("Fourth/A.txt", Encrypted("error('no')"))));
        game.See("账号登录");
        var second = LuaAssembly.Load("Second");
        // First/A stores "First", First/B appends "B" although First/None is missing between them,
        // and Second/A appends its own name. Any other order of loading would give another text or
        // an error.
        Assert.Equal("FirstBSecond", LuaApp.Ins.Global!["Order"]);
        Assert.Null(LuaApp.Ins.Global["CurrentAssembly"]);
        // Running Second/A again would set Order anew, so a value that stays null shows that the
        // second Load only returned the same object.
        LuaApp.Ins.Global["Order"] = null;
        Assert.Same(second, LuaAssembly.Load("Second"));
        Assert.Null(LuaApp.Ins.Global["Order"]);

        Assert.Null(LuaAssembly.Load("Third"));
        Assert.Null(LuaAssembly.Load("Fourth"));
        Assert.Contains("Error: LuaAssembly [Nobody] not found !", game.Errors);
        Assert.Contains("Error: LuaAssembly Fourth [A] Load Error !", game.Errors);

        File.WriteAllBytes(Path.Combine(ResManager.FullDownloadDir, "Fifth"), Offers.Pack("Fifth.json", "{}"));
        ResManager.Ins.ReadDownloadDir();
        Assert.Same(LuaAssembly.Load("Fifth"), LuaAssembly.Load("Fifth"));

        // Unloading removes the global table named by the assembly's Namespace.
        var first = LuaAssembly.Load("First")!;
        first.Unload();
        Assert.Null(LuaApp.Ins.Global["First"]);
        // After a reset, assemblies loaded before it no longer count as loaded.
        LuaApp.Ins.Reset();
        Assert.False(second!.Loaded);
    }

    [Fact]
    public void Modules_and_files_come_from_resources_and_downloaded_ones_must_be_signed()
    {
        game.Expect("has no valid signature", "Lua dofile");
        Resources.AddSource(new Ui.ExtraFiles(("Tools/Sum.lua", "Runs = (Runs or 0) + 1 return { of = function(a, b) return a + b end }")));
        game.See("账号登录");
        // Both calls to require share one run of the file: 2 + 3 + 0 + 0 gives 5, and Runs stays
        // at 1.
        Assert.Equal(5L, Run("return require('Tools/Sum').of(2, 3) + require('Tools/Sum').of(0, 0)"));
        Assert.Equal(1L, LuaApp.Ins.Global!["Runs"]);
        Assert.Equal(3L, Run("return dofile('/Tools/Sum.lua').of(1, 2)"));

        // This unsigned pack takes the place of the shipped Tools/Sum. DoFile must refuse it and
        // return false; it doesn't fall back to the shipped file.
        File.WriteAllBytes(Path.Combine(ResManager.FullDownloadDir, "Tools_!_Sum"), Offers.Pack("Sum.lua", "return { of = function() return 'foreign' end }"));
        ResManager.Ins.ReadDownloadDir();
        Assert.False(LuaApp.Ins.DoFile("Tools/Sum", out _));
        Assert.Contains(game.Errors, line => line.Contains("Tools/Sum has no valid signature"));
    }

    /// <summary>
    /// The rows strike the index of the main assembly, one of its classes and the entry script. The
    /// index is once no JSON at all, once JSON with values of the wrong kind, and once names itself
    /// as its own dependency.
    /// </summary>
    [Theory]
    [InlineData("LuaMain", ".json", "{ damaged")]
    [InlineData("LuaMain", ".json", """{ "FilePaths": 7, "DependList": null }""")]
    [InlineData("LuaMain", ".json", """{ "FilePaths": ["LuaMain/Class"], "DependList": ["LuaMain"] }""")]
    [InlineData("LuaMain/Class", ".txt", "damaged")]
    [InlineData("LuaMain/Class", ".txt", "ZGFtYWdlZA==")]
    [InlineData("LuaScript/Main", ".lua", "damaged")]
    public void Downloaded_scripts_that_are_damaged_keep_nobody_out(string path, string extension, string text)
    {
        game.Expect("CryptographicException", "has no valid signature", "Lua dofile", "FormatException", "LuaMain.json cannot be read", "LuaAssembly");
        game.Offer(1, path, extension, text);
        game.Login();
        // Logging in has worked by now; the errors prove that the damaged file was really met and
        // not passed over.
        Assert.NotEmpty(game.Errors);
    }

    [Fact]
    public void The_server_keeps_values_for_scripts()
    {
        game.Login();
        // Collects the arguments of each event, name and value in turn.
        var told = new List<object?>();
        Client.EventMgr.AddListener(EventEnum.Script_SetValue, (_, args) => told.AddRange(args));
        Run("""
            script = Class("Story")
            local Script, events = import("GameClient.Client").Script, import("GameClient.EventEnum")
            function script.OnEvent(self, type, args) Heard = self.Class .. args[0] end
            Script:RegisterTrigger(events.Script_SetValue, script)
            Script:SetValue(script, "step", 3)
            Script:SetValue(script, "step", 3)
            Script:SetValue({}, "name", "灯")
            """);
        // The values must have reached the server before the restart, since they are expected back
        // from there.
        game.WaitForAnswers();
        // Three calls give two events: setting "step" to 3 again changes nothing. The table
        // without a Class is filed under "Global", and a Lua integer arrives as a long.
        Assert.Equal(["Story.step", 3L, "Global.name", "灯"], told);
        Assert.Equal("StoryGlobal.name", LuaApp.Ins.Global!["Heard"]);

        game.Restart();
        game.Login();
        // 3, the name and an empty text for the unknown key are joined into one answer.
        Assert.Equal("3灯", Run("""
            local Script = import("GameClient.Client").Script
            return Script:GetValue({ Class = "Story" }, "step") .. Script:GetValue({}, "name") .. tostring(Script:GetValue({}, "none") or "")
            """));
        told.Clear();
        Run("import('GameClient.Client').Script:SetValue({ Class = 'Story' }, 'step', 3)");
        // The value equals the one the server gave back, so no pack may be queued to save it.
        Assert.Null(Client.DataPack.FindPack(pack => pack.A == "SetScriptValue"));
    }

    [Fact]
    public void A_scripted_sequence_holds_pop_ups_back()
    {
        game.Login();
        Assert.False(Client.Script.IsScriptRunning);
        // The coroutine stops at its yield and counts as running until it is resumed and ends.
        Run("sequence = AppMain:Start(function() coroutine.yield() end)");
        Assert.True(Client.Script.IsScriptRunning);
        Run("coroutine.resume(sequence)");
        Assert.False(Client.Script.IsScriptRunning);
        // Scripts can replace this function or drop AppMain altogether. Both must read as nothing
        // running, without an error.
        Run("function AppMain:GetCoroutinesCount() return 'many' end");
        Assert.False(Client.Script.IsScriptRunning);
        Run("AppMain = nil");
        Assert.False(Client.Script.IsScriptRunning);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The rows make reading an unknown global raise an error, replace the library functions by
    /// error, and empty the global table.
    /// </summary>
    [Theory]
    [InlineData("setmetatable(_G, { __index = error })")]
    [InlineData("for _, library in pairs(_G) do if type(library) == 'table' and library ~= _G then for name in pairs(library) do library[name] = error end end end")]
    [InlineData("local all = _G for name in pairs(all) do all[name] = nil end")]
    public void Whatever_a_script_does_to_the_globals_the_game_goes_on(string script)
    {
        game.Expect("LuaException", "LuaAssembly LuaScript");
        game.See("账号登录");
        // Runs between the login screen and the login, so that the login has to cope with the
        // spoilt globals.
        Run(script);
        game.Login();
        Assert.NotNull(LuaApp.Ins.Global!["Game"]);
        Assert.False(Client.Script.IsScriptRunning);
    }

    [Fact]
    public void A_script_may_end_the_session_that_it_runs_in()
    {
        game.Login();
        // Reset ends the session while the script is still running. Its assignment afterwards must
        // not show up in the globals that LuaApp.Ins has from then on.
        Run("import('GameClient.Client').Reset() After = 1");
        Assert.Null(LuaApp.Ins.Global!["After"]);
        Assert.Equal(2L, Run("return 2"));
        game.Play(0.5f);
        Assert.Empty(game.Errors);
    }
}
