/*
 * Runs one client's WebSocket as two loops that share a channel of outgoing texts. Run reads
 * requests and hands each to the server, while Write sends what the channel holds, one text at a
 * time. Push and Answer encode a frame, apply a fault if there is one, and queue it. Completing
 * the channel ends the writer once it has sent what is left, and Run waits for that before it
 * counts the connection out.
 */
namespace LocalServer.Game;

using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using System.Threading.Channels;

/// <summary>One client's WebSocket. Whatever is sent leaves in the order of sending.</summary>
internal sealed class Connection(WebSocket socket, GameServer server, Counters counters)
{
    private const int MaxRequest = 1 << 20;

    /// <summary>
    /// Unbounded, so TryWrite fails only once the channel is completed; Queue relies on this to
    /// count just what it accepted.
    /// </summary>
    private readonly Channel<string> outgoing = Channel.CreateUnbounded<string>();

    /// <summary>Who speaks here; null before "System"/"Login".</summary>
    public Session? Session { get; set; }

    public async Task Run(CancellationToken stop)
    {
        counters.Connected(1);
        var writing = Write(stop);
        try
        {
            while (await Read(stop) is { } text)
            {
                counters.Received();
                server.Receive(this, text);
                counters.Answered();
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException)
        {
            // The client went away without a word, or the server stops.
        }
        // Without this the writer would go on waiting for texts, and the next line with it.
        outgoing.Writer.TryComplete();
        await writing;
        counters.Connected(-1);
    }

    public void Push(string frame) => Send(frame, Fault.None);

    /// <summary>
    /// The result is cloned because a JSON node can have only one parent.
    /// </summary>
    public void Answer(long id, JsonArray result, Fault fault) => Send(Frame("System.OnPackResponse", [id, result.DeepClone()]), fault);

    /// <summary>Ends the connection after everything sent so far.</summary>
    public void Close() => outgoing.Writer.TryComplete();

    /// <param name="name">"Module.Action".</param>
    public static string Frame(string name, JsonArray arguments) => name.Split('.') is [var module, var action]
        ? Wire.Text(new JsonObject { ["M"] = module, ["A"] = action, ["P"] = arguments })
        : throw new ArgumentException($"{name} is no name of a push.");

    private void Send(string json, Fault fault)
    {
        var text = server.Encode(json);
        switch (fault)
        {
            case Fault.Drop:
                return;
            // Aborting makes the pending read and write fail, which ends both loops.
            case Fault.Close:
                socket.Abort();
                return;
            case Fault.Delay:
                _ = Later(text);
                return;
            case Fault.Garble:
                text = Faults.Garble(text);
                break;
            // Queued here and again below, so it counts as two frames.
            case Fault.Repeat:
                Queue(text);
                break;
        }
        Queue(text);
    }

    private async Task Later(string text)
    {
        // Texts queued meanwhile overtake this one; if the channel is completed by then, it is
        // dropped uncounted.
        await server.Delay();
        Queue(text);
    }

    private void Queue(string text)
    {
        if (outgoing.Writer.TryWrite(text))
            counters.Sent(1);
    }

    private async Task Write(CancellationToken stop)
    {
        var underWay = 0;
        try
        {
            await foreach (var text in outgoing.Reader.ReadAllAsync(stop))
            {
                underWay = 1;
                await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, stop);
                underWay = 0;
            }
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, stop);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            // Completed before draining, so nothing can be queued and counted afterwards. With one
            // text in mid-send and three waiting, underWay ends at 4 and Sent takes back 4.
            outgoing.Writer.TryComplete();
            // What the connection took with it was never sent.
            while (outgoing.Reader.TryRead(out _))
                underWay++;
            counters.Sent(-underWay);
        }
    }

    /// <summary>The next message, null at the end of the connection.</summary>
    private async Task<string?> Read(CancellationToken stop)
    {
        using var message = new MemoryStream();
        var buffer = new byte[8192];
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, stop);
            if (part.MessageType == WebSocketMessageType.Close || message.Length + part.Count > MaxRequest) return null;
            message.Write(buffer, 0, part.Count);
            // Decoded only when whole, since a character's bytes may be split between parts.
            if (part.EndOfMessage) return Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length);
        }
    }
}
