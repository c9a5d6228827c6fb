/*
 * Brings an output folder up to date with a plan of jobs. Under a lock file, Run gets the plan,
 * compares each job's fingerprint with the manifest and makes those that differ or whose products
 * are gone. They run in parallel, so no job may rely on another's products. Products that no entry
 * claims any longer are deleted. The manifest is written last, so a run broken off earlier leaves
 * the old one, and the changed jobs come up again.
 */
namespace ContentBuilder;

using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

/// <summary>
/// Done counts the jobs that were run, failed ones too; both numbers are 0 when the plan itself
/// failed.
/// </summary>
public sealed record BuildResult(int Done, int Total, IReadOnlyList<string> Errors);

/// <summary>
/// Runs the jobs whose sources changed since the last run. A manifest beside the products remembers what every job was made from.
/// </summary>
public sealed class Builder(string output)
{
    private sealed record Entry(string Print, string[] Products);

    private string ManifestPath => Path.Combine(output, ".manifest");

    public BuildResult Run(Func<IReadOnlyList<Job>> plan)
    {
        Directory.CreateDirectory(output);
        using var gate = WaitForOthers();
        IReadOnlyList<Job> jobs;
        try
        {
            jobs = plan();
        }
        catch (ContentException e)
        {
            return new(0, 0, [e.Message]);
        }
        var before = ReadManifest();
        var after = new ConcurrentDictionary<string, Entry>();
        var errors = new ConcurrentBag<string>();
        var stale = new List<(Job Job, string Print)>();
        foreach (var job in jobs)
        {
            var print = Fingerprint(job);
            if (before.TryGetValue(job.Name, out var old) && old.Print == print && old.Products.All(p => File.Exists(Full(p))))
                after[job.Name] = old;
            else
                stale.Add((job, print));
        }
        // Up to here after holds only names that before has too, so equal counts mean that no job
        // has left the plan. If one has, its products must still be deleted below.
        if (stale.Count == 0 && before.Count == after.Count) return new(0, jobs.Count, []);

        // Without buffering a thread takes one job at a time, so none waits in a batch behind a
        // slow one.
        Parallel.ForEach(Partitioner.Create(stale, EnumerablePartitionerOptions.NoBuffering), item =>
        {
            try
            {
                after[item.Job.Name] = new(item.Print, Make(item.Job));
            }
            catch (Exception e)
            {
                foreach (var error in Describe(e, item.Job)) errors.Add(error);
                // The last good products stay in place; the empty print makes the job run again.
                if (before.TryGetValue(item.Job.Name, out var old))
                    after[item.Job.Name] = old with { Print = "" };
            }
        });

        // Entries kept for failed jobs count here too, and a product that moved to another job
        // stays.
        var wanted = after.Values.SelectMany(e => e.Products).ToHashSet();
        foreach (var path in before.Values.SelectMany(e => e.Products).Where(p => !wanted.Contains(p)))
            File.Delete(Full(path));
        WriteManifest(after);
        return new(stale.Count, jobs.Count, [.. errors.Distinct().Order(StringComparer.Ordinal)]);
    }

    /// <returns>The products' paths.</returns>
    private string[] Make(Job job)
    {
        // The list runs a lazy job to its end before the first write, so one that throws midway
        // replaces nothing.
        var products = job.Make().ToList();
        foreach (var product in products)
            Write(product);
        return [.. products.Select(p => p.Path)];
    }

    private static IEnumerable<string> Describe(Exception error, Job job) =>
        (error is AggregateException many ? many.Flatten().InnerExceptions : (IEnumerable<Exception>)[error])
            .Select(inner => inner is ContentException or Engine.ArtException ? inner.Message : $"{job.Name}: {inner}");

    private string Full(string path) => Path.Combine(output, path);

    private void Write(Product product) => Engine.Storage.Write(Full(product.Path), product.Bytes);

    private FileStream WaitForOthers()
    {
        // 1200 waits of 50 ms give another run about a minute; after that the IOException goes to
        // the caller.
        for (int tries = 0; ; tries++)
            try
            {
                return new(Path.Combine(output, ".lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (tries < 1200)
            {
                Thread.Sleep(50);
            }
    }

    private static string Fingerprint(Job job)
    {
        // Sources count by path, length and write time, not by content. Twelve bytes of the hash
        // give 24 hex digits, so a real print never equals the empty one of a failed job.
        var text = new StringBuilder(job.Version).Append(job.Settings);
        foreach (var file in job.Sources)
            text.Append(file.FullName).Append('|').Append(file.Length).Append('|').Append(file.LastWriteTimeUtc.Ticks).Append('\n');
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())), 0, 12);
    }

    // One job a line: name, print, products, split by tabs.
    private Dictionary<string, Entry> ReadManifest()
    {
        var entries = new Dictionary<string, Entry>();
        if (!File.Exists(ManifestPath)) return entries;
        // A failed job's line keeps its empty second field, so its products still start at the
        // third. A line without a tab is skipped.
        foreach (var line in File.ReadAllLines(ManifestPath))
            if (line.Split('\t') is [var name, var print, .. var products])
                entries[name] = new(print, products);
        return entries;
    }

    private void WriteManifest(IEnumerable<KeyValuePair<string, Entry>> entries)
    {
        var text = new StringBuilder();
        foreach (var (name, entry) in entries.OrderBy(e => e.Key, StringComparer.Ordinal))
            text.Append(name).Append('\t').Append(entry.Print).Append(string.Concat(entry.Products.Select(p => "\t" + p))).Append('\n');
        Write(new(".manifest", Encoding.UTF8.GetBytes(text.ToString())));
    }
}
