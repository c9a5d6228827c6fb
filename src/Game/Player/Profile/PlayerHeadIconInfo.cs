namespace GameClient;

public enum HeadIconType { HeroIcon, ItemIcon }

/// <summary>A picture that can be chosen from a list.</summary>
public class HeadIconInfo(SpriteData icon, int id, ItemData? item) : Decoration(icon, item)
{
    public int ID { get; } = id;

    public virtual bool CanUse() => true;

    /// <summary>How to win one that can't be used.</summary>
    public virtual string UnlockTip() => "";
}

/// <summary>A picture for the player's head: of a hero whom he owns, or one that he owns as an item.</summary>
public class PlayerHeadIconInfo : HeadIconInfo
{
    public HeadIconType Type { get; }

    /// <summary>The hero was seen among the player's, so his picture isn't new again.</summary>
    public bool HadState { get; private set; }
    public readonly int itemID, heroID;

    public PlayerHeadIconInfo(int heroID, int heroIconID) : base(Client.Icon.Item(heroIconID), heroIconID, null)
    {
        this.heroID = heroID;
        HadState = CanUse();
    }

    public PlayerHeadIconInfo(ItemData item) : base(item.Icon.Content, item.Icon.Content.ID, item)
    {
        Type = HeadIconType.ItemIcon;
        itemID = item.ID;
    }

    protected override NotifyMark KindNotify => Client.Player.NewIconNotify;
    protected override void Save() => Client.Player.SaveIconIndex();
    protected override bool CanBeNew => CanUse();

    public override bool CanUse()
    {
        if (Type == HeadIconType.ItemIcon) return IsOwned;
        bool isOwned = Client.Me.GetMyHerosBy(heroID).Exists(hero => hero.Data.Data.Icon.Content.ID == ID);
        HadState |= isOwned;
        return isOwned;
    }

    public override string UnlockTip() => Type == HeadIconType.ItemIcon ? item!.Description : "需要拥有该英雄";
}
