using System.Diagnostics;
using ContentBuilder;
using ContentBuilder.Publishing;

// ContentBuilder [source folder [output folder]]
// ContentBuilder source folder --complete PROGRAM FILES: adds to the published program what has to lie beside it; FILES lists where its own files come from
if (args is [var content, "--complete", var program, var files])
    try
    {
        PublishedFolder.Complete(new(Path.GetFullPath(content)), Path.GetFullPath(program), File.ReadLines(files));
        return 0;
    }
    catch (ContentException e)
    {
        Console.Error.WriteLine(e.Message);
        return 1;
    }

var watch = Stopwatch.StartNew();
// Jobs split their work further and wait for it; without spare threads they would wait for each other.
ThreadPool.SetMinThreads(Environment.ProcessorCount * 4, 4);
var source = Path.GetFullPath(args.Length > 0 ? args[0] : Path.Combine(ProjectRoot(), "content"));
var output = Path.GetFullPath(args.Length > 1 ? args[1] : Path.Combine(source, "../build/content"));

var result = new Builder(output).Run(() => ContentPlan.Jobs(source));
foreach (var error in result.Errors)
    Console.Error.WriteLine(error);
if (result.Done > 0)
    Console.WriteLine($"content: {result.Done} of {result.Total} parts rebuilt in {watch.Elapsed.TotalSeconds:0.0} s");
return result.Errors.Count > 0 ? 1 : 0;

static string ProjectRoot()
{
    foreach (var start in new[] { Environment.CurrentDirectory, AppContext.BaseDirectory })
        for (var folder = new DirectoryInfo(start); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "content/settings.json"))) return folder.FullName;
    return Environment.CurrentDirectory;
}
