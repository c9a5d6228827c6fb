/*
 * Gives a client an address whose behaviour a test can change while it runs. The constructor only
 * picks a port; nothing listens there until Behave is first given a manner other than Refuse, so
 * connections are refused until then. After that one accept loop hands over each connection to its
 * own Serve, which reads the shared manner once, at the start. A later change therefore affects
 * new connections, while those already open go on as they began.
 */
namespace Tests;

using System.Net;
using System.Net.Sockets;

/// <summary>Stands between the client and the server at an address of its own, and misbehaves until told otherwise.</summary>
public sealed class Relay : IDisposable
{
    public enum Manner { Refuse, StaySilent, TalkNonsense, Forward }

    private readonly int target;
    private TcpListener? listener;
    private volatile Manner manner;

    public Relay(int target)
    {
        this.target = target;
        // Port 0 lets the system choose a free port. The probe is closed on leaving the
        // constructor, which frees the number for Behave.
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        Port = ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    public int Port { get; }

    public void Behave(Manner next)
    {
        // Stored before the listener opens, so that the first connection already meets it.
        manner = next;
        if (next == Manner.Refuse || listener is not null) return;
        listener = new TcpListener(IPAddress.Loopback, Port);
        listener.Start();
        _ = Accept(listener);
    }

    private async Task Accept(TcpListener from)
    {
        try
        {
            while (true) _ = Serve(await from.AcceptTcpClientAsync());
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The listener was closed.
        }
    }

    private async Task Serve(TcpClient client)
    {
        using var _ = client;
        try
        {
            var stream = client.GetStream();
            switch (manner)
            {
                case Manner.StaySilent:
                    await stream.CopyToAsync(Stream.Null);
                    break;
                case Manner.TalkNonsense:
                    // A client that hangs up before 64 bytes causes an EndOfStreamException, which
                    // is an IOException and ends up in the catch below.
                    await stream.ReadExactlyAsync(new byte[64]);
                    await stream.WriteAsync("What?\r\n\r\n"u8.ToArray());
                    break;
                default:
                    using (var server = new TcpClient())
                    {
                        await server.ConnectAsync(IPAddress.Loopback, target);
                        // As soon as one direction ends, both sockets are disposed, which ends the
                        // other copy too.
                        await Task.WhenAny(stream.CopyToAsync(server.GetStream()), server.GetStream().CopyToAsync(stream));
                    }
                    break;
            }
        }
        catch (Exception e) when (e is IOException or SocketException)
        {
            // One side hung up.
        }
    }

    public void Dispose() => listener?.Dispose();
}
