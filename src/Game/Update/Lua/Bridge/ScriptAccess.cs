using System.Numerics;
using System.Reflection;
using Engine;

/// <summary>
/// Decides what scripts see: the public classes of the game and of the engine, except those that lead to the machine, and
/// plain values and collections. Anything else is a handle that they can pass on and nothing more.
/// </summary>
internal static class ScriptAccess
{
    private static readonly Assembly[] Own = [typeof(ScriptAccess).Assembly, typeof(Component).Assembly];

    private static readonly Type[] Plain =
    [
        typeof(object), typeof(string), typeof(bool), typeof(byte), typeof(int), typeof(long), typeof(float), typeof(double),
        typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(System.Drawing.RectangleF), typeof(DateTime), typeof(TimeSpan),
        typeof(System.Collections.IList),
    ];

    /// <summary>The class of that full name, when scripts may use it.</summary>
    public static Type? Find(string name) =>
        Own.Select(assembly => assembly.GetType(name)).FirstOrDefault(type => type is not null && IsOpen(type))
        ?? Array.Find(Plain, type => type.FullName == name);

    /// <summary>Whether its members may be used. Texts are Lua's own; what makes them here would know no limit.</summary>
    public static bool IsOpen(Type type)
    {
        if (type == typeof(string)) return false;
        if (type.IsArray || type == typeof(Array) || Array.IndexOf(Plain, type) >= 0) return true;
        if (Array.IndexOf(Own, type.Assembly) < 0) return type.Namespace is "System.Collections" or "System.Collections.Generic";
        for (var outer = type; outer is not null; outer = outer.DeclaringType)
            if (!(outer.IsPublic || outer.IsNestedPublic) || outer.IsDefined(typeof(ClosedToScriptsAttribute), false)) return false;
        return true;
    }

    public static bool IsOpen(MemberInfo member) =>
        member.Name != nameof(GetType) && IsOpen(member.DeclaringType!) && !member.IsDefined(typeof(ClosedToScriptsAttribute), false);
}

/// <summary>A class as scripts see it: its static members, and a call that makes an object.</summary>
internal sealed record ClassReference(Type Type)
{
    public override string ToString() => Type.FullName!;
}
