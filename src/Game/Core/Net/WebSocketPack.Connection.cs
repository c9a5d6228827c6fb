namespace NorPlugin.Pack.Socket;

using System.Collections.Concurrent;
using Engine;

/// <summary>Connecting, and connecting again after a drop.</summary>
public sealed partial class WebSocketPack
{
    // What happened on the socket's threads, with the socket it happened to: an event of a connection that was given up
    // meanwhile must not touch its successor.
    private readonly ConcurrentQueue<(SocketClient From, Action Event)> socketEvents = new();
    private SocketClient? socket;
    private double connectStart, reconnectAt = double.MaxValue;
    private bool opened;
    private int connTry;

    public int ReconnectTry = 10;
    public float ReconnectInterval = 2;

    /// <summary>The listener has heard of the connection, too: what restores the session must go out first.</summary>
    public bool IsAlive => opened && socket is { IsOpen: true };

    public void Connect()
    {
        if (socket is not null) return;
        reconnectAt = double.MaxValue;
        if (!config.PackURL.StartsWith("ws://", StringComparison.OrdinalIgnoreCase) || !Uri.TryCreate(config.PackURL, UriKind.Absolute, out var address))
        {
            Log.Error($"[WebSocketPack] Incorrect URL:{config.PackURL}");
            GiveUp();
            return;
        }
        connTry++;
        if (config.IsLogEnable) Log.Info($"[WebSocketPack] Start connect URL:{config.PackURL}! (Try {connTry} times)");
        IsEnabled = true;
        connectStart = Clock.RealTime;
        SocketClient made = null!;
        made = new SocketClient(TimeSpan.FromSeconds(PingInterval), TimeSpan.FromSeconds(TimeOut))
        {
            Opened = () => socketEvents.Enqueue((made, OnOpened)),
            Received = text => socketEvents.Enqueue((made, () => OnMessage(text))),
            Closed = reason => socketEvents.Enqueue((made, () => OnClosed(reason))),
        };
        socket = made;
        made.Open(address);
    }

    private void SendText(string text) => socket!.Send(text);

    private void RunSocketEvents()
    {
        while (socketEvents.TryDequeue(out var happened))
            if (happened.From == socket) happened.Event();
        // A server that takes the connection and then says nothing would hold every further attempt back.
        if (socket is not null && !opened && Clock.RealTime > connectStart + TimeOut / 2)
        {
            socket.Close();
            OnClosed("no answer");
        }
        // Real time: a paused fight must come back online, too.
        if (Clock.RealTime >= reconnectAt) Connect();
    }

    private void OnOpened()
    {
        if (config.IsLogEnable) Log.Info("[WebSocketPack] Connected to server");
        RegisterRPC(OnPackResponse, OnReply);
        RegisterRPC(OnLogout, OnServerLogout);
        connTry = 0;
        opened = true;
        listener.OnConnected();
    }

    private void OnClosed(string? reason)
    {
        if (!opened && connTry == 1) Log.Error($"[WebSocketPack] Cannot connect to {config.PackURL}: {reason}");
        if (config.IsLogEnable) Log.Info("[WebSocketPack] Connection is Closed!");
        socket = null;
        opened = false;
        listener.OnClose();
        if (!IsEnabled) return;
        if (connTry < ReconnectTry) reconnectAt = Clock.RealTime + ReconnectInterval;
        else GiveUp();
    }

    /// <summary>Stops trying. Whoever waits is told first, since nothing times out any more.</summary>
    private void GiveUp()
    {
        var waiting = sendingPack is { NotShowWating: false } ? sendingPack : packQueue.FirstOrDefault(pack => !pack.NotShowWating);
        if (waiting is not null) Fail(waiting);
        IsEnabled = false;
    }

    public void Close()
    {
        socket?.Close();
        socket = null;
        opened = false;
    }

    protected override void OnDisabled()
    {
        reconnectAt = double.MaxValue;
        connTry = 0;
        Close();
        if (sendingPack is not null) PutBack();
    }
}
