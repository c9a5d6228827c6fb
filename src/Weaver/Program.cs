using Mono.Cecil;
using Weaver;

// Weaver ASSEMBLY REFERENCES PROJECT FOLDER...: the assembly is rewritten in place, with its debugging information.
if (args is not [var file, var references, var project, _, ..])
{
    Console.Error.WriteLine("Weaver ASSEMBLY REFERENCES PROJECT FOLDER...");
    return 1;
}
using var resolver = new References(File.ReadAllLines(references));
using var module = ModuleDefinition.ReadModule(file, new ReaderParameters { AssemblyResolver = resolver, ReadSymbols = true, InMemory = true });
var folders = args[3..].Select(folder => Path.Combine(project, folder.Replace('/', Path.DirectorySeparatorChar)) + Path.DirectorySeparatorChar).ToArray();
new OperationWeaver(module, folders).Run();
module.Write(file, new WriterParameters { WriteSymbols = true });
return 0;
