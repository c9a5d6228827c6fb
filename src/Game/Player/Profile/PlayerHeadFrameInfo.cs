/*
 * Frames and titles are two kinds of Decoration, and each gives the base class its own parent mark
 * and its own way to save. Setting Readed updates the mark and then saves, while the right to wear
 * one is worked out from the item's amount at each read.
 */
namespace GameClient;

public enum HeadFrameType { Default, ItemIcon }

/// <summary>A ring round the player's head. Everybody has the first.</summary>
public class PlayerHeadFrameInfo : Decoration
{
    public HeadFrameType Type { get; }
    public int ID { get; }

    /// <summary>
    /// Without an item IsOwned is false, so CanUse relies on Type keeping its zero value, Default.
    /// </summary>
    public PlayerHeadFrameInfo(int iconID) : base(Client.Icon.Item(iconID), null) => ID = iconID;

    public PlayerHeadFrameInfo(ItemData item) : base(item.Icon.Content, item)
    {
        Type = HeadFrameType.ItemIcon;
        ID = item.ID;
    }

    protected override NotifyMark KindNotify => Client.Player.NewFrameNotify;
    protected override void Save() => Client.Player.SaveFrameIndex();

    public bool CanUse => Type == HeadFrameType.Default || IsOwned;
    public string UnlockTip => item?.Description ?? "";
}

/// <summary>A badge at the player's head, which may strengthen his fighters.</summary>
public class PlayerHeadTitleInfo(ItemData item) : Decoration(item.Icon.Content, item)
{
    public ItemData Item => item!;
    public int ID => Item.ID;

    protected override NotifyMark KindNotify => Client.Player.NewTitleNotify;
    protected override void Save() => Client.Player.SaveTitleIndex();

    public bool CanUse => IsOwned;
    public string UnlockTip => Item.Story;
    public string GetAttrText => Client.Skill.Item(Item.ItemParam) is { } skill ? new BuffInfo(skill).GetDescription() : "无属性加成";
}
