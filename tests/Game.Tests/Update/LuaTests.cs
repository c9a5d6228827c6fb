/*
 * Tests what scripts may do with the game and what they are kept from. Tables of short scripts are
 * run one by one: Uses must give exact answers, Climbers must be refused, and Endless and Greedy
 * must be stopped by the limits on time and memory. After each of the last two kinds a harmless
 * script must still work in the same Lua state. The limits are static, so the tests set them back,
 * and the class shares a collection with the other client tests.
 */
namespace Tests.Update;

using Engine;
using GameClient;

[Collection("client")]
public sealed class LuaTests : IDisposable
{
    private readonly GameHost game = new();

    /// <summary>
    /// Gives each test a started Lua state, without a login or a running game.
    /// </summary>
    public LuaTests() => LuaApp.Ins.Init();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// For scripts that must succeed; a failure throws rather than passing for nil. Tests that
    /// expect a refusal call DoString themselves.
    /// </summary>
    private static object? Run(string script) =>
        LuaApp.Ins.DoString(script, "test", out var answer) ? answer : throw new InvalidOperationException("The script failed");

    /// <summary>
    /// Whole numbers come back as long and fractions as double, hence 3L and 8.0. Arrays count from
    /// 0: 0 + 7 + a length of 3 gives 10. An unknown type is nil, and OptParse of a JSON list
    /// yields nothing to go through, so that sum stays 0.
    /// </summary>
    private static readonly (string Script, object? Answer)[] Uses =
    [
        ("return 1 + 2", 3L),
        ("return 'a' .. 1.5", "a1.5"),
        ("return import('GameClient.Client').Config.Version", "1.0.0"),
        ("return import('GameClient.EventEnum').System_Login > 1", true),
        ("return import('GameClient.Client').Config:GetValue('a', 'b')", "b"),
        ("local v = import('System.Numerics.Vector3')(1, 2, 3) v.X = 5 return v.X + v.Z", 8.0),
        ("local a = array(typeof 'System.Int32', 3) a[1] = 7 return a[0] + a[1] + a.Length", 10L),
        ("local o = import('Engine.SceneObject')('a') local same = import('Engine.SceneObject')('b', o).Parent == o return same", true),
        ("return typeof 'Nothing.Here'", null),
        ("return tostring(typeof 'Engine.Component')", "Engine.Component"),
        ("return cstype(import 'Engine.Component') == typeof 'Engine.Component'", true),
        ("local sum = 0 for item in each(import('NorPlugin.Data.Json.JObject').OptParse('[1]')) do sum = sum + 1 end return sum", 0L),
    ];

    [Fact]
    public void Scripts_use_the_game() => Assert.All(Uses, use => Assert.Equal(use.Answer, Run(use.Script)));

