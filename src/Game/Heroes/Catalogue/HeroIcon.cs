/*
 * Adds rating suffix, rank and level to the common icon; copying carries over all three, and null
 * stays null.
 */
namespace GameClient;

/// <summary>How a hero is drawn.</summary>
public class HeroIcon : CommonIcon
{
    public string RatingSuffix { get; set; } = "";
    public int? Rank { get; set; }
    public int? Level { get; set; }

    public HeroIcon() { }

    public HeroIcon(HeroIcon other) : base(other)
    {
        RatingSuffix = other.RatingSuffix;
        Rank = other.Rank;
        Level = other.Level;
    }
}
