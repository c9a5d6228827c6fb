namespace Engine;

/// <summary>The 32 layers that cameras, rays and volumes choose by.</summary>
public static class LayerNames
{
    private static readonly string[] Names =
    [
        "default", "transparent", "noRay", "", "water", "ui", "", "",
        "player", "enemy", "skill", "enemySelect", "t4m", "13_MenuBGScene", "wall", "door",
        "landLine", "scenery", "heroStage", "shadow", "hud", "highlight", "dead", "uiHero",
        "", "", "", "", "", "", "", "",
    ];

    /// <summary>The number of a layer, or -1 for a name nobody knows.</summary>
    public static int Find(string name) => name.Length == 0 ? -1 : Array.IndexOf(Names, name);

    public static string NameOf(int layer) => Names[layer];

    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (var name in names)
        {
            int layer = Find(name);
            if (layer >= 0) mask |= 1 << layer;
            else Log.Error($"No layer is called {name}");
        }
        return mask;
    }
}
