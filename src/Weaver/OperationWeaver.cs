/*
 * Rewrites the chosen methods of a Mono.Cecil module so that each first asks a static field of its
 * own for a replacement. Run picks the methods by IsOpen and CanBeReplaced, adds one class that
 * holds the fields, and gives each method to Weave. Weave puts the instructions from Question
 * before the body, and Question gets the call with the object and the arguments from Ask. Values
 * travel as objects, so methods whose values can't be boxed are left out beforehand.
 */
namespace Weaver;

using Mono.Cecil;
using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

/// <summary>
/// Gives each operation its first lines, which ask what a script has put in its place:
/// <code>if (Replaced.n is { } other &amp;&amp; other.Answers(this, count)) return (int)other.Answer;</code>
/// Without a replacement that costs the look at one static field.
/// </summary>
internal sealed class OperationWeaver(ModuleDefinition module, string[] folders)
{
    /// <summary>The line number that debuggers step over.</summary>
    private const int Hidden = 0xFEEFEE;

    private const string Closed = "ClosedToScriptsAttribute";

    private readonly ReplacementClass replacement = ReplacementClass.For(module);
    private readonly TypeDefinition fields = new("", "ReplacedOperations",
        TypeAttributes.Abstract | TypeAttributes.Sealed | TypeAttributes.BeforeFieldInit, module.TypeSystem.Object);

    public void Run()
    {
        // Woven before.
        if (module.GetType(fields.Name) is not null) return;
        // The list is complete before the class is added, since GetTypes walks the collection that
        // Types.Add changes, and before Weave alters any body that CanBeReplaced has to judge.
        var operations = module.GetTypes().Where(IsOpen).SelectMany(type => type.Methods).Where(CanBeReplaced).ToList();
        module.Types.Add(fields);
        foreach (var operation in operations) Weave(operation);
    }

    /// <summary>
    /// A nested type is open only if the types around it are, so closing a class closes what it
    /// contains. A struct would be handed over as a boxed copy, and changes to that copy would be
    /// lost.
    /// </summary>
    private static bool IsOpen(TypeDefinition type) =>
        !type.IsValueType && !type.IsInterface && !type.Name.StartsWith('<') && !IsClosed(type) && (type.DeclaringType is null || IsOpen(type.DeclaringType));

    private static bool IsClosed(IMemberDefinition member) => member.CustomAttributes.Any(attribute => attribute.AttributeType.Name == Closed);

    /// <summary>
    /// Weave relies on this check for a first sequence point: without one the source is null and
    /// the method is refused. Program ends each folder with a separator, so a folder "Game" doesn't
    /// let in files from "GameClient".
    /// </summary>
    private bool CanBeReplaced(MethodDefinition method) =>
        method is { HasBody: true, IsConstructor: false, HasGenericParameters: false, AggressiveInlining: false }
        && !method.Name.StartsWith('<') && !IsClosed(method) && !((method.IsGetter || method.IsSetter) && IsPlain(method.Body))
        && method.Parameters.All(parameter => CanBePacked(TypeOf(parameter))) && CanBePacked(method.ReturnType)
        && method.DebugInformation.SequencePoints.FirstOrDefault()?.Document.Url is { } source
        && Array.Exists(folders, folder => source.StartsWith(folder, StringComparison.Ordinal));

    /// <summary>An accessor that only reads or writes a field is compiled into its callers, and would no longer be.</summary>
    private static bool IsPlain(MethodBody body) =>
        body.CodeSize < 16 && body.Instructions.All(instruction => instruction.OpCode.FlowControl != FlowControl.Call);

    /// <summary>
    /// Ref returns, pointers and ref structs such as Span can't become objects. A by-reference
    /// parameter still passes, because TypeOf has taken the reference off. The test for a required
    /// modifier also refuses init accessors, whose void return type carries one.
    /// </summary>
    private static bool CanBePacked(TypeReference type) =>
        type is { IsByReference: false, IsPointer: false, IsFunctionPointer: false, IsRequiredModifier: false }
        && (!type.IsValueType || type.Resolve().CustomAttributes.All(attribute => attribute.AttributeType.Name != "IsByRefLikeAttribute"));

    private static TypeReference TypeOf(ParameterDefinition parameter) =>
        parameter.ParameterType is ByReferenceType reference ? reference.ElementType : parameter.ParameterType;

