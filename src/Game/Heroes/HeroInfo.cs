namespace GameClient;

/// <summary>A hero that somebody owns.</summary>
public class HeroInfo(HeroData data)
{
    public HeroData Data { get; } = data;
}

public class HeroData(BaseHeroData data)
{
    /// <summary>The row of the catalogue.</summary>
    public BaseHeroData Data { get; } = data;
    public int ID => Data.ID;
    public bool IsGirl => Data.IsGirl;
}
