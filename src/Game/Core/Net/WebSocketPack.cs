namespace NorPlugin.Pack.Socket;

using Engine;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Security;

public interface IWebSocketPackListener
{
    void OnConnected();
    void OnClose();

    /// <summary>The server ended the session and says why.</summary>
    void OnDisconnected(string info);

    void OnRequest(PackItem pack);

    /// <summary>The next packet is about to go out. The queue may still be changed.</summary>
    void OnSending();

    /// <summary>The packet has its outcome. True: its callbacks don't run now.</summary>
    bool OnResponse(int index, PackItem pack);
}

/// <summary>
/// The one connection to the game server. Packets go out strictly one at a time and are matched with their answers by
/// id; every other message goes to the handler registered under its name. What the player sees is the listener's affair.
/// <para>
/// A packet whose answer doesn't come may have been carried out. It goes out again under the same id, which the server answers as before: a
/// silent one at once, another when the player says so. Later ones wait behind it, or its old amounts would overwrite their newer ones.
/// </para>
/// </summary>
public sealed partial class WebSocketPack : Component
{
    private const int PingInterval = 5;
    private const string OnPackResponse = "System.OnPackResponse", OnLogout = "System.OnLogout";

    private readonly Dictionary<string, Action<JArray>> rpcMap = [];
    private readonly LinkedList<PackItem> packQueue = new(), waitQueue = new();
    private PackConfig config = new();
    private IWebSocketPackListener listener = null!;
    private PackItem? sendingPack;
    private int nowPackID;

    /// <summary>Null unless pushes are being held.</summary>
    private List<PackItem>? heldPushes;

    /// <summary>Seconds of real time that a packet waits for its answer.</summary>
    public float TimeOut = 20;

    public static WebSocketPack Ins => Newest.OrNew<WebSocketPack>();

    /// <summary>Never to be logged.</summary>
    internal static string? SessionToken => Newest.Of<WebSocketPack>()?.config.Token;

    public bool IsSending => sendingPack is not null;

    /// <summary>A packet has gone out, and nobody knows yet what became of it.</summary>
    public bool IsAnswerDue => IsSending || packQueue.Any(pack => pack.HasGoneOut);

    /// <summary>
    /// While the player waits for requests that stand in line, as fifty do after a login, each answer lets the next one go out. This waits for
    /// it, so that he needn't see a frame for each.
    /// </summary>
    /// <returns>Whether something has come, for the next frame to take in.</returns>
    internal static bool WaitForAnswer(TimeSpan longest) => Newest.Of<WebSocketPack>()?.HearsAnswer(longest) == true;

    private bool HearsAnswer(TimeSpan longest) =>
        IsSending && packQueue.Any(static pack => !pack.NotShowWating) && SpinWait.SpinUntil(() => !socketEvents.IsEmpty, longest);

    private PackItem? NextToSend => sendingPack is null && packQueue.First is { Value: { AwaitsPlayer: false } pack } && IsAlive ? pack : null;

    protected override void OnCreated() => IsEnabled = false;

    public void Init(PackConfig config, IWebSocketPackListener listener)
    {
        this.config = config;
        this.listener = listener;
        IsEnabled = false;
    }

    /// <summary>Queues a packet, or moves it when it is queued already.</summary>
    /// <param name="first">At the head, ahead of all that wait but for what restores the session or has gone out before.</param>
    /// <param name="isTry">The player asked for another try: the attempts to connect count anew.</param>
    public void AddPack(PackItem pack, bool first, bool isTry)
    {
        if (!IsAlive)
        {
            if (isTry) connTry = 0;
            Connect();
        }
        IsEnabled = true;
        var queue = pack.NotAutoSend ? waitQueue : packQueue;
        queue.Remove(pack);
        var next = first ? queue.First : null;
        while (next is { Value: { RestoresSession: true } or { HasGoneOut: true } } && !pack.RestoresSession) next = next.Next;
        if (next is null) queue.AddLast(pack);
        else queue.AddBefore(next, pack);
        if (pack.NotAutoSend) return;
        // A player who can ask for something else has closed the question about a lost answer, so that request is tried again, too.
        if (!pack.NotShowWating && !pack.RestoresSession)
            foreach (var lost in packQueue.Where(other => other != pack && other.AwaitsPlayer).ToList()) BeginWait(lost);
        BeginWait(pack);
    }

    private void BeginWait(PackItem pack)
    {
        pack.StartTime = Clock.RealTime;
        pack.RetCode = ErrorCode.DEFAULT;
        listener.OnRequest(pack);
    }

    /// <summary>Keeps the server's news back while those who are to hear it are being set up. Answers come through.</summary>
    public void HoldPushes() => heldPushes = [];

    public void ReleasePushes()
    {
        var held = heldPushes;
        heldPushes = null;
        held?.ForEach(Deliver);
    }

    /// <summary>Releases the parked packets.</summary>
    public void AddAllWait()
    {
        var parked = waitQueue.ToList();
        waitQueue.Clear();
        foreach (var pack in parked)
        {
            pack.NotAutoSend = false;
            AddPack(pack, first: false, isTry: false);
        }
        if (!IsAlive) Connect();
    }

    /// <summary>One completion for all packets that wait to be sent now.</summary>
    public void AddBatchCallback(Action<bool>? onDone)
    {
        if (onDone is null) return;
        if (packQueue.Count == 0)
        {
            onDone(true);
            return;
        }
        var batch = new BatchSendCallback(onDone);
        foreach (var pack in packQueue) batch.AddPack(pack);
    }