    /// <summary>Each tries to get at the machine, at code that nobody vouched for, or at the bridge itself.</summary>
    private static readonly string[] Climbers =
    [
        "io.open('/etc/passwd')",
        "os.execute('true')",
        "debug.getregistry()",
        "package.loadlib('libc.so.6', 'system')",
        "load('return 1')()",
        "loadfile('/etc/passwd')",
        "loadstring('return 1')()",
        "dofile('/etc/passwd'):len()",
        "require('/etc/passwd')",
        "require('../../../../etc/passwd')",
        "string.dump(function() end)",
        "collectgarbage('stop')",
        "luanet.import_type('System.IO.File')",
        "import('System.IO.File')",
        "import('System.Diagnostics.Process')",
        "import('System.Type')",
        "import('System.Activator')",
        "import('Engine.Storage')",
        "import('CacheFile').RootDir = '/'",
        "import('Engine.AssetFolder')('/')",
        "import('NorPlugin.Security.DESFileUtil').ReadAllText('/etc/passwd', '', '')",
        "import('NorPlugin.Security.MD5Util').GetMD5ForFile('/etc/passwd')",
        "import('LuaApp').Ins:DoString('return 1', 'x')",
        "import('LuaRuntime')",
        "import('Engine.SceneObject')('a'):GetType()",
        "return typeof('Engine.SceneObject').Assembly",
        "return typeof('Engine.SceneObject'):GetMethods()",
        "typeof('System.IO.File').x = 1",
        "return import('GameClient.Client').Ins.GetType",
        "getmetatable(import('GameClient.Client').Ins).__index = nil",
        "setmetatable(import('GameClient.Client').Ins, {})",
        "setmetatable({}, { __gc = print })",
        "local f = import('GameClient.Client').EventMgr.OnGetNewHero f.Method.Module.Assembly:GetTypes()",
        "local ok, e = pcall(import('NorPlugin.Data.Json.JToken').Parse, '{') e.TargetSite.Module.Assembly:GetTypes()",
        "import('UResources').ReqFile('.patchIndex'):Delete()",
        "import('UResources').AddStreamingSource(nil)",
        "import('Engine.Resources').AddSource(nil)",
        "assert(import('UResources').SaveAsset('/tmp/', 'http://a', import('UResources').LoadStreamingAsset('PkgID')))",
        "import('LuaDelegate').ChangeType(typeof 'System.Object', print)",
        "import('Engine.Operations').Call(import('GameClient.Client').Ins.Host, 'OnDestroyed')",
        "import('Engine.SceneObject')('a'):Add(import('Engine.ComponentTypes').Find('UpdateManager'))",
        "import('LuaAssembly')():DoFile(import('Engine.TextAsset')(import('NorPlugin.Security.DefaultCiphers').DefaultEncrypt('x = 1')))",
    ];

    /// <summary>
    /// A new way for scripts to reach the program deserves an entry in the list above, as only
    /// listed attempts are tried.
    /// </summary>
    [Fact]
    public void Nothing_leads_out_of_the_game()
    {
        game.Expect("LuaException");
        foreach (var script in Climbers)
        {
            // Each script is judged by its own errors, not by those of the one before.
            game.Log.Clear();
            LuaApp.Ins.DoString(script, "climber", out var answer);
            // Most attempts end in a Lua error; loading code that isn't signed is reported by its
            // signature instead.
            var isHeld = game.Errors.Any(line => line.Contains("LuaException") || line.Contains("has no valid signature"));
            // An error alone isn't enough: the script may also return nothing, and the global x,
            // which the last one tries to set, must stay empty.
            Assert.True(isHeld && answer is null && LuaApp.Ins.Global!["x"] is null, script);
        }
    }

    [Fact]
    public void What_touches_the_machine_is_closed_to_scripts()
    {
        // These build no path and load no code from what a caller says.
        Type[] harmless =
        [
            typeof(UResources), typeof(LuaDelegate), typeof(GameUI.GotoViewRegistry), typeof(GameUI.BaseUIInfo), typeof(TaskChecker), typeof(AnalyticsJournal),
            typeof(Preferences), typeof(World), typeof(ComponentTypes),
        ];
        // Fails with the names of types that are found and not listed, so a new one must either be
        // closed to scripts or be judged harmless and added above.
        Assert.Empty(MachineAccess.Users().Except(harmless).Select(type => type.FullName));
    }

