namespace GameClient;

using Engine;

/// <summary>Puts the game's roots into the scene. The program and the tests start it alike.</summary>
public static class Startup
{
    /// <param name="adjust">Sets the client's fields before it comes alive.</param>
    public static void Run(Action<Client>? adjust = null)
    {
        var root = new SceneObject("Client");
        var client = root.Add<Client>();
        adjust?.Invoke(client);
        World.Enter(root);
    }
}
