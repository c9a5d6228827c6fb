namespace Desktop;

using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Game;
using GameUI;
using LocalServer;

/// <summary>
/// Does beside the game what would otherwise stall it: makes a newcomer's world, reads the templates of all screens, has the code of fights compiled.
/// At the start of each fight it collects the garbage that loading has left.
/// </summary>
internal static class WarmUp
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static bool hasFought;

    public static void Begin(Server? server)
    {
        World.SceneLoaded += OnSceneLoaded;
        // What goes wrong here goes wrong again when he enters, and then he is told.
        if (server is not null) Task.Run(server.AwaitNewcomer);
    }

    /// <summary>The templates of all screens in a folder.</summary>
    public static void ReadScreens(string folder)
    {
        foreach (var part in BaseUIInfo.ScreenClasses.SelectMany(static screen => BaseUIInfo.Of(screen)?.ItemNames ?? []))
            if (part.StartsWith(folder, StringComparison.Ordinal)) Resources.Load<SceneObject>(part);
    }

    private static void OnSceneLoaded(string scene)
    {
        // In the next frame, when the fighters stand, too, and what nobody uses was released.
        if (GameManager.ins.Exists()) World.OnMainThread(PrepareFight);
    }

    private static void PrepareFight()
    {
        GC.Collect(1);
        if (hasFought) return;
        hasFought = true;
        // Reading has the usual priority: who loads something else meanwhile waits until the template is there.
        Task.Run(static () =>
        {
            ReadScreens("");
            new Thread(Compile) { IsBackground = true, Priority = ThreadPriority.Lowest }.Start();
        });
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
