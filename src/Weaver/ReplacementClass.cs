namespace Weaver;

using Mono.Cecil;

/// <summary>The game's class <c>Replacement</c>, as the woven module refers to it.</summary>
internal sealed record ReplacementClass(TypeReference Type, MethodReference Answers, MethodReference Answer, MethodReference Written)
{
    private const string Name = "Replacement", Home = "Game";

    public static ReplacementClass For(ModuleDefinition module)
    {
        var type = module.GetType(Name)
            ?? module.AssemblyResolver.Resolve(module.AssemblyReferences.Single(reference => reference.Name == Home)).MainModule.GetType(Name);
        return new(module.ImportReference(type), Method("Answers"), Method("get_Answer"), Method("Written"));

        MethodReference Method(string name) => module.ImportReference(type.Methods.Single(method => method.Name == name));
    }
}
