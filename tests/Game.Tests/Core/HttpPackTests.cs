/*
 * Sends packets through HttpPack to a small HTTP server on this machine and follows them by what
 * the listener is told. The constructor starts the server and then points HttpPack at it; each
 * test sets "answer" before adding packets. The story field records the calls to the listener in
 * order, and received holds the batches as they arrived.
 */
namespace Tests.Core;

using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Web;
using NorPlugin.Data.Json;
using NorPlugin.Pack;
using NorPlugin.Pack.Http;

/// <summary>Packets in batches over plain posts, against a backend that answers as each test says.</summary>
[Collection("client")]
public sealed class HttpPackTests : IDisposable, IHttpPackListener
{
    private readonly GameHost game = new();
    private readonly HttpListener backend = new();
    private readonly List<string> received = [], story = [];
    private Func<JArray, string> answer = _ => "{}";
    /// <summary>
    /// How many more failed packets the listener asks to have kept for another try.
    /// </summary>
    private int failures;

    public HttpPackTests()
    {
        // Port 0 lets the system choose a free port. The probe is disposed before the backend
        // starts, as both cannot listen on it.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            backend.Prefixes.Add($"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/");
        }
        backend.Start();
        // Not awaited: the loop answers in the background while the test runs the game.
        _ = Serve();
        HttpPack.Ins.Init(new PackConfig { PackURL = backend.Prefixes.First(), UserID = 7, Token = "secret" }, this);
    }

    public void Dispose()
    {
        backend.Close();
        game.Dispose();
    }

    private async Task Serve()
    {
        while (backend.IsListening)
        {
            HttpListenerContext context;
            // Closing the backend in Dispose breaks off the pending wait with one of these
            // exceptions, which is how the loop ends.
            try { context = await backend.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            var form = HttpUtility.ParseQueryString(await new StreamReader(context.Request.InputStream).ReadToEndAsync());
            lock (received) received.Add(form["pack"]!);
            await context.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(answer(JArray.Parse(form["pack"]!)!)));
            context.Response.Close();
        }
    }

    void IHttpPackListener.OnStartSend(IReadOnlyList<PackItem> sendList) => story.Add($"send {sendList.Count}");
    void IHttpPackListener.OnEndSend(IReadOnlyList<PackItem> sendList) => story.Add("answer");
    void IHttpPackListener.OnFinish(PackItem pack) => story.Add($"{pack.A} done");

    bool IHttpPackListener.OnErrorResponse(int index, PackItem pack)
    {
        story.Add($"{index}: {pack.A} {pack.RetCode.Code}");
        // True keeps the packet for the next batch, false gives it up. With failures at 1, the
        // first call returns true and later ones false.
        return failures-- > 0;
    }

    [Fact]
    public void A_batch_goes_out_once_and_what_failed_goes_with_the_next()
    {
        game.ExpectLosses();
        failures = 1;
        // Replies are keyed by the packet's number, not by its place in the batch. The first has
        // only "1", so Second fails with code 1002; it later goes out alone and is still answered
        // under "2".
        answer = packs => packs.Count == 2 ? """{"1":"[0,[5]]"}""" : """{"2":"[0,[6]]"}""";
        var outcomes = new List<string>();
        HttpPack.Ins.AddPack(new PackItem { M = "A", A = "First", CallBack = p => outcomes.Add($"{p.A} {p.Msg}") });
        HttpPack.Ins.AddPack(new PackItem { M = "A", A = "Second", NotAutoSend = true, CallBack = p => outcomes.Add($"{p.A} {p.Msg}") });
        game.Until(() => story.Contains("0: Second 1002"));
        Assert.Equal(["First [5]"], outcomes);

        // Second is marked NotAutoSend, so after its failure it waits for this call.
        HttpPack.Ins.Send();
        game.Until(() => outcomes.Count == 2);
        Assert.Equal("Second [6]", outcomes[1]);
        Assert.Equal(["send 2", "answer", "First done", "0: Second 1002", "send 1", "answer", "Second done"], story);
        Assert.Equal(2, received.Count);
    }

    [Fact]
    public void Nonsense_fails_every_packet_of_the_batch_and_no_log_shows_the_token()
    {
        game.ExpectLosses();
        game.Expect("JsonReaderException", "json err");
        // The reply contains the token and is no JSON, so a log entry that quoted it would give
        // the token away and fail the last check.
        answer = _ => "secret <html>";
        bool? done = null;
        HttpPack.Ins.AddPack(new PackItem { M = "A", A = "Only" });
        HttpPack.Ins.AddBatchCallback(success => done = success);
        game.Until(() => done is not null);
        Assert.False(done);
        Assert.Contains("0: Only 1002", story);
        Assert.DoesNotContain(game.Log, line => line.Contains("secret"));
    }
}
