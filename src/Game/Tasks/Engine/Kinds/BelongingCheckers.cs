namespace GameClient;

using System.Collections;

// Conditions about equipment, gems, items, altars and chests.

/// <summary>Forgings without an added item (parameter 0) or with one (1).</summary>
public class BuildEquipChecker() : NumberCountChecker("BuildEquip", EventEnum.Equip_BuildEquip)
{
    public override string FuncName => "Equip.Build";
    protected override long Count(EventEnum type, object?[] args) => Once(Wanted == Once(args is [_, ICollection { Count: > 0 }, ..]));
}

/// <summary>Pieces that were smelted.</summary>
public class DefuseEquipChecker() : CountChecker("DefuseEquip", EventEnum.Equip_DefuseEquip)
{
    public override string FuncName => "Equip.Defuse";
    protected override long Count(EventEnum type, object?[] args) => args is [ICollection pieces, ..] ? pieces.Count : 0;
}

/// <summary>Smeltings of several pieces at once.</summary>
public class DefuseAllEquipChecker() : CountChecker("DefuseAllEquip", EventEnum.Equip_DefuseEquip)
{
    public override string FuncName => "Equip.Defuse";
    protected override long Count(EventEnum type, object?[] args) => Once(args is [ICollection { Count: >= 2 }, ..]);
}

/// <summary>Attempts that left a piece at a level or above it, whether they succeeded or not.</summary>
public class IntensifyEquipChecker() : NumberCountChecker("IntensifyEquip", EventEnum.Equip_IntensifyEquip)
{
    public override string FuncName => "Equip.Intensity";
    protected override long Count(EventEnum type, object?[] args) => Once(args is [_, _, _, _, int level, ..] && level >= Wanted);
}

public class IntensifyEquipSuccessChecker() : CountChecker("IntensifyEquipSuccess", EventEnum.Equip_IntensifyEquip)
{
    public override string FuncName => "Equip.Intensity";
    protected override long Count(EventEnum type, object?[] args) => Once(args is [_, _, true, ..]);
}

public class IntensifyEquipFailChecker() : CountChecker("IntensifyEquipFail", EventEnum.Equip_IntensifyEquip)
{
    public override string FuncName => "Equip.Intensity";
    protected override long Count(EventEnum type, object?[] args) => Once(args is [_, _, false, ..]);
}

/// <summary>About the stones that are set into equipment.</summary>
public abstract class InlayCountChecker(string key, EventEnum type) : CountChecker(key, type)
{
    public override string FuncName => "Equip.Inlay";
}

public class CompoundGemChecker() : InlayCountChecker("CompoundGem", EventEnum.Equip_CompoundGem);
public class InlayEquipChecker() : InlayCountChecker("InlayEquip", EventEnum.Equip_InlayEquip);
public class TrepanEquipChecker() : InlayCountChecker("TrepanEquip", EventEnum.Equip_TrepanEquip);

/// <summary>How many of an item the player has; it falls again when he spends them.</summary>
public class GatherItemChecker : TaskChecker
{
    private ItemData? item;

    public override void SetTaskParam(string? paramStr) => item = Client.Item.Item(Number(paramStr));
    public override int TaskProgress => item?.NowAmount ?? 0;
    public override EventEnum[] EventEnums => [EventEnum.Item_AmountChange];

    public override void OnEvent(EventEnum type, object?[] args)
    {
        if (args is [int id, ..] && id == item?.ID) base.OnEvent(type, args);
    }
}

/// <summary>Sales of several stacks at once.</summary>
public class SellItemsChecker() : CountChecker("SellItems", EventEnum.Item_Sell)
{
    protected override long Count(EventEnum type, object?[] args) => Once(args is [ICollection { Count: >= 2 }, ..]);
}

/// <summary>By how much the items of a type fell, whatever the cause.</summary>
public abstract class SpendChecker(string key, ItemType itemType) : CountChecker(key, EventEnum.Item_AmountChange)
{
    protected override long Count(EventEnum type, object?[] args) =>
        args is [int id, int before, int after, ..] && Client.Item.Item(id)?.ItemType == itemType ? before - after : 0;
}

public class UseCommonStoneChecker() : SpendChecker("UseCommonStone", ItemType.CommonStone);
public class UseGemChecker() : SpendChecker("UseGem", ItemType.Gem);

public class UseGemTimesChecker() : SpendChecker("UseGemTimes", ItemType.Gem)
{
    protected override long Count(EventEnum type, object?[] args) => Once(base.Count(type, args) > 0);
}

/// <summary>Summons: ten at once count as ten.</summary>
public class AltarCallChecker() : CountChecker("AltarCall", EventEnum.Altar_FreeCall, EventEnum.Altar_Call_1, EventEnum.Altar_Call_10)
{
    public override string FuncName => "Altar";
    protected override long Count(EventEnum type, object?[] args) => args is [_, int calls, ..] ? calls : 0;
}

/// <summary>Summons at one altar.</summary>
public class AltarCallIDChecker() : NumberCountChecker("AltarCallID", EventEnum.Altar_FreeCall, EventEnum.Altar_Call_1, EventEnum.Altar_Call_10)
{
    public override string FuncName => "Altar";
    protected override long Count(EventEnum type, object?[] args) => args is [int altar, int calls, ..] && altar == Wanted ? calls : 0;
}

/// <summary>Timed chests, those of the mansion's terrace included.</summary>
public class ChestOpenChecker() : CountChecker("ChestOpen", EventEnum.Chest_Open, EventEnum.Chest_OpenNow)
{
    public override string FuncName => "Home.AdmireStar";
}

/// <summary>Chests of one slot.</summary>
public class ChestIDOpenChecker() : NumberCountChecker("ChestIDOpen", EventEnum.Chest_Open, EventEnum.Chest_OpenNow)
{
    public override string FuncName => "Home.AdmireStar";
    protected override long Count(EventEnum type, object?[] args) => Once(args is [int slot, _, ..] && slot == Wanted);
}
