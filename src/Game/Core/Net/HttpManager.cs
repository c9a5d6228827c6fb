/*
 * Runs web requests and polls them once per frame. Post and Get start the fetch at once and put it
 * on the shared list; OnFrame then reports progress, takes finished or overdue requests off the
 * list and calls their response callbacks. Exceptions from callbacks are logged by Guard.
 */
namespace NorPlugin.Http;

using Engine;

/// <summary>The error is null on success, else the transport's text or <see cref="HttpManager.TIMEOUT_ERROR"/>.</summary>
public delegate void OnHttpResponse(string? error, WebFetch www);

/// <summary>From 0 to 1.</summary>
public delegate void OnProgress(float progress);

/// <summary>Form posts and downloads, answered on the main thread.</summary>
public sealed class HttpManager : Component
{
    public const float DEFAUT_TIMEOUT = 20;
    public const string TIMEOUT_ERROR = "TimeOut";

    private sealed record HttpRequest(WebFetch Www, OnHttpResponse? OnDone, OnProgress? OnProgress, double AddTime, float TimeOut);

    private readonly List<HttpRequest> requests = [];

    public static HttpManager ins => Newest.OrNew<HttpManager>();

    public static void SimplePost(string url, WebForm form, OnHttpResponse? onResponse, OnProgress? onProgress = null) =>
        Post(url, form, onResponse, onProgress, DEFAUT_TIMEOUT);

    public static void SimpleGet(string url, OnHttpResponse? onResponse, OnProgress? onProgress = null) =>
        Get(url, onResponse, onProgress, DEFAUT_TIMEOUT);

    /// <param name="timeOut">Seconds of real time; 0 waits for ever.</param>
    public static void Post(string url, WebForm form, OnHttpResponse? onResponse, OnProgress? onProgress, float timeOut) =>
        ins.requests.Add(new(WebFetch.Start(url, form), onResponse, onProgress, Clock.RealTime, timeOut));

    public static void Get(string url, OnHttpResponse? onResponse, OnProgress? onProgress, float timeOut) =>
        ins.requests.Add(new(WebFetch.Start(url), onResponse, onProgress, Clock.RealTime, timeOut));

    protected override void OnFrame()
    {
        // By index, since a callback may start another request and so lengthen the list, which
        // would break a foreach.
        for (int i = 0; i < requests.Count; i++)
        {
            var request = requests[i];
            // Read once, so that the cancelling and the error passed on agree. An answer that is
            // there when the time runs out still counts as done.
            var isDone = request.Www.IsDone;
            if (isDone || (request.TimeOut > 0 && Clock.RealTime - request.AddTime >= request.TimeOut))
            {
                // Removed first: a callback that raises must not be called again.
                requests.RemoveAt(i--);
                if (!isDone) request.Www.Cancel();
                Guard(() => request.OnDone?.Invoke(isDone ? request.Www.Error : TIMEOUT_ERROR, request.Www));
            }
            // Also runs in the frame in which the request ended, so a progress call can follow the
            // response callback.
            if (request.OnProgress is { } onProgress) Guard(() => onProgress(request.Www.Progress));
        }
    }

    /// <summary>
    /// Keeps one raising callback from stopping the loop, which would leave the requests behind it
    /// unserved in this frame.
    /// </summary>
    private static void Guard(Action call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
