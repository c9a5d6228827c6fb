namespace GameClient;

using Engine;
using GameUI;

/// <summary>Puts the game's roots into the scene. The program and the tests start it alike.</summary>
public static class Startup
{
    private const string Interface = "Start/UI";

    /// <summary>The part that needs no client. Another thread may do it beforehand, and <see cref="Run"/> finds it done.</summary>
    public static void Prepare(bool isTv)
    {
        ComponentTypes.Register(typeof(Startup).Assembly);
        BaseUIInfo.RegisterAll();
        Templates.TvMode = isTv;
        Resources.Load<SceneObject>(Interface);
    }

    /// <param name="adjust">Sets the client's fields before it comes alive.</param>
    public static void Run(Action<Client>? adjust = null)
    {
        ComponentTypes.Register(typeof(Startup).Assembly);
        BaseUIInfo.RegisterAll();

        var root = new SceneObject("Client");
        var client = root.Add<Client>();
        adjust?.Invoke(client);
        World.Enter(root);

        Templates.TvMode = Client.Config.IsTVMode;
        World.Enter(Templates.Copy(Resources.Load<SceneObject>(Interface) ?? throw new FileNotFoundException($"The template {Interface} is missing")));
    }
}
