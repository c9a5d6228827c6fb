/*
 * Runs the use button through a table from item type to action. Entries that spend an item here
 * mostly end in UseOne, which uses one of PackageBoard.ShowItemInfo and, on success, redraws the
 * bag before it runs the follow-up. The amount checks in Eat and the box methods read the dialog's
 * own info instead, so both have to stand for the same stack. Many other entries only open the
 * screen where the item is of use, some after a check of their own.
 */
namespace GameUI;

using System.Collections.Frozen;
using GameClient;

/// <summary>What the use button does: some items are used up here, others lead to where they are spent.</summary>
public partial class PackageItemInfoDialog
{
    private const int DefinedBoxRooms = 6;

    // The kinds that have a use button.
    private static readonly FrozenDictionary<ItemType, Action<PackageItemInfoDialog>> Uses = new Dictionary<ItemType, Action<PackageItemInfoDialog>>
    {
        [ItemType.AltarExchangeTicket] = _ => ShowTerrace(),
        [ItemType.ChestKey] = _ => ShowTerrace(),
        [ItemType.HeroFuseStone] = _ => HeroListBoard.Show(3),
        [ItemType.SweepTicket] = _ => AdventurePlayBoard.Show(),
        [ItemType.IntensifyMat] = _ => EquipBoard.Show(3),
        [ItemType.EquipIntensifyItem] = _ => EquipBoard.Show(3),
        [ItemType.ExpPotion] = _ => HeroLvUpDialog.Show(PackageBoard.ShowItemInfo!),
        [ItemType.StaminaPotion] = dialog => dialog.Eat(),
        [ItemType.SkillPotion] = dialog => dialog.Learn(),
        [ItemType.AgentiaItem] = _ => UseUp("使用成功啦"),
        [ItemType.RewardBox] = dialog => dialog.OpenBoxes(),
        [ItemType.SilkBag] = dialog => dialog.OpenBoxes(),
        [ItemType.RewardEquipBox] = dialog => dialog.OpenEquipBoxes(),
        [ItemType.DefinedRewardEquipBox] = dialog => dialog.OpenDefinedBox(),
        [ItemType.GoldTrumept] = _ => ChatBoard.ShowTrumpet(),
        [ItemType.SilveryTrumept] = _ => ChatBoard.ShowTrumpet(),
        [ItemType.RechargeCard] = dialog => dialog.UseOne(),
        [ItemType.SoulStone] = _ => Summon(),
        [ItemType.EquipMat] = _ => EquipBoard.Show(2),
        [ItemType.EquipBuildItem] = _ => EquipBoard.Show(2),
        [ItemType.EquipGemItem] = _ => EquipBoard.Show(1),
        [ItemType.EquipTrepaItem] = _ => EquipBoard.Show(1),
        [ItemType.EquipTridhatuIron] = dialog => Client.Equip.UseEquipIron(dialog.info!.Data.ID, 1, null),
        [ItemType.TalentLock] = dialog => dialog.SelectHeroShowTalent(),
        [ItemType.SoulStuff] = dialog => dialog.SelectHeroShowTalent(),
        [ItemType.CommonStone] = dialog => dialog.SelectHeroShowSoul(),
        [ItemType.BreakItem] = dialog => dialog.SelectHeroShowBreakRate(),
        [ItemType.StoryItem] = dialog => dialog.SelectHeroShowHistory(),
        [ItemType.SkillFragment] = dialog => dialog.SelectHeroShowSkill(),
    }.ToFrozenDictionary();

    public void BtnUse()
    {
        // A kind missing from the table does nothing, so a new one needs an entry there to be
        // usable.
        if (info is not null && Uses.TryGetValue(info.Data.ItemType, out var use)) use(this);
    }

    private static void UseOne(Action? onDone) => PackageBoard.ShowItemInfo?.Use(1, [], success =>
    {
        // On failure neither the redraw nor onDone happens, so the dialog that UseUp would close
        // stays open.
        if (!success) return;
        PackageBoard.RefreshOpen();
        onDone?.Invoke();
    });

    private void UseOne() => UseOne(null);

    /// <summary>Uses one, closes and says how that was.</summary>
    private static void UseUp(string thanks) => UseOne(() =>
    {
        UI.Dialog.CloseIfOnTop(ThisInfo.Type);
        TextTip.Show(thanks);
    });

    private void Eat()
    {
        // Full stamina is reported first, even when no food is left.
        if (Client.Me.Stamina.IsReachLimit) TextTip.Show("您的活力已到达上限了哦，先消耗掉一些吧！");
        else if (info!.Amount < 1) TextTip.Show("食物不够啦！");
        else UseUp("似乎又活力满满啦！");
    }

    private void Learn()
    {
        if (Client.Hero.SkillPoint.IsReachLimit) TextTip.Show("您的技能点已到达上限了哦，先消耗掉一些吧");
        else if (Client.Hero.SkillPoint.GetBuyState() == SkillPointBuyState.WillOverflow) TextTip.Show("剩余技能点过多，待会再来使用吧");
        else UseUp("使用成功啦");
    }

    private void OpenBoxes()
    {
        // One box is opened at once, two or more go to a dialog that gets the amount, and with
        // zero nothing happens.
        if (info!.Amount == 1) UseOne();
        else if (info.Amount > 1) UsePackageItemDialog.Show(info.Data, info.Amount);
    }

    private void OpenEquipBoxes()
    {
        // Only a single box is checked for room here; any other amount takes the path of
        // OpenBoxes, where 0 does nothing and 3 opens the dialog.
        if (info!.Amount != 1) OpenBoxes();
        else if (BagRooms.FitPieces()) UseOne();
    }

    private void OpenDefinedBox()
    {
        // When rooms are lacking, FitPieces itself tells the player and offers more, and no box is
        // used.
        if (BagRooms.FitPieces(DefinedBoxRooms)) UseOne();
    }

    private static void Summon()
    {
        if (PackageBoard.ShowItemInfo is not { Data: SoulStone { Hero: { } hero } } stones) return;
        // A hero without a field counts as costing 0, so the list opens. With a cost of 20, 19
        // stones bring the tip and 20 open the list.
        int needed = Client.Hero.GetHeroField(hero.ID)?.SoulStoneCost ?? 0;
        if (stones.Amount >= needed) HeroListBoard.Show(1);
        else TextTip.Show($"精魄数量到达{CommonUtil.GetChineseNum(needed)}个才可召唤英雄哦!");
    }

    private static void ShowTerrace()
    {
        // A locked function is reported before a missing home, and the board opens only past both
        // checks. A null from GetFunc doesn't count as locked.
        if (Client.Home.GetFunc() is { Unlocked: false } func) TextTip.Show(func.Description);
        else if (Client.Me.Home is null) TextTip.Show("需要首先创建家园");
        else HomeAdmireStarBoard.Show();
    }
}
