/*
 * Plans how potions are spent on a mantra, then has the plan carried out. SetData makes a fresh
 * intensifier and hands it to the potion buttons, so that their picks add up in one plan. A tap
 * goes from MantraExpButton.Step through AddMat, and RefreshData then reads the expected level and
 * price back from the intensifier. OnClickBtn spends what was picked. SetData has to come first:
 * without an intensifier RefreshData and OnClickBtn do nothing.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Potions are picked for a mantra, unit by unit; level, bar and price show what they would make of it.</summary>
public class MantraLvUpDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MantraLvUp, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Mantra/MantraLvUpDialog"]);

    public static MantraLvUpDialog? Instance => Newest.Of<MantraLvUpDialog>();

    /// <summary>One for each kind, the weakest first.</summary>
    public MantraExpButton[] btnExpPotion;
    public RawImage rawMantra;
    public Text txtName, txtLevel, txtExp, txtGem, txtButton;
    public CommonExpBar bar;
    public SceneObject goGemCost;

    private MantraInfo? ManInfo;
    private MantraIntensifier? intensifier;

    public static void Show(MantraInfo mantra) => UI.Dialog.ShowWith<MantraLvUpDialog>(ThisInfo, dialog => dialog.ManInfo = mantra);

    public override void SetData()
    {
        // If Show gave no mantra, the first one of the hero on the character board is taken and
        // kept, so a later SetData stays with it.
        if ((ManInfo ??= CharacterBoard.ShowHeroInfo?.Mantras.Values.FirstOrDefault()) is not { } mantra) return;
        intensifier = mantra.GetIntensifier();
        txtName.Value = mantra.Data.Name;
        rawMantra.Show(AtlasManager.GetTextureNotAtlas("Mantra", $"mantra-{mantra.Data.ID}"));
        var potions = Client.Item.GetItems(ItemType.ExpPotion);
        // Potions go to buttons by position; a button past the end of the list gets null and
        // hides.
        foreach (var (index, button) in btnExpPotion.Index()) button.SetData(intensifier, potions.ElementAtOrDefault(index));
        RefreshData();
    }

    public void RefreshData()
    {
        if (intensifier is not { NowInfo.Level: var level, TotalGem: var gems }) return;
        txtLevel.Value = $"{level}";
        txtExp.Value = level.IsMaxExp ? "经验值已满" : $"{level.NowLevelExp}/{level.NowLevelMaxExp}";
        // The cast avoids integer division: 50 of 200 gives 0.25, not 0. A full level counts as 1
        // without dividing.
        var share = level.IsMaxExp ? 1 : (float)level.NowLevelExp / level.NowLevelMaxExp;
        bar.SetTarget(level + share, share);
        goGemCost.Active = gems > 0;
        txtGem.ShowCost(gems, Client.Me.Gem.Amount, $"{gems}");
        txtButton.Value = intensifier.IsMatNotEnough ? "参悟" : "破境";
    }

    public void AddMat(MantraIntensifierMat mat)
    {
        // Whose hero it is matters only when the picks are to be used.
        if (mat.Add() is not MantraIntensifyState.Locked and var state) Tell(state);
        RefreshData();
    }

    public void OnClickBtn()
    {
        if (intensifier is null || !Tell(intensifier.GetIntensifyState())) return;
        intensifier.Intensify((isSucceed, isLevelUp) =>
        {
            if (!isSucceed) return;
            // The dialog may be gone when the answer comes, but the tip and the refresh of
            // MantraDialog are still due. SetData starts a new intensifier, so the spent picks
            // don't count again.
            if (this.Exists()) SetData();
            TextTip.Show(isLevelUp ? "破境成功" : "参悟成功");
            MantraDialog.Instance?.Refresh();
        });
    }

    /// <summary>Says what stands in the way. True when nothing does.</summary>
    private static bool Tell(MantraIntensifyState state)
    {
        switch (state)
        {
            case MantraIntensifyState.Locked: TextTip.Show("请先解锁英雄"); break;
            case MantraIntensifyState.AlreadyMaxLevel: TextTip.Show("已经到达最大等级"); break;
            case MantraIntensifyState.MatUsedOut: TextTip.Show("材料已用完"); break;
            case MantraIntensifyState.MatNotUsed: TextTip.Show("未使用材料，不可进行参悟"); break;
            case MantraIntensifyState.ExpFull: TextTip.Show("经验已经填满"); break;
            case MantraIntensifyState.NoGem: UI.Interface.ShowNoGemTip("元宝不足，是否充值？"); break;
        }
        // A state without a case above gets no tip, yet only OK lets the caller go on.
        return state == MantraIntensifyState.OK;
    }
}

/// <summary>A kind of potion. A tap picks one, its minus puts one back.</summary>
public class MantraExpButton : HoldButton
{
    public PickedItem picked;
    public Text txtAddExp;
    [State] private ItemData? data;
    [State] private MantraIntensifierMat? mat;

    /// <param name="item">Null hides the button.</param>
    public void SetData(MantraIntensifier intensifier, ItemData? item)
    {
        data = item;
        Host.Active = item is not null;
        if (item is null) return;
        Host.Name = $"{item.ID}";
        // Null means that none of this potion is left: Step then only shows a tip, and the count
        // drawn is 0.
        mat = item.NowAmount > 0 ? new(intensifier, new(item, item.NowAmount)) : null;
        txtAddExp.Value = $"<color=#31637AFF>经验</color>+{item.ItemParam}";
        picked.cutButton.cutAction = PutBack;
        UpdateData();
    }

    protected override void Step()
    {
        if (mat is null) TextTip.Show("当前材料已用完");
        else MantraLvUpDialog.Instance?.AddMat(mat);
        // AddMat redraws the dialog's labels but not this button, so the picked count is renewed
        // here.
        UpdateData();
    }

    private void PutBack()
    {
        mat?.Remove();
        UpdateData();
        MantraLvUpDialog.Instance?.RefreshData();
    }

    private void UpdateData() => picked.Show(data!, mat?.UsedAmount ?? 0);
}
