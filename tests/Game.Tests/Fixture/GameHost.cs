namespace Tests;

using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using LocalServer;
using Microsoft.Extensions.Time.Testing;
using NorPlugin.Data.Json;
using NorPlugin.Http;
using NorPlugin.Pack;
using NorPlugin.Pack.Socket;
using NorPlugin.Security;

/// <summary>All tests that run the client are of this collection: it is one per process.</summary>
[CollectionDefinition("client", DisableParallelization = true)]
public class ClientCollection;

/// <summary>
/// The real client without a window, against a real server on the loopback. Time passes in steps: an hour of play takes
/// seconds, and before each step the wire is given the time it needs, so answers never come late.
/// </summary>
public sealed partial class GameHost : IDisposable
{
    private static readonly TimeSpan WirePatience = TimeSpan.FromSeconds(1);

    /// <summary>Making one takes as long as a whole test, so all servers of a process find the same.</summary>
    private static readonly byte[] SigningKey = System.Security.Cryptography.RSA.Create(2048).ExportPkcs8PrivateKey();

    public static readonly string Content = Path.GetFullPath("../../../../../build/content", AppContext.BaseDirectory);

    /// <summary>Clips drive every fight. The art never changes, so it is built once for all tests.</summary>
    private static readonly WorldArt Art = new(Path.Combine(Content, "world"));

    private readonly FakeTimeProvider time = new(new DateTimeOffset(2030, 5, 14, 4, 0, 0, TimeSpan.Zero));
    private readonly string folder = Directory.CreateTempSubdirectory("game-").FullName;
    private readonly Action<Client>? adjust;
    private readonly WireWatch wire;
    private readonly List<string> expected = [];
    private bool isWireLossy;

    /// <summary>What the client wrote to its log, problems marked by their level.</summary>
    public List<string> Log { get; } = [];
    public IEnumerable<string> Errors => Log.Where(line => line.StartsWith("Error", StringComparison.Ordinal));

    /// <summary>Any of these fails the test when it ends.</summary>
    public IEnumerable<string> UnexpectedErrors => Errors.Where(line => !IsExpected(line));

    public bool IsExpected(string error) => expected.Exists(error.Contains);

    /// <summary>Errors that hold one of these texts belong to the test.</summary>
    public void Expect(params string[] texts) => expected.AddRange(texts);

    /// <summary>The test changes the client alone, or asks the server for what no screen would: these facts of the player may differ at its end.</summary>
    /// <param name="facts">Their names, or how they begin.</param>
    public void ExpectDifference(params string[] facts) => expected.AddRange(facts.Select(fact => $"Error: {fact}"));

    /// <summary>The test breaks connections or talks to silent parties: what hasn't arrived within a second is given up.</summary>
    public void ExpectLosses()
    {
        isWireLossy = true;
        wire.Patience = WirePatience;
    }

    /// <summary>From here on all arrives again, however long the machine takes.</summary>
    public void EndLosses() => wire.Patience = WireWatch.GoodPatience;

    public Server Server { get; }
    public FakeTimeProvider Time => time;

    /// <param name="settings">Changes to the start configuration.</param>
    /// <param name="adjust">Changes to the client before it comes alive.</param>
    /// <param name="seed">Of the server's chance.</param>
    public GameHost(Action<JsonObject>? settings = null, Action<Client>? adjust = null, int seed = 1)
    {
        this.adjust = adjust;
        time.SetLocalTimeZone(TimeZoneInfo.Utc);
        StartEngine();
        Engine.Storage.Write(Path.Combine(folder, "server", "signing.key"), SigningKey);
        Server = Server.Start(new ServerOptions
        {
            StateFolder = Path.Combine(folder, "server"),
            TableFile = Path.Combine(Content, "Resources/GameData.bytes"),
            TablePassword = Resources.Load<TextAsset>("SQLitePassword")!.Text,
            PacketKey = AESKey.Key("PackKey"),
            PacketIV = AESKey.IV("PackKey"),
            PatchFolder = Directory.CreateDirectory(PatchFolder).FullName,
            PosterFolder = Path.Combine(Content, "posters"),
            ForbiddenWords = Resources.Load<TextAsset>("DFA")!.Text,
            Clock = time,
            Seed = seed,
            Log = text => { lock (Log) Log.Add("Server: " + text); },
            Error = text => { lock (Log) Log.Add("Error: Server: " + text); },
            Population = Population.None,
        });
        wire = new WireWatch(() => (Server.Received, Server.Answered, Server.Sent, Server.Connections));
        NothingSilentAttribute.Watch(this);
        Configure(settings);
        StartGame();
    }

