/*
 * Tests scripts that the backend hands out to replace operations of the running client. Most tests
 * write a numbered Lua file into the backend's script folder, restart the game through Start, and
 * look at what the client then does; others run hotfix directly in the Lua state. They cover
 * withdrawal, caching, signatures, damaged data, failing or endless replacements, and classes that
 * refuse replacement. The client and its Lua state are static, so the tests share one collection
 * and don't run side by side.
 */
namespace Tests.Update;

using System.Reflection;
using System.Security.Cryptography;
using Engine;
using GameClient;
using LocalServer;

[Collection("client")]
public sealed class HotFixTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The file name is the id under which the client lists the script, so Script(3) turns up as
    /// ModLua[3]. The folder is made if it is missing.
    /// </summary>
    private string Script(int id) => Path.Combine(Directory.CreateDirectory(Path.Combine(game.PatchFolder, "scripts")).FullName, $"{id}.lua");

    /// <summary>Starts the program and waits until the backend has answered about the scripts.</summary>
    private void Start()
    {
        game.Restart();
        game.See("账号登录");
        game.Play(0.5f);
    }

    private static string Name => Client.Words.GetNextNickName();

    [Fact]
    public void A_script_of_the_backend_changes_a_rule_until_it_is_withdrawn()
    {
        // The replacement calls the operation it replaces; that inner call runs the game's own
        // code, so it doesn't recurse and the name only gains a prefix.
        File.WriteAllText(Script(3), "hotfix('GameClient.ModWords', 'GetNextNickName', function(words) return '新' .. words:GetNextNickName() end)");
        Start();
        Client.Words.InitRandomNickName();
        Assert.StartsWith("新", Name);
        // The cached index must not hold the script as readable text.
        Assert.DoesNotContain("hotfix", File.ReadAllText(Path.Combine(game.PlayerFolder, "Lua/Index")));

        // Kept on the device, asked for by its digest, and run when the backend has said that it is still right.
        Start();
        Client.Words.InitRandomNickName();
        Assert.StartsWith("新", Name);
        // With every request cut off, the client has a cached script but no word from the backend
        // that it still holds. After the reset the replacement must therefore stay away.
        game.Server.HttpFaults.Chance(Fault.Close, 1);
        Client.ModLua.ResetData();
        game.Play(1);
        // Looks at the first character only, since that is where the replacement puts its mark.
        Assert.DoesNotContain("新", Name[..1]);
        game.Server.HttpFaults.Clear();

        File.Delete(Script(3));
        Start();
        // With its file gone the backend no longer lists the script, and the client must drop its
        // cached copy too.
        Assert.Null(Client.ModLua[3]);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Only_the_makers_scripts_run_also_from_the_device()
    {
        game.Expect("has no valid signature");
        File.WriteAllText(Script(3), "Ran = true");
        Start();
        Assert.Equal(true, LuaApp.Ins.Global!["Ran"]);

        // A second key pair that signed nothing here. The client still receives and lists script
        // 3, but the signature doesn't match this public key, so Ran stays unset.
        using var other = RSA.Create(2048);
        game.Configure(values => values["ScriptKey"] = Convert.ToBase64String(other.ExportSubjectPublicKeyInfo()));
        Start();
        Assert.NotNull(Client.ModLua[3]);
        Assert.Null(LuaApp.Ins.Global!["Ran"]);
        Assert.Contains(game.Errors, line => line.Contains("Lua:3 has no valid signature"));

        // Nor does a changed one, or a download that brings a key of its own.
        game.Configure(null);
        Start();
        // The start before has run the valid script and set Ran. A new Lua state clears it, so
        // that a value seen below could only come from one of the forgeries.
        LuaApp.Ins.Reset();
        var signed = Client.ModLua[3]!.Lua;
        // A signed script is two parts: a first line with the signature, then the body, here "Ran
        // = true".
        var (line, body) = (signed.Split('\n')[0], signed.Split('\n')[1]);
        // Each differs from the signed text by little: a trailing space or newline, a missing or
        // bare first line, a byte order mark, other line ends, a carriage return inside the first
        // line, or another body under the old signature.
        string[] forgeries = [signed + " ", signed + "\n", body, "\n" + body, "--\n" + body, "\uFEFF" + signed, $"{line}\r\n{body}",
            $"{line[..9]}\r{line[9..]}\n{body}", $"{line}\nRan = 1"];
        // Each takes the place of script 3 and is executed at once; the text itself is the failure
        // message, to tell which one ran.
        foreach (var forgery in forgeries)
        {
            Client.ModLua.AddLua(3, forgery);
            Client.ModLua[3]!.ExecLua();
            Assert.True(LuaApp.Ins.Global!["Ran"] is null, forgery);
        }
        game.Configure(values => values["ScriptKey"] = "");
        game.Restart();
        Assert.False(ScriptSignature.IsValid("--\nRan = true"));
    }

    [Fact]
    public void Bad_replies_and_a_damaged_cache_do_no_harm()
    {
        game.Expect("LuaException", "FormatException", "Load local lua index failed! Clear all local", "RemoveLua id");
        // Counts its own runs in a global, so the number tells how often the script was executed
        // in the present Lua state.
        File.WriteAllText(Script(3), "Count = (Count or 0) + 1 return { Com = 5 }");
        // Reading any missing field of this result raises an error, which must hinder neither the
        // start nor the removal of script 5.
        File.WriteAllText(Script(5), "return setmetatable({}, { __index = error })");
        File.WriteAllText(Script(4), "error('broken')");
        Start();
        Assert.Equal(1L, LuaApp.Ins.Global!["Count"]);
        Assert.Equal(5L, Client.ModLua[3]!.LuaScript!["Com"]);
        // A script that fails stays listed, only without a result.
        Assert.Null(Client.ModLua[4]!.LuaScript);
        Assert.True(Client.ModLua.RemoveLua(5));

        // Spoils just the next reply. Count reaches 2 only when a proper answer gets through
        // afterwards and script 3 runs again.
        game.Server.HttpFaults.Next(Fault.Garble);
        Client.ModLua.QueryLua();
        game.Until(() => LuaApp.Ins.Global!["Count"] is 2L);

        File.WriteAllText(Path.Combine(game.PlayerFolder, "Lua/Index"), "damaged");
        Start();
        Assert.Contains(game.Errors, line => line.Contains("Clear all local cache"));
        // The restart made a new Lua state, so Count begins again: 1 shows that the script was
        // fetched anew and ran once.
        Assert.Equal(1L, LuaApp.Ins.Global!["Count"]);

        // Null for an id withdraws that script. Script 3 is there and goes; 9 was never listed,
        // which is logged and otherwise ignored.
        Client.ModLua.UpdateLuaList(NorPlugin.Data.Json.JObject.OptParse("""{"3":null,"9":null}"""));
        Assert.Null(Client.ModLua[3]);
        Assert.Contains("Error: RemoveLua id=9 not exists!", game.Errors);
    }

    [Fact]
    public void An_operation_is_replaced_for_its_class_and_comes_back_when_the_replacement_fails()
    {
        game.Expect("LuaException");
        game.Login();
        var func = Client.FuncMgr.GetFunc("Hero")!;
        Assert.True(func.Unlocked);
        // A replacement holds for all instances of the class, so it has to pick out Hero itself.
        // Reading func.Unlocked inside it gives the game's own answer, which Bag still gets.
        LuaApp.Ins.DoString("hotfix('GameClient.SystemFunc', 'Unlocked', function(func) if func.FuncName == 'Hero' then return false end return func.Unlocked end)", "test");
        Assert.False(func.Unlocked);
        Assert.True(Client.FuncMgr.GetFunc("Bag")!.Unlocked);

        // A table can't become a bool, so the call falls back to the game's own code and Hero is
        // unlocked again.
        LuaApp.Ins.DoString("hotfix('GameClient.SystemFunc', 'Unlocked', function() return {} end)", "test");
        Assert.True(func.Unlocked);
        // Replaces a static operation without a result: the text lands in Told instead of on the
        // screen.
        LuaApp.Ins.DoString("hotfix('GameUI.TextTip', 'Show', function(text) Told = text end)", "test");
        GameUI.TextTip.Show("你好");
        Assert.Equal("你好", LuaApp.Ins.Global!["Told"]);

        // Replacements end with the Lua state that holds them, so the next tip is really shown.
        LuaApp.Ins.Destroy();
        GameUI.TextTip.Show("再见");
        game.See("再见");
    }

    [Fact]
    public void A_signed_script_replaces_an_operation_of_each_feature()
    {
        (string Class, string Operation, string Answer, Func<object> Ask)[] cases =
        [
            ("GameClient.ModSystem", "GetMiscValue", "'77'", () => Client.System.GetMiscValue("Arena.PlayLimit")),
            ("GameClient.ModMoneyTree", "CostGemByShakeCount", "77", () => Client.MoneyTree.CostGemByShakeCount(1)),
            ("GameClient.ModEquip", "GetEquipCountById", "77", () => Client.Equip.GetEquipCountById(1)),
            ("GameClient.ModArtifact", "GetArtifactAmount", "77", () => Client.Artifact.GetArtifactAmount(1)),
            ("GameClient.ModHome", "CheckCleanValue", "true", () => Client.Home.CheckCleanValue(null!)),
            ("GameClient.ModBag", "CheckCashTicket", "true", () => Client.Bag.CheckCashTicket(1)),
            ("GameClient.ModAnalytics", "GetAction", "'77'", ModAnalytics.GetAction),
            ("GameClient.ModGlory", "GetGrade", "77", () => Client.Glory.GetGrade(0)),
            ("GameClient.PlayerLevel", "GetLevelByExp", "77", () => PlayerLevel.GetLevelByExp(0)),
            ("GameClient.EmojiData", "CodeOf", "'77'", () => EmojiData.CodeOf(1)),
            ("GameClient.ModImmortalTask", "GetNextAutoRefreshTime", "77", () => Client.ImmortalTask.GetNextAutoRefreshTime()),
            ("GameClient.ModFuncManager", "ConvertMainTaskId", "77", () => ModFuncManager.ConvertMainTaskId("1-1")),
        ];
        // One script with a line for each case. The answers are written as Lua literals, so '77'
        // is a string and 77 a number.
        var lines = cases.Select(one => $"hotfix('{one.Class}', '{one.Operation}', function() return {one.Answer} end)");
        File.WriteAllText(Script(3), string.Join('\n', lines));
        Start();
        // Quotes are trimmed and case is ignored because a string comes back without quotes and a
        // bool prints as "True".
        Assert.All(cases, one => Assert.Equal(one.Answer.Trim('\''), $"{one.Ask()}", ignoreCase: true));
    }

    /// <summary>The replacement's own call runs as it was written; a call that this one leads to is replaced like any other.</summary>
    [Fact]
    public void What_an_operation_leads_to_is_replaced_as_well()
    {
        LuaApp.Ins.Init();
        // A chain of three marks, goods under page under shop.
        NotifyMark shop = new(), page = NotifyMark.Under(shop), goods = NotifyMark.Under(page);
        LuaApp.Ins.DoString("Lit = 0 hotfix('GameClient.NotifyMark', 'ChangeNotify', function(mark, on) Lit = Lit + 1 mark:ChangeNotify(on) end)", "test");
        // Lighting goods passes up to page and then shop. Each step goes through the replacement
        // once, hence 3; if inner calls skipped it, Lit would stay at 1.
        goods.ChangeNotify(true);
        Assert.True(shop);
        Assert.Equal(3L, LuaApp.Ins.Global!["Lit"]);
    }

    [Fact]
    public void A_replacement_writes_into_the_parameters()
    {
        LuaApp.Ins.Init();
        // The first result becomes the return value, and the second is written into the ref
        // parameter.
        LuaApp.Ins.DoString("hotfix('GameClient.ModWords', 'Filter', function(words, text) return '***', true end)", "test");
        bool isFiltered = false;
        Assert.Equal("***", Client.Words.Filter("好", ref isFiltered));
        Assert.True(isFiltered);
    }

    [Fact]
    public void A_replacement_without_end_costs_its_time_once()
    {
        game.Expect("LuaException");
        game.Login();
        double usual = LuaRuntime.TimeLimit;
        // Kept short so that the endless loop is cut off quickly; the limit is static, so it is
        // put back below.
        LuaRuntime.TimeLimit = 0.1;
        LuaApp.Ins.DoString("Calls = 0 hotfix('GameClient.EmojiData', 'CodeOf', function() Calls = Calls + 1 while true do end end)", "test");
        // Each call must give the game's own answer. The first one waits for the time limit, after
        // which the replacement is dropped, so Calls stays at 1 and there is a single error.
        for (int i = 0; i < 3; i++) Assert.Equal("\\5", EmojiData.CodeOf(5));
        LuaRuntime.TimeLimit = usual;
        Assert.Equal(1L, LuaApp.Ins.Global!["Calls"]);
        Assert.Single(game.Errors, line => line.Contains("took too long"));
    }

    [Theory]
    [InlineData("ScriptSignature", "Check")]
    [InlineData("HotFix", "Replace")]
    [InlineData("LuaInfo", "ExecLua")]
    [InlineData("GameClient.ModLua", "AddLua")]
    [InlineData("GameClient.ModConfig", "InitConfig")]
    public void What_checks_scripts_cannot_be_replaced(string type, string operation)
    {
        game.Expect("LuaException");
        // Proves that the operation exists, so that the refusal below can't come from a misspelt
        // name.
        Assert.NotNull(typeof(Client).Assembly.GetType(type)!.GetMethod(operation, BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static));
        LuaApp.Ins.Init();
        Assert.False(LuaApp.Ins.DoString($"hotfix('{type}', '{operation}', print)", "test", out _));
    }

    /// <summary>An error that jumped over frames of the program would break the next collection, and the whole process with it.</summary>
    [Fact]
    public void Errors_that_scripts_catch_leave_the_program_whole()
    {
        LuaApp.Ins.Init();
        using var stop = new CancellationTokenSource(TimeSpan.FromSeconds(1));
        // Collects without pause while the main thread raises errors, so that a damaged stack
        // would be met soon.
        var collector = new Thread(() =>
        {
            while (!stop.IsCancellationRequested) GC.Collect(0);
        });
        collector.Start();
        // Each pass raises 200 errors that the script catches: a member that doesn't exist, and a
        // method called without its object. The empty loop gives collections time to fall in
        // between.
        while (!stop.IsCancellationRequested)
            Assert.True(LuaApp.Ins.DoString("""
                local words = import("GameClient.Client").Words
                for i = 1, 100 do
                  assert(not pcall(function() return words.Nothing end) and not pcall(words.GetNextNickName))
                  for j = 1, 1000 do end
                end
                """, "test", out _));
        collector.Join();
    }
}
