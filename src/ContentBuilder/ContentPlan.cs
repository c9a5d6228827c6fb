/*
 * Lists the jobs for a source folder by walking its subfolders; the work itself sits in lambdas
 * that run only when Builder finds a job stale. The tree is walked anew for every plan, so a new
 * file brings a job and a removed one takes its job away, after which Builder deletes the
 * products.
 */
namespace ContentBuilder;

using ContentBuilder.Packs;
using ContentBuilder.Sounds;
using ContentBuilder.Sprites;

/// <summary>Which job makes what. Paths in products are the ones the game loads by.</summary>
public static class ContentPlan
{
    public static IReadOnlyList<Job> Jobs(string source)
    {
        var files = new SourceTree(source);
        var jobs = new List<Job> { Settings.DatabaseJob(files), Settings.Job(files) };
        jobs.AddRange(new AtlasBuilder(files).Jobs());
        jobs.AddRange(SoundBuilder.Jobs(files));
        jobs.AddRange(ScriptBuilder.Jobs(files));
        jobs.AddRange(PatchBuilder.Jobs(files));
        // Builder keys its manifest by job name, so names must differ between kinds: the prefix
        // keeps a picture and a poster of the same path apart.
        foreach (var (file, path) in files.Below("pictures", ".svg"))
            jobs.Add(new("picture " + path, [file], () => [new($"Resources/{path}.png", SvgPicture.Load(file.FullName, files.Show(file)).ToPng())]));
        foreach (var (file, path) in files.Below("posters", ".svg"))
            jobs.Add(new("poster " + path, [file], () => [new($"posters/{path}.png", SvgPicture.Load(file.FullName, files.Show(file)).ToPng())]));
        foreach (var (file, path) in files.Below("templates", ".xml"))
            jobs.Add(Copy(file, $"Resources/{path}.xml"));
        foreach (var (file, path) in files.Below("texts"))
            jobs.Add(Copy(file, $"Resources/{path}{file.Extension}"));
        foreach (var (file, path) in files.Below("world", ".xml"))
            jobs.Add(Copy(file, $"world/{path}{file.Extension}"));
        return jobs;
    }

    /// <summary>
    /// The product's path serves as the job's name too.
    /// </summary>
    public static Job Copy(FileInfo file, string path) => new(path, [file], () => [new(path, File.ReadAllBytes(file.FullName))]);
}
