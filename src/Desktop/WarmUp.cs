namespace Desktop;

using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Game;
using GameUI;

/// <summary>
/// Does beside the first fight what would otherwise stall a later frame: reads the templates of all screens, and has all code compiled.
/// At the start of each fight it collects the garbage that loading has left.
/// </summary>
internal static class WarmUp
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static Thread? helper;

    public static void Begin() => World.SceneLoaded += OnSceneLoaded;

    private static void OnSceneLoaded(string scene)
    {
        if (!GameManager.ins.Exists()) return;
        // In the next frame, when the fighters stand, too.
        World.OnMainThread(static () => GC.Collect(1));
        if (helper is not null) return;
        helper = new Thread(Prepare) { IsBackground = true, Priority = ThreadPriority.Lowest };
        helper.Start();
    }

    private static void Prepare()
    {
        foreach (var part in BaseUIInfo.ScreenClasses.SelectMany(static screen => BaseUIInfo.Of(screen)?.ItemNames ?? []))
            Resources.Load<SceneObject>(part);
        Compile();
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
