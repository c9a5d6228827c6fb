namespace GameClient;

/// <summary>The bag that an item goes to.</summary>
public enum ItemClass
{
    Other = -1,
    /// <summary>No item's class: asks for all of them.</summary>
    All,
    Currency, Consumable, Material, SpiritStone, Equipment, Hero, Artifact,
}

/// <summary>How owned units of an item expire.</summary>
public enum TimeType { Always, Data, OverlaySpan, UnoverlaySpan }

/// <summary>Where a piece of equipment is worn; also the pages of the item handbook.</summary>
public enum EquipmentType { All, Ring, Necklace, Hat, Clothes, Belt, Shoes }
