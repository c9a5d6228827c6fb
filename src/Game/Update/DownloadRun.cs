using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using Engine;
using NorPlugin.Http;
using NorPlugin.Pack;
using NorPlugin.Security;

/// <summary>
/// Brings the files of a folder up to date, one after another, beside the frame. A file appears under its name only when
/// it is whole and has the right digest.
/// </summary>
internal sealed class DownloadRun
{
    private readonly ConcurrentQueue<KeyValuePair<string, Patch>> done = new();
    private readonly KeyValuePair<string, Patch>[] files;
    private readonly string folder, baseUrl;
    private volatile WebFetch? transfer;
    private volatile int number;
    private volatile bool isOver, isStopped;

    private DownloadRun(string folder, string? baseUrl, IEnumerable<KeyValuePair<string, Patch>> files)
    {
        this.folder = folder;
        this.baseUrl = baseUrl ?? "";
        this.files = [.. files];
    }

    public int Total => files.Length;

    /// <summary>The number of the current file, from 1.</summary>
    public int Number => number;
    public string Name => files[Math.Max(0, number - 1)].Key;
    public float Progress => transfer?.Progress ?? 1;

    /// <summary>Nothing more happens; what was done may still wait to be taken.</summary>
    public bool IsOver => isOver;

    /// <summary>Why the run broke off.</summary>
    public string? Error { get; private set; }

    /// <summary>Ends it early, since its files cannot be used.</summary>
    public void Stop(string error)
    {
        Error ??= error;
        isStopped = true;
        transfer?.Cancel();
    }

    public static DownloadRun Start(string folder, string? baseUrl, IEnumerable<KeyValuePair<string, Patch>> files)
    {
        var run = new DownloadRun(folder, baseUrl, files);
        Traffic.Begin();
        Task.Run(run.Run);
        return run;
    }

    /// <summary>The next file that is as it should be.</summary>
    public bool TryTake([MaybeNullWhen(false)] out string name, out Patch patch)
    {
        var any = done.TryDequeue(out var file);
        name = file.Key;
        patch = file.Value;
        return any;
    }

    private async Task Run()
    {
        try
        {
            foreach (var (name, patch) in files)
            {
                if (isStopped) return;
                number++;
                var path = Storage.Inside(folder, name)!;
                if (patch.NeedDelete) File.Delete(path);
                else Storage.Write(path, await Fetch(name, patch));
                done.Enqueue(new(name, patch));
            }
        }
        catch (Exception e)
        {
            Error ??= e.Message;
        }
        finally
        {
            isOver = true;
            Interlocked.Decrement(ref Traffic.Running);
        }
    }

    private async Task<byte[]> Fetch(string name, Patch patch)
    {
        var url = baseUrl.Replace("{0}", Uri.EscapeDataString(name)).Replace("{1}", patch.Version.ToString());
        var fetch = transfer = WebFetch.Start(url);
        await fetch.Completion;
        var error = fetch.Error ?? (MD5Util.EqualIgnoreCase(MD5Util.GetMD5(fetch.Bytes), patch.MD5) ? null : "The file arrived damaged");
        return error is null ? fetch.Bytes : throw new IOException($"{name}  {error}  url:{url}");
    }
}