    private void StartEngine()
    {
        World.Reset();
        SpinWait.SpinUntil(() => Traffic.Running == 0, WirePatience);
        Statics.Reset();
        Clock.Provider = time;
        WorldArt.Shipped = Art;
        Storage.DataFolder = PlayerFolder;
        Engine.Log.Written += (level, text) => { lock (Log) Log.Add($"{level}: {text}"); };
        Resources.AddSource(new AssetFolder(Path.Combine(Content, "Resources")));
    }

    private void StartGame()
    {
        UResources.AddStreamingSource(Shipped);
        UResources.AddStreamingSource(new AssetFolder(SettingsFolder));
        Startup.Run(adjust);
    }

    /// <summary>The start is through and nothing lies over the interface, though nobody has logged in.</summary>
    public void PassStart()
    {
        // The login begins a session of its own when the update is through.
        Until(() => Client.Login.Info.LoginURL.Length > 0);
        UI.Load.CloseUI();
        UI.Load.ClearUI();
    }

    /// <summary>The player ends the program and starts it again.</summary>
    public void Restart()
    {
        WaitForWire();
        Preferences.Save();
        StartEngine();
        // Until the server notices that he has gone it may push to him, and the new client would wait for that in vain.
        SpinWait.SpinUntil(() => Server.Connections == 0, WirePatience);
        CountAnew();
        StartGame();
    }

    /// <summary>The same, and back into the game: what a test tells of the player has to be as it was.</summary>
    public void RestartUnchanged(Func<string> story)
    {
        WaitForAnswers();
        Assert.Empty(Errors);
        var before = story();
        Restart();
        this.Login();
        Assert.Equal(before, story());
    }

    /// <summary>What the server has heard and said by now has nothing to do with the client.</summary>
    public void CountAnew() => wire.CountAnew();

    /// <summary>What the server offers to download, and its notices; empty at first.</summary>
    public string PatchFolder => Path.Combine(folder, "patches");

    /// <summary>Where everything lies that the client keeps on the device.</summary>
    public string PlayerFolder => Path.Combine(folder, "player");

    private static AssetFolder Shipped => new(Path.Combine(Content, "StreamingAssets"));
    public string SettingsFolder => Path.Combine(folder, "settings");

    /// <summary>Puts the shipped configuration with the server's addresses and key, and with changes, where the client reads it.</summary>
    public void Configure(Action<JsonObject>? settings)
    {
        var values = JsonNode.Parse(DESUtil.DefaultDecrypt(Shipped.Read("GameConfig.bytes")!))!.AsObject();
        var urls = values[values["Environment"]!.GetValue<string>()]!["URL"]!.AsObject();
        foreach (var (name, url) in Server.Endpoints) urls[name] = url;
        values["ScriptKey"] = Server.PublicKey;
        settings?.Invoke(values);
        Directory.CreateDirectory(SettingsFolder);
        File.WriteAllBytes(Path.Combine(SettingsFolder, "GameConfig.bytes"), DESUtil.DefaultEncrypt(Encoding.UTF8.GetBytes(values.ToJsonString())));
    }

    /// <summary>Logs the device's visitor in and enters a server, until all modules are up to date.</summary>
    public void Login(string server = "1")
    {
        LoginAccount(server);
        bool? done = null;
        var questions = NoticeTip.TipDatas.Count;
        Client.Network.DoLoginGameServer(success => done = success);
        Until(() => done is not null || NoticeTip.TipDatas.Count > questions);
        WaitForAnswers();
        Assert.True(done, string.Join('\n', [.. NoticeTip.TipDatas.Select(tip => tip.Content), .. Log.TakeLast(15)]));
        UI.Load.CloseUI();
    }

    /// <summary>Until no request waits for its answer.</summary>
    public void WaitForAnswers()
    {
        Step();
        Until(() => !WebSocketPack.Ins.IsSending && Client.DataPack.FindPack(_ => true) is null);
    }

    /// <summary>Back to the login's screen. For an answer that this cuts off, the fixture would wait in vain.</summary>
    public void Logout()
    {
        WaitForAnswers();
        Client.Login.Logout();
        Until(() => Client.Login.IsLogout && UI.Load.CurrentLoad == UIType.Load_Login);
    }

    /// <summary>Who logs in from now on, in the place of the device's visitor.</summary>
    public (string UserId, string Token)? Account { get; set; }

