namespace GameClient;

using Engine;
using GameUI;

/// <summary>Puts the game's roots into the scene. The program and the tests start it alike.</summary>
public static class Startup
{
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
        World.Enter(Templates.Copy(Resources.Load<SceneObject>("Start/UI") ?? throw new FileNotFoundException("The template Start/UI is missing")));
    }
}
