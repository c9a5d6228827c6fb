/*
 * Resolves a reference by its simple name against a fixed list of files, and throws for a name
 * outside it. Each assembly read is kept for later requests and belongs to this resolver until
 * Dispose.
 */
namespace Weaver;

using Mono.Cecil;

/// <summary>Finds assemblies among the files that the compiler was given.</summary>
internal sealed class References(string[] files) : BaseAssemblyResolver
{
    private readonly Dictionary<string, string> files = files.ToDictionary(file => Path.GetFileNameWithoutExtension(file), StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, AssemblyDefinition> read = [];

    public override AssemblyDefinition Resolve(AssemblyNameReference name)
    {
        if (read.TryGetValue(name.Name, out var known)) return known;
        if (!files.TryGetValue(name.Name, out var file)) throw new AssemblyResolutionException(name);
        // The reader gets this same resolver, so the assembly's own references are looked up in
        // the list too.
        return read[name.Name] = AssemblyDefinition.ReadAssembly(file, new ReaderParameters { AssemblyResolver = this });
    }

    protected override void Dispose(bool disposing)
    {
        foreach (var assembly in read.Values) assembly.Dispose();
        base.Dispose(disposing);
    }
}