    /// <summary>The account's session and the chosen server, without entering it.</summary>
    public void LoginAccount(string server = "1")
    {
        world = int.Parse(server);
        changedUnseen.Clear();
        if (Account is { } chosen)
        {
            Client.Login.Info.UserID = int.Parse(chosen.UserId);
            Client.Login.Info.Token = chosen.Token;
        }
        else
        {
            var account = Authenticate();
            Client.Login.Info.UserID = account["userID"].AsInt();
            Client.Login.Info.Token = account["token"].AsString();
            Client.Login.Info.CanSpeak = account["speak"].AsString() == "";
        }
        Client.Network.NowServer = new ServerInfo { ID = server, UUID = server, URL = $"ws://127.0.0.1:{Server.Port}" };
    }

    /// <summary>A new session of this device's account, as the backend describes it.</summary>
    public JObject Authenticate()
    {
        Until(() => Client.Login.Info.LoginURL.Length > 0);
        var form = new WebForm();
        form.AddField("dvID", Client.Config.DeviceID);
        JObject? account = null;
        HttpManager.SimplePost(Client.Config.LoginURL + "c=Player&a=quick_login", form, (_, www) => account = JObject.OptParse(www.Text)["result"].AsObject());
        Until(() => account is not null);
        return account!;
    }

    /// <summary>One frame, after everything that is under way on the wire has arrived.</summary>
    public void Step(float seconds = 1 / 30f)
    {
        WaitForWire();
        time.Advance(TimeSpan.FromSeconds(seconds));
        World.Tick(seconds);
        Stepped?.Invoke(seconds);
    }

    /// <summary>After each frame, with its seconds.</summary>
    public event Action<float>? Stepped;

    /// <summary>Seconds that <see cref="Until"/> doesn't count.</summary>
    public float Grace { get; set; }

    /// <summary>Lets the game run until something holds; fails when that takes longer than it may.</summary>
    public void Until(Func<bool> holds, float seconds = 60, float step = 1 / 30f, [CallerArgumentExpression(nameof(holds))] string what = "")
    {
        for (var end = Clock.RealTime - Grace + seconds; !holds(); Step(step))
            if (Clock.RealTime - Grace > end)
                Assert.Fail($"{what} didn't come true in {seconds} s of play. The screen says: {string.Join(", ", ShownElements.Texts)}. The log ends with:\n{string.Join('\n', Log.TakeLast(15))}");
    }

    public void Play(float seconds, float step = 1 / 30f)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end;) Step(step);
    }

    /// <summary>Whether an element of that name, or with that text, can be seen.</summary>
    public static bool IsShown(string nameOrText) => ShownElements.Find(nameOrText).Any();

    /// <summary>Presses and releases an element, by its name or text, as soon as it can be reached.</summary>
    public void Tap(string nameOrText, float seconds = 30) => TapAt(Reach(nameOrText, seconds));

    /// <summary>Presses and releases a point of the screen. Whoever presses the same place again has looked at it first: else it is one double click.</summary>
    public void TapAt(Vector2 point)
    {
        while (UiInput.IsDoubleClick(point)) Step();
        Input.FeedPointer(point, true);
        Step();
        Input.FeedPointer(point, false);
        Step();
    }

    /// <summary>Keeps a finger on an element for a while.</summary>
    public void Hold(string nameOrText, float seconds)
    {
        var point = Reach(nameOrText);
        Input.FeedPointer(point, true);
        Play(seconds);
        Input.FeedPointer(point, false);
        Step();
    }

    private Vector2 Reach(string nameOrText, float seconds = 60)
    {
        Until(() => ShownElements.Reach(nameOrText) is not null, seconds, what: $"Reaching \"{nameOrText}\"");
        return ShownElements.Reach(nameOrText)!.Value;
    }

    /// <summary>Presses and releases a key.</summary>
    public void Press(Key key)
    {
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        Step();
    }

    /// <summary>Lets the game run until something can be seen.</summary>
    public void See(string nameOrText, float seconds = 30) => Until(() => IsShown(nameOrText), seconds, what: $"Seeing \"{nameOrText}\"");

    /// <summary>Puts a text into a field, in the place of what stands there.</summary>
    public void Type(string field, string text)
    {
        Tap(field);
        Input.FeedKey(Key.SelectAll, true);
        Step();
        Input.FeedKey(Key.SelectAll, false);
        Input.FeedText(text);
        Step();
    }

    private void WaitForWire()
    {
        if (wire.Wait() is not { } missing) return;
        lock (Log) Log.Add($"{(isWireLossy ? "Info" : "Error")}: The fixture went on with {missing}");
    }

    public void Dispose()
    {
        Conclude();
        World.Reset();
        SpinWait.SpinUntil(() => Traffic.Running == 0, WirePatience);
        others.ForEach(other => other.Dispose());
        Server.Dispose();
        Statics.Reset();
        Directory.Delete(folder, recursive: true);
    }
}
