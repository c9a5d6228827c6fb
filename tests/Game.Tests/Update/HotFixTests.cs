namespace Tests.Update;

using System.Security.Cryptography;
using Engine;
using GameClient;
using LocalServer;

[Collection("client")]
public sealed class HotFixTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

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
        File.WriteAllText(Script(3), "hotfix('GameClient.ModWords', 'GetNextNickName', function(words) return '新' .. words:GetNextNickName() end)");
        Start();
        Client.Words.InitRandomNickName();
        Assert.StartsWith("新", Name);
        Assert.DoesNotContain("hotfix", File.ReadAllText(Path.Combine(game.PlayerFolder, "Lua/Index")));

        // Kept on the device, asked for by its digest, and run when the backend has said that it is still right.
        Start();
        Client.Words.InitRandomNickName();
        Assert.StartsWith("新", Name);
        game.Server.HttpFaults.Chance(Fault.Close, 1);
        Client.ModLua.ResetData();
        game.Play(1);
        Assert.DoesNotContain("新", Name[..1]);
        game.Server.HttpFaults.Clear();

        File.Delete(Script(3));
        Start();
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

        using var other = RSA.Create(2048);
        game.Configure(values => values["ScriptKey"] = Convert.ToBase64String(other.ExportSubjectPublicKeyInfo()));
        Start();
        Assert.NotNull(Client.ModLua[3]);
        Assert.Null(LuaApp.Ins.Global!["Ran"]);
        Assert.Contains(game.Errors, line => line.Contains("Lua:3 has no valid signature"));

        // Nor does a changed one, or a download that brings a key of its own.
        game.Configure(null);
        Start();
        LuaApp.Ins.Reset();
        var signed = Client.ModLua[3]!.Lua;
        var (line, body) = (signed.Split('\n')[0], signed.Split('\n')[1]);
        string[] forgeries = [signed + " ", signed + "\n", body, "\n" + body, "--\n" + body, "\uFEFF" + signed, $"{line}\r\n{body}",
            $"{line[..9]}\r{line[9..]}\n{body}", $"{line}\nRan = 1"];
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
        File.WriteAllText(Script(3), "Count = (Count or 0) + 1 return { Com = 5 }");
        File.WriteAllText(Script(5), "return setmetatable({}, { __index = error })");
        File.WriteAllText(Script(4), "error('broken')");
        Start();
        Assert.Equal(1L, LuaApp.Ins.Global!["Count"]);
        Assert.Equal(5L, Client.ModLua[3]!.LuaScript!["Com"]);
        Assert.Null(Client.ModLua[4]!.LuaScript);
        Assert.True(Client.ModLua.RemoveLua(5));

        game.Server.HttpFaults.Next(Fault.Garble);
        Client.ModLua.QueryLua();
        game.Until(() => LuaApp.Ins.Global!["Count"] is 2L);

        File.WriteAllText(Path.Combine(game.PlayerFolder, "Lua/Index"), "damaged");
        Start();
        Assert.Contains(game.Errors, line => line.Contains("Clear all local cache"));
        Assert.Equal(1L, LuaApp.Ins.Global!["Count"]);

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
        LuaApp.Ins.DoString("hotfix('GameClient.SystemFunc', 'Unlocked', function(func) if func.FuncName == 'Hero' then return false end return func.Unlocked end)", "test");
        Assert.False(func.Unlocked);
        Assert.True(Client.FuncMgr.GetFunc("Bag")!.Unlocked);

        LuaApp.Ins.DoString("hotfix('GameClient.SystemFunc', 'Unlocked', function() return {} end)", "test");
        Assert.True(func.Unlocked);
        LuaApp.Ins.DoString("hotfix('GameUI.TextTip', 'Show', function(text) Told = text end)", "test");
        GameUI.TextTip.Show("你好");
        Assert.Equal("你好", LuaApp.Ins.Global!["Told"]);
        Assert.False(LuaApp.Ins.DoString("hotfix('GameClient.SystemFunc', 'Init', print)", "test", out _));

        LuaApp.Ins.Destroy();
        Assert.False(HotFix.IsOn(nameof(GameUI.TextTip.Show)));
    }

    /// <summary>An error that jumped over frames of the program would break the next collection, and the whole process with it.</summary>
    [Fact]
    public void Errors_that_scripts_catch_leave_the_program_whole()
    {
        LuaApp.Ins.Init();
        using var stop = new CancellationTokenSource(TimeSpan.FromSeconds(1));
        var collector = new Thread(() =>
        {
            while (!stop.IsCancellationRequested) GC.Collect(0);
        });
        collector.Start();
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
