namespace NorPlugin.Http;

using System.Net.Http;
using System.Text;
using NorPlugin.Pack;

/// <summary>
/// One transfer, running in the background and looked at from the main thread. Also stands for a local file that was
/// read already, so that callers treat both alike.
/// </summary>
public sealed class WebFetch
{
    private static HttpClient? client;

    private readonly CancellationTokenSource cancel = new();
    private volatile bool isDone;
    private volatile float progress;

    private WebFetch(string url) => Url = url;

    public string Url { get; }
    public bool IsDone => isDone;
    public float Progress => progress;

    /// <summary>Null when the transfer succeeded.</summary>
    public string? Error { get; private set; }
    public byte[] Bytes { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith("\uFEFF"u8) ? Bytes.AsSpan(3) : Bytes);

    /// <summary>Posts a form, or gets the address when there is none.</summary>
    public static WebFetch Start(string url, WebForm? form = null)
    {
        var fetch = new WebFetch(url);
        Interlocked.Increment(ref Traffic.Requests);
        Traffic.Begin();
        fetch.Completion = Task.Run(() => fetch.Run(form));
        return fetch;
    }

    /// <summary>A file that was read already; null when there is none.</summary>
    public static WebFetch FromBytes(string path, byte[]? bytes)
    {
        var fetch = new WebFetch(path) { Bytes = bytes ?? [], Error = bytes is null ? $"{path} does not exist" : null };
        fetch.End();
        return fetch;
    }

    /// <summary>Ends with the transfer and never raises.</summary>
    internal Task Completion { get; private set; } = Task.CompletedTask;

    public void Cancel() => cancel.Cancel();

    private async Task Run(WebForm? form)
    {
        try
        {
            // Time-outs are the callers' business, and a download may take long.
            var http = client ?? Interlocked.CompareExchange(ref client, new HttpClient { Timeout = Timeout.InfiniteTimeSpan }, null) ?? client;
            using var request = new HttpRequestMessage(form is null ? HttpMethod.Get : HttpMethod.Post, Url);
            if (form is not null) request.Content = new FormUrlEncodedContent(form.fields);
            using var response = await http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel.Token);
            Bytes = await Receive(response.Content);
            if (!response.IsSuccessStatusCode) Error = $"{(int)response.StatusCode} {response.ReasonPhrase}";
        }
        catch (Exception e)
        {
            // Whatever goes wrong out there is the transfer's result, for the caller to show.
            Error = e.Message;
        }
        finally
        {
            End();
            Interlocked.Decrement(ref Traffic.Running);
        }
    }

    private async Task<byte[]> Receive(HttpContent content)
    {
        var length = content.Headers.ContentLength;
        var bytes = new MemoryStream((int)Math.Min(length ?? 0, 1 << 24));
        var buffer = new byte[1 << 16];
        await using var stream = await content.ReadAsStreamAsync(cancel.Token);
        while (true)
        {
            int read = await stream.ReadAsync(buffer, cancel.Token);
            if (read == 0) return bytes.ToArray();
            bytes.Write(buffer, 0, read);
            if (length > 0) progress = Math.Min(1, bytes.Length / (float)length);
        }
    }

    private void End()
    {
        progress = 1;
        isDone = true;
    }
}
