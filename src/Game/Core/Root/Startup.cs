namespace GameClient;

using Engine;
using GameUI;

/// <summary>Puts the game's roots into the scene. The program and the tests start it alike.</summary>
public static class Startup
{
    private const string Interface = "Start/UI";

    /// <summary>Makes the game's classes known to templates and layers. Another thread may do it beforehand.</summary>
    public static void FindClasses()
    {
        ComponentTypes.Register(typeof(Startup).Assembly);
        BaseUIInfo.RegisterAll();
    }

    /// <summary>Reads what comes alive first. Another thread may do it beforehand, once the classes are found.</summary>
    public static void ReadTemplates(bool isTv)
    {
        Templates.TvMode = isTv;
        if (Resources.Load<SceneObject>(Interface)?.Get<UI>() is not { } ui || Resources.Load<SceneObject>(ui.CityPath) is not { } city) return;
        Task.Run(() =>
        {
            foreach (var townsman in city.AllBelow<Townsman>()) WorldArt.Shipped?.FigureOrStandIn(townsman.figure);
        });
    }

    /// <param name="adjust">Sets the client's fields before it comes alive.</param>
    public static void Run(Action<Client>? adjust = null)
    {
        FindClasses();

        var root = new SceneObject("Client");
        var client = root.Add<Client>();
        adjust?.Invoke(client);
        World.Enter(root);

        Templates.TvMode = Client.Config.IsTVMode;
        World.Enter(Templates.Copy(Resources.Load<SceneObject>(Interface) ?? throw new FileNotFoundException($"The template {Interface} is missing")));
    }
}
