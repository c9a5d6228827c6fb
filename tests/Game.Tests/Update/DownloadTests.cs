/*
 * Tests a download run against a small local HTTP server, and the sweeping of temporary files. The
 * server answers each request with only the first bytes of a correct reply, one byte more each
 * time, so every possible cut is tried. Both tests work in one temporary folder, which is deleted
 * afterwards.
 */
namespace Tests.Update;

using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;
using NorPlugin.Security;

public sealed class DownloadTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("download-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_download_cut_off_at_any_byte_leaves_no_file()
    {
        var content = Encoding.ASCII.GetBytes("The quick brown fox");
        var answer = Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {content.Length}\r\nConnection: close\r\n\r\n").Concat(content).ToArray();
        // Shared by the loop below and the serving task: the loop raises it only after a run is
        // over, and the task reads it when it answers.
        var length = 0;
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // The doubled braces leave {0} and {1} in the text, as places for the download run to
        // fill.
        var url = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/{{0}}-{{1}}";
        var serving = Task.Run(async () =>
        {
            while (length <= answer.Length)
            {
                using var client = await listener.AcceptTcpClientAsync();
                // Waits for the request to arrive before answering; what it says doesn't matter.
                await client.GetStream().ReadAtLeastAsync(new byte[4096], 1);
                await client.GetStream().WriteAsync(answer.AsMemory(0, length));
            }
        });
        for (; length <= answer.Length; length++)
        {
            var run = Fetch(url, new Patch(1, 0, MD5Util.GetMD5(content), 0));
            // Only the complete reply may succeed. With no byte at all, or with the last one
            // missing, there must be an error and an empty folder.
            Assert.Equal(length == answer.Length, run.Error is null);
            Assert.Equal(length == answer.Length ? 1 : 0, Directory.GetFiles(folder).Length);
        }
        Assert.Equal(content, File.ReadAllBytes(Path.Combine(folder, "file")));
    }

    [Fact]
    public void Only_what_no_running_program_writes_is_swept_away()
    {
        // Any live process but this one will do; id 0 is skipped.
        var other = Process.GetProcesses().First(process => process.Id > 0 && process.Id != Environment.ProcessId).Id;
        // The first two carry ids of running processes and must stay. No process is expected to
        // have the id int.MaxValue, and the last name has no id, so those two must go.
        string[] names = [$"file.{other}.tmp", $"file.{Environment.ProcessId}.tmp", $"file.{int.MaxValue}.tmp", "file.tmp"];
        foreach (var name in names) File.WriteAllText(Path.Combine(folder, name), "");
        Storage.Sweep(folder);
        Assert.Equal(names[..2].Order(), Directory.GetFiles(folder).Select(Path.GetFileName).Order());
    }

    private DownloadRun Fetch(string url, Patch patch)
    {
        var run = DownloadRun.Start(folder, url, [new("file", patch)]);
        Assert.True(SpinWait.SpinUntil(() => run.IsOver, TimeSpan.FromSeconds(20)));
        return run;
    }
}
