/*
 * Runs one WebSocket connection in the background and reports to its owner through three
 * callbacks. Open starts Run, which connects, then lets SendAll and ReceiveAll work side by side
 * until the server closes, something fails or Close cancels. Send only queues text. Each step also
 * keeps the Traffic counters in balance.
 */
namespace NorPlugin.Pack.Socket;

using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

/// <summary>
/// One connection, used once. Its events come on threads of their own: open at most once, then messages, and closed
/// exactly once, also when it never opened.
/// </summary>
internal sealed class SocketClient
{
    private readonly ClientWebSocket socket = new();
    private readonly CancellationTokenSource cancel = new();
    /// <summary>
    /// SendAll is its one reader, which keeps the order and never starts a second SendAsync while
    /// one is running, as ClientWebSocket demands.
    /// </summary>
    private readonly Channel<string> outgoing = Channel.CreateUnbounded<string>();

    public required Action Opened { get; init; }
    public required Action<string> Received { get; init; }

    /// <summary>With the reason when it wasn't an orderly end.</summary>
    public required Action<string?> Closed { get; init; }

    public bool IsOpen => socket.State == WebSocketState.Open;

    public SocketClient(TimeSpan pingInterval, TimeSpan pingTimeOut)
    {
        socket.Options.KeepAliveInterval = pingInterval;
        socket.Options.KeepAliveTimeout = pingTimeOut;
    }

    public void Open(Uri address)
    {
        // Counted before the task starts, and taken back at the end of Connect, whatever its
        // outcome.
        Traffic.Begin();
        Task.Run(() => Run(address));
    }

    public void Send(string text)
    {
        Interlocked.Increment(ref Traffic.Requests);
        outgoing.Writer.TryWrite(text);
    }

    public void Close()
    {
        // Cancelling makes the pending await in Run throw, so Closed still comes, a little later
        // and with a reason.
        outgoing.Writer.TryComplete();
        cancel.Cancel();
    }

    private async Task Run(Uri address)
    {
        string? reason = null;
        bool hasOpened = false;
        try
        {
            await Connect(address);
            Interlocked.Increment(ref Traffic.Connections);
            hasOpened = true;
            var sending = SendAll();
            await ReceiveAll();
            // Ends the loop in SendAll; otherwise awaiting it would hang here.
            outgoing.Writer.TryComplete();
            await sending;
        }
        catch (Exception e)
        {
            // Refused, dropped or closed by us: for the owner it is the same, the connection has ended.
            reason = e.GetBaseException().Message;
        }
        finally
        {
            Closed(reason);
            if (hasOpened) Interlocked.Decrement(ref Traffic.Connections);
            socket.Dispose();
        }
    }

    private async Task Connect(Uri address)
    {
        try
        {
            await socket.ConnectAsync(address, cancel.Token);
            Opened();
        }
        finally
        {
            Interlocked.Decrement(ref Traffic.Running);
        }
    }

    private async Task SendAll()
    {
        await foreach (var text in outgoing.Reader.ReadAllAsync(cancel.Token))
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, cancel.Token);
    }

    private async Task ReceiveAll()
    {
        var buffer = new byte[1 << 16];
        var message = new MemoryStream();
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(), cancel.Token);
            if (part.MessageType == WebSocketMessageType.Close)
            {
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, cancel.Token);
                return;
            }
            // A message may come in parts: 100,000 bytes need at least two reads of up to 65,536.
            // Decoding waits for the last, since a cut can split a character.
            message.Write(buffer, 0, part.Count);
            if (!part.EndOfMessage) continue;
            Received(Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length));
            Interlocked.Increment(ref Traffic.Received);
            // Also moves the write position back to 0, and keeps the memory.
            message.SetLength(0);
        }
    }
}
