namespace GameClient;

/// <summary>A row of the hero catalogue.</summary>
public class BaseHeroData
{
    public int ID { get; set; }
    public string Name { get; set; } = "";

    /// <summary>The figure's template.</summary>
    public string Prefab { get; set; } = "";
}
