/*
 * Serves HTTP on a free local port, answering each POST with Answer and other requests with the
 * text "file", and counts them all.
 */
namespace Tests.Update;

using System.Net;
using System.Text;

/// <summary>Says the same to every update check, whatever the client has done since.</summary>
internal sealed class StubbornBackend : IDisposable
{
    private readonly HttpListener listener = new();
    private volatile int requests;

    public StubbornBackend()
    {
        // Starts between 20000 and 39999 by process id, so process 45678 tries 25678 first, and
        // moves up until a port can be opened.
        for (int port = 20000 + Environment.ProcessId % 20000; !listener.IsListening; port++)
            try
            {
                Url = $"http://127.0.0.1:{port}/";
                // Drops the prefix that failed in the round before.
                listener.Prefixes.Clear();
                listener.Prefixes.Add(Url);
                listener.Start();
            }
            catch (HttpListenerException)
            {
                // Somebody else's port.
            }
        Task.Run(Serve);
    }

    public string Url { get; private set; } = "";
    public string Answer { get; set; } = "";
    public int Requests => requests;

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            var context = await listener.GetContextAsync();
            requests++;
            context.Response.Close(Encoding.UTF8.GetBytes(context.Request.HttpMethod == "POST" ? Answer : "file"), willBlock: false);
        }
    }

    public void Dispose() => listener.Close();
}
