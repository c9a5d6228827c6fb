/*
 * Shows the player's chests and keys with the slots below them. The board leaves the drawing to
 * ChestContent, which builds its three groups from the chest module and does so again when an
 * item's amount changes or a chest is put in or opened. The entry on the main screen opens the
 * board through the same unlock check.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The chest slots.</summary>
public class ChestBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Chest/ChestBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Chest, ITEM_NAME);

    public ChestContent content;

    public static void Show()
    {
        // Uncover is tried first; the board is shown anew only if that returns false.
        if (Client.Chest.GetFunc().CheckUnlocked() && !UI.Dialog.Uncover<ChestBoard>(ThisInfo)) UI.Dialog.ShowUI<ChestBoard>(ThisInfo);
    }

    public override void SetData() => content.SetData();

    public void BtnShowRule() => CommonRuleDialog.Show(Client.Chest.GetFunc()!);
}

/// <summary>All slots, below the chests and keys that the player has.</summary>
[UiElement]
public class ChestContent : Component
{
    public SceneObject chests, keys, listChestField;
    public ChestIconItem counter;
    public ChestListItem slot;

    protected override void OnEnabled() =>
        this.ListenWhileShown(SetData, EventEnum.Item_AmountChange, EventEnum.Chest_PutIn, EventEnum.Chest_Open, EventEnum.Chest_OpenNow);

    public void SetData()
    {
        var kinds = Client.Chest.ChestDic.Values;
        chests.ShowCopies(counter, kinds, (part, chest) => part.Show(chest.Item));
        // Chests may share a currency, and Distinct leaves one counter for each: three kinds
        // opened with the same key give one counter and not three.
        keys.ShowCopies(counter, kinds.Select(chest => chest.Currency).Distinct(), (part, key) => part.Show(key));
        listChestField.ShowCopies(slot, Client.Chest.ChestFieldDic.Values, (part, field) => part.SetData(field));
    }
}

/// <summary>How many chests or keys of a kind there are. A tap tells where they come from.</summary>
[UiElement]
public class ChestIconItem : Component
{
    public Image imgIcon;
    public Text txtAmount;

    [State] private ItemData? data;

    public void Show(ItemData item)
    {
        // Kept for ShowTip, which runs on a later tap.
        data = item;
        imgIcon.Show(item.Icon.Content);
        txtAmount.Value = $"x{item.NowAmount}";
    }

    public void ShowTip() => ItemInfoTipDialog.Show(data);
}

/// <summary>The entry of the chests on the main screen.</summary>
public class ChestName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Chest.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Chest.NotifyMark;

    public void Show() => ChestBoard.Show();
}
