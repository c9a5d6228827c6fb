using Engine;

/// <summary>Managers of the framework make themselves when first asked for, on an object that outlives every scene.</summary>
public static class AutoObject
{
    public static T Create<T>() where T : Component, new()
    {
        var host = new SceneObject($"{typeof(T).Name}(AUTO)") { SurvivesScenes = true };
        var made = host.Add<T>();
        World.Enter(host);
        return made;
    }
}
