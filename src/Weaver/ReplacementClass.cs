namespace Weaver;

using Mono.Cecil;

/// <summary>The game's class <c>Replacement</c>, as the woven module refers to it.</summary>
/// <param name="Answers">By the number of values that are handed over, up to <see cref="MostValues"/>.</param>
internal sealed record ReplacementClass(
    TypeReference Type, MethodReference[] Answers, MethodReference AnswersList, MethodReference Answer, MethodReference Written)
{
    public const int MostValues = 4;

    private const string Name = "Replacement", Home = "Game";

    public static ReplacementClass For(ModuleDefinition module)
    {
        var type = module.GetType(Name)
            ?? module.AssemblyResolver.Resolve(module.AssemblyReferences.Single(reference => reference.Name == Home)).MainModule.GetType(Name);
        MethodReference[] answers = [.. Enumerable.Range(0, MostValues + 1).Select(count => Method("Answers", count))];
        return new(module.ImportReference(type), answers, Method("AnswersList", 1), Method("get_Answer", 0), Method("Written", 1));

        MethodReference Method(string name, int count) =>
            module.ImportReference(type.Methods.Single(method => method.Name == name && method.Parameters.Count == count));
    }
}
