namespace GameClient;

/// <summary>A hero that somebody owns.</summary>
public class HeroInfo
{
    public HeroData Data { get; set; } = new();
}

public class HeroData
{
    public int ID => Data.ID;
    public bool IsGirl { get; set; }

    /// <summary>The row of the catalogue.</summary>
    public BaseHeroData Data { get; set; } = new();
}
