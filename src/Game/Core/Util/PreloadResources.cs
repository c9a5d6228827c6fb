using Engine;

/// <summary>Paths of resources that are loaded before the player enters the game.</summary>
public sealed class PreloadResources : DataAsset
{
    public List<string> Paths = [];

    public void Preload()
    {
        foreach (var path in Paths) UResources.Load(path);
    }
}
