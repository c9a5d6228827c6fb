namespace Desktop;

using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Game;

/// <summary>
/// Does at the start of a fight what would otherwise stall a frame in the middle of it: collects the garbage that loading has left, and has
/// all code compiled beside the game.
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
        // What fights are made of comes first.
        var game = typeof(GameManager).Assembly.GetTypes().ToLookup(type => type.Namespace is null or "Game");
        foreach (var type in game[true].Concat(typeof(World).Assembly.GetTypes()).Concat(game[false]))
        {
            if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate))) continue;
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (method is { IsAbstract: false, ContainsGenericParameters: false }) RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