    private void Weave(MethodDefinition method)
    {
        var field = new FieldDefinition($"{fields.Fields.Count}", FieldAttributes.Static | FieldAttributes.Assembly, replacement.Type);
        fields.Fields.Add(field);
        var il = method.Body.GetILProcessor();
        // Jumps in the body that lead back to its first instruction still end here, behind the
        // question, so a loop at the start doesn't ask again.
        var written = method.Body.Instructions[0];
        Instruction[] question = [.. Question(il, method, field, written)];
        foreach (var instruction in question) il.InsertBefore(written, instruction);
        method.Body.Optimize();

        var lines = method.DebugInformation;
        // The document is borrowed from the first real line, which CanBeReplaced has made sure of.
        // The scope is moved as well, to cover the method from its new start.
        lines.SequencePoints.Insert(0, new SequencePoint(question[0], lines.SequencePoints[0].Document) { StartLine = Hidden, EndLine = Hidden });
        if (lines.Scope is { } scope) scope.Start = new InstructionOffset(question[0]);
    }

    /// <param name="written">Where the operation begins as it was written.</param>
    private IEnumerable<Instruction> Question(ILProcessor il, MethodDefinition method, FieldDefinition field, Instruction written)
    {
        // Both branches use up what was pushed and reach the written code with an empty stack.
        // That is why the field is loaded anew for each use and not duplicated.
        yield return il.Create(OpCodes.Ldsfld, field);
        yield return il.Create(OpCodes.Brfalse, written);
        yield return il.Create(OpCodes.Ldsfld, field);
        foreach (var instruction in Ask(il, method)) yield return instruction;
        yield return il.Create(OpCodes.Brfalse, written);
        foreach (var parameter in method.Parameters.Where(parameter => parameter.ParameterType.IsByReference && !parameter.IsIn))
        {
            yield return il.Create(OpCodes.Ldarg, parameter);
            yield return il.Create(OpCodes.Ldsfld, field);
            // Index doesn't count the object: in an instance method with one ref parameter, that
            // parameter is 0 here but stands at place 1 among the values of Ask.
            yield return il.Create(OpCodes.Ldc_I4, parameter.Index);
            yield return il.Create(OpCodes.Call, replacement.Written);
            yield return il.Create(OpCodes.Unbox_Any, TypeOf(parameter));
            yield return il.Create(OpCodes.Stobj, TypeOf(parameter));
        }
        if (method.ReturnType.MetadataType != MetadataType.Void)
        {
            yield return il.Create(OpCodes.Ldsfld, field);
            yield return il.Create(OpCodes.Call, replacement.Answer);
            yield return il.Create(OpCodes.Unbox_Any, method.ReturnType);
        }
        yield return il.Create(OpCodes.Ret);
    }

    /// <summary>With the object and the arguments: a few are handed over singly, which is less to compile, more of them in a list.</summary>
    private IEnumerable<Instruction> Ask(ILProcessor il, MethodDefinition method)
    {
        List<ParameterDefinition> values = [.. method.Parameters];
        if (method.HasThis) values.Insert(0, method.Body.ThisParameter);
        // The object counts too: an instance method with three parameters has four values and
        // calls Answers[4]; with four parameters it has five and needs the list.
        bool isList = values.Count > ReplacementClass.MostValues;
        if (isList)
        {
            yield return il.Create(OpCodes.Ldc_I4, values.Count);
            yield return il.Create(OpCodes.Newarr, module.TypeSystem.Object);
        }
        foreach (var (place, value) in values.Index())
        {
            var type = TypeOf(value);
            if (isList)
            {
                // Storing an element consumes the array reference, so a second one stays behind
                // for the next element and for the call.
                yield return il.Create(OpCodes.Dup);
                yield return il.Create(OpCodes.Ldc_I4, place);
            }
            yield return il.Create(OpCodes.Ldarg, value);
            if (value.ParameterType.IsByReference) yield return il.Create(OpCodes.Ldobj, type);
            if (type.IsValueType || type.IsGenericParameter) yield return il.Create(OpCodes.Box, type);
            if (isList) yield return il.Create(OpCodes.Stelem_Ref);
        }
        yield return il.Create(OpCodes.Call, isList ? replacement.AnswersList : replacement.Answers[values.Count]);
    }
}
