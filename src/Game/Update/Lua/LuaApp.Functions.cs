using Engine;

/// <summary>What scripts find in the global table.</summary>
public sealed partial class LuaApp
{
    /// <summary>The game's own memory knows no other limit for scripts.</summary>
    private const int LongestArray = 1 << 24;

    private void AddFunctions(LuaRuntime state)
    {
        var global = state.Global;
        global["import"] = state.Bind(Import);
        global["cstype"] = state.Bind(static a => (a.FirstOrDefault() as ClassReference ?? throw new LuaException("cstype needs a class")).Type);
        global["dofile"] = state.Bind(a => DoFile(Text(a, "dofile needs a path")));
        global["typeof"] = state.Bind(static a => ScriptAccess.Find(Text(a, "typeof needs the name of a type")));
        global["isnull"] = state.Bind(static a => !(a.FirstOrDefault() is SceneObject or Component or Asset && a[0].Exists()));
        global["array"] = state.Bind(static a => a is [Type type, long length, ..] && length is >= 0 and <= LongestArray
            ? Array.CreateInstance(type, (int)length)
            : throw new LuaException("array needs a type and a length"));
        global["hotfix"] = state.Bind(HotFix.Replace);
    }

    private static string Text(object?[] arguments, string problem) => arguments.FirstOrDefault() as string ?? throw new LuaException(problem);

    /// <summary>A class by its full name, for its static members and to make objects.</summary>
    private static object? Import(object?[] arguments)
    {
        var name = Text(arguments, "import needs the name of a class");
        return new ClassReference(ScriptAccess.Find(name) ?? throw new LuaException($"There is no class {name}"));
    }
}