    /// <summary>The first waiting packet that matches. The one in flight isn't looked at.</summary>
    public PackItem? Find(Predicate<PackItem> predicate) =>
        packQueue.Concat(waitQueue).FirstOrDefault(pack => predicate(pack));

    /// <summary>Whether such a request still waits, to go out or for its answer.</summary>
    public bool IsUnderWay(string module, string action)
    {
        return sendingPack is { } sent && IsMeant(sent) || Find(IsMeant) is not null;

        bool IsMeant(PackItem pack) => pack.M == module && pack.A == action;
    }

    public void RemoveAll(Predicate<PackItem> predicate)
    {
        foreach (var pack in packQueue.Where(p => predicate(p)).ToList()) packQueue.Remove(pack);
        foreach (var pack in waitQueue.Where(p => predicate(p)).ToList()) waitQueue.Remove(pack);
    }

    public void RegisterRPC(string name, Action<JArray> handler) => rpcMap[name] = handler;
    public void RemoveRPC(string name) => rpcMap.Remove(name);
    public void ClearRPC() => rpcMap.Clear();

    /// <summary>Back to the start, for the next login. Packets that still wait are dropped without a word.</summary>
    public void ResetClient()
    {
        heldPushes = null;
        ClearRPC();
        sendingPack = null;
        nowPackID = 0;
        connTry = 0;
        packQueue.Clear();
        waitQueue.Clear();
        IsEnabled = false;
        Close();
    }

    protected override void OnFrame()
    {
        RunSocketEvents();
        Send();
        CheckTimeOut();
    }

    private void Send()
    {
        if (NextToSend is not null) listener.OnSending();
        if (NextToSend is not { } pack) return;
        packQueue.RemoveFirst();
        // The answer to a login that is made again holds all that was pushed since the first.
        if (pack.HasGoneOut) heldPushes?.Clear();
        else pack.id = nowPackID++;
        sendingPack = pack;
        pack.StartTime = Clock.RealTime;
        pack.RetCode = ErrorCode.DEFAULT;
        pack.SendTimes++;
        var frame = pack.ToJson().ToString();
        SendText(config.IsEncrypt ? AESUtil.Encrypt(frame, config.EncryptKey, config.EncryptIV) : frame);
    }

    private void CheckTimeOut()
    {
        if (sendingPack is { } sent)
        {
            if (IsLate(sent)) Fail(sent);
            // A silent one is tried for ever, so the player behind it must hear of the trouble.
            if (sent is not { NotShowWating: true, SendTimes: > 2 }) return;
        }
        // A packet that timed out before it could be sent stays where it is. If nobody was told of it, it must not hide
        // the one behind it, for which the player is waiting.
        foreach (var pack in packQueue)
        {
            if (pack.RetCode == ErrorCode.DEFAULT && IsLate(pack)) Fail(pack);
            else if (pack.RetCode != ErrorCode.DEFAULT && pack.NotShowWating) continue;
            return;
        }
    }

    private bool IsLate(PackItem pack) => Clock.RealTime > pack.StartTime + TimeOut;

    private void Fail(PackItem pack)
    {
        if (pack.RetCode == ErrorCode.DEFAULT) pack.RetCode = ErrorCode.NET_CONNECT_ERROR;
        if (pack == sendingPack) PutBack();
        Finish(pack);
    }

    /// <summary>The packet in flight waits at the head again, behind what restores the session.</summary>
    private void PutBack()
    {
        var pack = sendingPack!;
        sendingPack = null;
        var next = packQueue.First;
        while (next is { Value.RestoresSession: true }) next = next.Next;
        if (next is null) packQueue.AddLast(pack);
        else packQueue.AddBefore(next, pack);
    }

    private void Finish(PackItem pack)
    {
        if (!listener.OnResponse(0, pack)) pack.InvokeCallback();
        if (pack == sendingPack) sendingPack = null;
        Send();
    }

    private void OnMessage(string text)
    {
        PackItem push;
        try
        {
            if (config.IsEncrypt) text = AESUtil.Decrypt(text, config.EncryptKey, config.EncryptIV);
            push = new PackItem(JObject.Parse(text) ?? throw new FormatException("No JSON object."));
        }
        catch (Exception e)
        {
            Log.Error($"[WebSocketPack] OnMessage format error! Content={text}");
            Log.Exception(e);
            return;
        }
        if (heldPushes is null || push.M + "." + push.A is OnPackResponse or OnLogout) Deliver(push);
        else heldPushes.Add(push);
    }

    private void Deliver(PackItem push)
    {
        var name = push.M + "." + push.A;
        if (!rpcMap.TryGetValue(name, out var handler))
        {
            Log.Error($"[WebSocketPack] RPC [{name}] not found! P={PackItem.ArgsText(push.P)}");
            return;
        }
        if (config.IsLogEnable && name != OnPackResponse) Log.Info($"[WebSocketPack] RPC [{name}], P={PackItem.ArgsText(push.P)}");
        PackItem.NowInvokingPack = push;
        try
        {
            handler(push.P!);
        }
        catch (Exception e)
        {
            Log.Error($"[WebSocketPack] RPC Error! [{name}], P={PackItem.ArgsText(push.P)}");
            Log.Exception(e);
        }
        finally
        {
            PackItem.NowInvokingPack = null;
        }
    }

    private void OnReply(JArray args)
    {
        var id = args[0].AsInt();
        if (sendingPack is { } pack && pack.id == id)
        {
            pack.SetNetMsg(args[1].AsArray());
            Finish(pack);
        }
        else Log.Error($"[WebSocketPack] Pack with ID {id} not found!");
    }

    private void OnServerLogout(JArray args) => listener.OnDisconnected(args.Opt(0).OptString("您与服务器已断开连接！"));
}
