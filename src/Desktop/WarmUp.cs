namespace Desktop;

using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Game;

/// <summary>
/// Does at the start of a fight what would otherwise stall a frame in the middle of it: collects the garbage that loading has left, and has
/// the code of all skills compiled beside the game.
/// </summary>
internal static class WarmUp
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static Thread? compiler;

    public static void ForFights() => World.SceneLoaded += OnSceneLoaded;

    private static void OnSceneLoaded(string scene)
    {
        if (!GameManager.ins.Exists()) return;
        // In the next frame, when the fighters stand, too.
        World.OnMainThread(static () => GC.Collect(1));
        if (compiler is not null) return;
        compiler = new Thread(Compile) { IsBackground = true, Priority = ThreadPriority.Lowest };
        compiler.Start();
    }

    private static void Compile()
    {
        var types = typeof(GameManager).Assembly.GetTypes().Where(type => type.Namespace is null or "Game").Concat(typeof(World).Assembly.GetTypes());
        foreach (var type in types.Where(type => !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate))))
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own & ~BindingFlags.Static)))
                if (method is { IsAbstract: false, ContainsGenericParameters: false }) RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
