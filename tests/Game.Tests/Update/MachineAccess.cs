namespace Tests.Update;

using System.Diagnostics;
using System.Reflection;
using System.Runtime.InteropServices;
using Engine;
using GameClient;
using Microsoft.Data.Sqlite;

/// <summary>Finds the code of the game that touches files, programs or code from elsewhere.</summary>
internal static class MachineAccess
{
    private static readonly Type[] Doors =
    [
        typeof(File), typeof(Directory), typeof(FileInfo), typeof(DirectoryInfo), typeof(FileSystemInfo), typeof(FileStream), typeof(Process),
        typeof(Assembly), typeof(NativeLibrary), typeof(Marshal), typeof(SqliteConnection), typeof(SqliteConnectionStringBuilder), typeof(MethodBase),
        typeof(MethodInfo),
    ];

    private const BindingFlags Any = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
    private static readonly byte[] Calls = [0x28, 0x6F, 0x73];

    /// <summary>Public classes with members that scripts can use and that, themselves or in what the compiler made of them, go through a door.</summary>
    public static IEnumerable<Type> Users() =>
        from type in new[] { typeof(Client).Assembly, typeof(Component).Assembly }.SelectMany(assembly => assembly.GetTypes())
        let owner = Owner(type)
        where ScriptAccess.IsOpen(owner)
        where type.GetMethods(Any).Cast<MethodBase>().Concat(type.GetConstructors(Any)).Any(method => !IsClosed(method, type) && UsesDoor(method))
        select owner;

    /// <summary>The class that a programmer wrote.</summary>
    private static Type Owner(Type type) => type.Name.Contains('<') && type.DeclaringType is { } outer ? Owner(outer) : type;

    private static bool IsClosed(MethodBase method, Type type)
    {
        // A lambda or an iterator is named after the member that it is in.
        var name = (type.Name.Contains('<') && !type.Name.Contains("<>") ? type.Name : method.Name).Split('<', '>') is [_, var inner, ..] ? inner : method.Name;
        var members = Owner(type).GetMember(name.Replace("get_", "").Replace("set_", ""), Any);
        return members.Length > 0 && members.All(member => member.IsDefined(typeof(ClosedToScriptsAttribute)));
    }

    private static bool UsesDoor(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int i = 0; i + 5 <= code.Length; i++)
            if (Array.IndexOf(Calls, code[i]) >= 0 && Target(method, BitConverter.ToInt32(code, i + 1)) is { } target && Array.IndexOf(Doors, target) >= 0)
                return true;
        return false;
    }

    private static Type? Target(MethodBase method, int token)
    {
        if (token >>> 24 is not (0x06 or 0x0A or 0x2B)) return null;
        try
        {
            return method.Module.ResolveMethod(token, method.DeclaringType!.GetGenericArguments(),
                method.IsGenericMethod ? method.GetGenericArguments() : null)?.DeclaringType;
        }
        catch (ArgumentException)
        {
            // These bytes were no call.
            return null;
        }
    }
}
