/*
 * Sells the boss's pills and lets the player choose which of them go into a fight. The choices
 * live in Client.WorldBoss.ChooseBossBuffs, keyed by pill ID; a slot holds only the pill it was
 * last told to draw. A tap on a slot therefore changes that shared collection first and then has
 * the whole row of slots read it again.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The pills, to be bought one by one.</summary>
public class WorldBossBuffDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossBuffDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_WorldBossBuff, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public LoopListContent scrollContent;

    public static void Show() => UI.Dialog.ShowUI<WorldBossBuffDialog>(ThisInfo);

    public override void SetData() => scrollContent.setData([.. Client.WorldBoss.GetBuffList()]);

    public override void ResumeUI()
    {
        base.ResumeUI();
        scrollContent.RefreshItemData();
    }
}

public class WorldBossBuffListItem : BaseLoopListItem<BossBuff>
{
    public CommonItemIcon icon;
    public Text txtName, txtEffect, txtPrice;

    protected override void Draw(BossBuff buff)
    {
        icon.SetItemIconData(buff, buff.NowAmount);
        txtName.Value = buff.Name;
        txtEffect.Value = buff.Skill.Data!.GetDescription(1);
        txtPrice.Value = $"{buff.CurrencyAmount}";
    }

    public void Buy()
    {
        // The row has no pill until it has been given data, and the gems are checked against the
        // price of a single one, as that is what gets bought.
        if (info is null || !UI.Interface.CheckGems(info.CurrencyAmount)) return;
        info.Buy(1, success =>
        {
            if (success && this.Exists()) RefreshData();
        });
    }
}

/// <summary>The places for the pills that are taken at every start. They show what the module holds as chosen, so they agree on every screen.</summary>
public class WorldBossBuffSlots : Component
{
    public WorldBossBuffItem[] slots;

    protected override void OnEnabled()
    {
        this.ListenWhileShown(Refresh, EventEnum.Item_AmountChange);
        Refresh();
    }

    public void Refresh()
    {
        // A pill has no fixed slot: places follow the order of the chosen values. With two pills
        // chosen and three slots, the third gets null and shows its add sign.
        foreach (var (index, slot) in slots.Index()) slot.Show(Client.WorldBoss.ChooseBossBuffs.Values.ElementAtOrDefault(index));
    }
}

/// <summary>One of those places: a tap fills or empties it.</summary>
[UiElement]
public class WorldBossBuffItem : Component
{
    public Image icon;
    public SceneObject goAdd;
    [Own] public WorldBossBuffSlots slots;

    [State] public BossBuff? Buff { get; private set; }

    public void Show(BossBuff? buff)
    {
        Buff = buff;
        goAdd.Active = buff is null;
        icon.Host.Active = buff is not null;
        if (buff is null) return;
        icon.Show(buff.Icon.Content);
        icon.IsGrey = !buff.CanActivate;
    }

    public void Tap()
    {
        var chosen = Client.WorldBoss.ChooseBossBuffs;
        if (Buff is not null)
        {
            chosen.Remove(Buff.ID);
            slots.Refresh();
            return;
        }
        // A pill that is already chosen is offered with an amount of 0 instead of the amount held.
        var offered = Client.WorldBoss.GetBuffList().ConvertAll(buff => new ItemAmount(buff, chosen.ContainsKey(buff.ID) ? 0 : buff.NowAmount));
        CommonChooseDialog.Show(offered, pill =>
        {
            // Choosing the same pill twice leaves the first entry as it is. The cast holds because
            // each item on offer was made from a BossBuff.
            chosen.TryAdd(pill.ID, (BossBuff)pill);
            if (slots.Exists()) slots.Refresh();
        }, "选择丹药", "（小提示：选中的丹药会在复活时自动使用）");
    }
}