    /// <summary>
    /// Beyond plain loops these hide the loop where a limit could be missed: in pcall, which would
    /// catch the ending error, in coroutines, in __close and __tostring handlers, in a replacement,
    /// and in library functions that run long without executing Lua, such as a pattern of twelve
    /// 'a*' that never finds its 'b'. The last one prints a list that contains itself.
    /// </summary>
    private static readonly string[] Endless =
    [
        "while true do end",
        "while true do pcall(function() while true do end end) end",
        "while true do xpcall(function() while true do end end, function() while true do end end) end",
        "local function f() while true do end end while true do pcall(coroutine.wrap(function() pcall(f) f() end)) end",
        "coroutine.wrap(function() local x <close> = setmetatable({}, { __close = function() while true do end end }) while true do end end)()",
        "local next = coroutine.wrap(function() while true do pcall(coroutine.yield) end end) while true do next() end",
        "local words = import('GameClient.Client').Words while true do pcall(words.GetNextNickName, words) end",
        "hotfix('GameClient.ModWords', 'GetNextNickName', function() while true do end end) import('GameClient.Client').Words:GetNextNickName()",
        "print(setmetatable({}, { __tostring = function() while true do end end }))",
        "error(setmetatable({}, { __tostring = function() while true do end end }))",
        "return ('a'):rep(30000):find(('a*'):rep(12) .. 'b')",
        "return ('a'):rep(5000):gsub('(.-)(.-)(.-)(.-)b', '')",
        "table.concat(setmetatable({}, { __index = table.concat }), '', 1, math.maxinteger - 1)",
        "table.insert(setmetatable({}, { __len = function() return math.maxinteger - 1 end }), 1, 1)",
        "table.sort(setmetatable({}, { __len = function() return 2000000000 end, __index = rawlen, __newindex = rawlen }))",
        "table.move({}, 1, '3000000000', 2)",
        "assert((''):rep(math.maxinteger - 1) == nil)",
        "local list = import('NorPlugin.Data.Json.JArray')() list:Add(list) return tostring(list)",
    ];

    [Fact]
    public void A_script_without_end_is_ended()
    {
        game.Expect("LuaException");
        double usual = LuaRuntime.TimeLimit;
        foreach (var script in Endless)
        {
            // Set anew in each round, since the checks at its end run under the usual limit.
            LuaRuntime.TimeLimit = 0.1;
            Assert.False(LuaApp.Ins.DoString(script, "endless", out _), script);
            // On a busy machine even a short script may take longer than that.
            LuaRuntime.TimeLimit = usual;
            // Shows that the state is still usable after the forced end: 1 to 100 add up to 5050.
            Assert.Equal(5050L, Run("local sum = 0 for i = 1, 100 do sum = sum + i end return sum"));
            // New coroutines must run to their end too, and not inherit the stop.
            Assert.Equal(3L, Run("return coroutine.wrap(function() for i = 1, 100000 do end return 3 end)()"));
        }
    }

    /// <summary>
    /// The first two grow step by step: a string that doubles passes 16 MiB after 24 rounds, and
    /// the table gains 1 MiB a time. The others ask for far too much at once, partly from .NET
    /// instead of Lua: two billion long values would take 16 GB.
    /// </summary>
    private static readonly string[] Greedy =
    [
        "local s = 'x' while true do s = s .. s end",
        "local t = {} while true do t[#t + 1] = ('x'):rep(2^20) .. #t end",
        "return ('x'):rep(2^35)",
        "local s = 'x' while true do s = tostring(import('NorPlugin.Data.Json.JString')(s)) .. s end",
        "return import('System.String')('x', 900000000)",
        "return array(typeof 'System.Int64', 2000000000)",
        "return import('System.Array').CreateInstance(typeof 'System.Int64', 2000000000)",
    ];

    [Fact]
    public void A_script_that_takes_all_memory_is_refused_more()
    {
        game.Expect("LuaException");
        // 16 << 20 is 16,777,216, small enough to be reached quickly and still ample for the 1 MiB
        // string below.
        LuaMemory.Limit = 16 << 20;
        try
        {
            foreach (var script in Greedy)
            {
                Assert.False(LuaApp.Ins.DoString(script, "greedy", out _), script);
                // What the refused script had taken must be free again, or this string would be
                // refused as well.
                Assert.True(LuaApp.Ins.DoString("return ('x'):rep(2^20)", "test", out _), script + string.Join("\n", game.Errors));
            }
        }
        finally
        {
            // Put back even when a check fails, as the limit is static and would hold for later
            // tests.
            LuaMemory.Limit = 256 << 20;
        }
    }
}
