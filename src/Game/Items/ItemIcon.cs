namespace GameClient;

/// <summary>How an item is drawn.</summary>
public class ItemIcon : CommonIcon
{
    /// <summary>Drawn over a corner of the picture.</summary>
    public SpriteData? Mark { get; set; }

    /// <summary>The picture loses two corners, so that a hollow frame fits over it.</summary>
    public bool IsClip { get; set; }
    public int? Amount { get; set; }

    public ItemIcon() { }

    public ItemIcon(ItemIcon other) : base(other)
    {
        Mark = other.Mark;
        IsClip = other.IsClip;
        Amount = other.Amount;
    }
}
