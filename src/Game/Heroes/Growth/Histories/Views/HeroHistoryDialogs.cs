/*
 * Shows a hero's histories in two dialogs that share one base for the texts and the unlock button.
 * The list dialog redraws its slots around the chosen history and can open the second dialog for
 * it, which adds the cost and the fragments' sources. ShowHistory stores the history that
 * BtnUnlock later acts on, so a history must be shown before the button does anything. A
 * successful unlock refreshes the history page and then closes the dialog.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Tells one history of a hero, and opens it for fragments.</summary>
public abstract class HeroHistoryDialog : DialogUI
{
    public Text txtName, txtStory, txtDesc, txtBtn;
    protected HistoryInfo? historyInfo;

    protected void ShowHistory(HistoryInfo history)
    {
        historyInfo = history;
        txtName.Value = history.Data.Name;
        txtStory.Value = history.Data.Story;
        txtDesc.Value = $"【{history.Data.Skill?.Name}】{history.Data.Description}";
        txtBtn.Value = history.Equiped ? "确定" : "解锁";
    }

    public void BtnUnlock()
    {
        if (historyInfo is not { } history) return;
        // For an open history the button only confirms, so this check comes before those for the
        // hero and the fragments.
        if (history.Equiped) CloseIfOnTop();
        else if (!history.Hero.IsUnlocked) TextTip.Show("该英雄未解锁");
        else if (!history.HasFragments) TextTip.Show("缺少需要的残卷");
        else history.ActiveHistory(success =>
        {
            // A failed request leaves the dialog open, with the same history still chosen.
            if (!success) return;
            HistoryPage.instance?.UpdateInfo();
            CloseIfOnTop();
        });
    }
}

/// <summary>The six histories of a hero.</summary>
public class HeroHistoryListDialog : HeroHistoryDialog
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroHistoryList,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/Character/HeroHistoryListDialog"])
    { IsNotCloseClear = true };

    /// <summary>By slot.</summary>
    public CommonItemIcon[] Items;
    public SceneObject[] goSelected;
    public Image imgHero;

    /// <summary>The way to the fragments' sources.</summary>
    public SceneObject btnGetWay;
    private HeroInfo? heroInfo;

    public static void Show(HeroInfo info) => UI.Dialog.ShowWith<HeroHistoryListDialog>(ThisInfo, dialog => dialog.heroInfo = info);

    public override void SetData()
    {
        // A hero set by Show has precedence; the board's hero only fills the gap. With neither,
        // nothing is drawn.
        heroInfo ??= CharacterBoard.ShowHeroInfo;
        if (heroInfo is null) return;
        imgHero.Show(heroInfo.Data.Data.Icon.Content);
        ShowHistoryInfo(0);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // Keeps the chosen slot and falls back to the first one if none was shown yet.
        ShowHistoryInfo(historyInfo?.Index ?? 0);
    }

    public void BtnClickHistory(int index) => ShowHistoryInfo(index);

    public void ShowHistoryInfo(int index)
    {
        // A missing hero, an index out of range or an empty slot leaves the former choice and
        // picture untouched.
        if (heroInfo?.Historys.ElementAtOrDefault(index) is not { } chosen) return;
        ShowHistory(chosen);
        btnGetWay.Active = !chosen.Equiped;
        // Needs goSelected and Historys to be at least as long as Items, as both are read by the
        // icon's slot.
        foreach (var (slot, icon) in Items.Index())
        {
            goSelected[slot].Active = slot == index;
            icon.Host.Active = heroInfo.Historys[slot] is not null;
            if (heroInfo.Historys[slot] is { } history) ShowIcon(icon, history);
        }
    }

    private static void ShowIcon(CommonItemIcon icon, HistoryInfo history)
    {
        var (cost, isMine) = (history.Data.Amount, history.Hero.IsUnlocked);
        // If 10 fragments are needed, a player who owns the hero sees the green point instead of
        // the amount with 12, and "3/10" with 3. Without the hero the amount stays visible and
        // reads "0/10", whatever the bag holds.
        var canOpen = isMine && !history.Equiped && history.HasFragments;
        icon.sprIcon.ShowInFrame(history.Data.Icon);
        icon.sprFrame.ShowGrade(cost.Data?.Grade ?? 0);
        UIGrey.SetGreyMaterail(icon.sprIcon, !history.Equiped);
        UIGrey.SetGreyMaterail(icon.sprFrame, !history.Equiped);
        icon.sprGreenPoint.SetShown(canOpen);
        icon.goAmount.SetShown(!canOpen && !(isMine && history.Equiped));
        icon.labAmount.SetText($"{(isMine ? cost.Data?.NowAmount ?? 0 : 0)}/{cost.Amount}");
    }

    public void BtnShowGetWay()
    {
        if (historyInfo is not null) HeroHistoryInfoDialog.Show(historyInfo.Hero, historyInfo);
    }
}

/// <summary>One history, and where its fragments come from.</summary>
public class HeroHistoryInfoDialog : HeroHistoryDialog
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroHistoryInfo,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/Character/HeroHistoryInfoDialog"])
    { IsNotCloseClear = true };

    public GetWayContent GetWayContent;
    public ItemAmountTipItem cost;

    public static void Show(HeroInfo info, HistoryInfo historyInfo) =>
        UI.Dialog.ShowWith<HeroHistoryInfoDialog>(ThisInfo, dialog => dialog.historyInfo = info.Historys[historyInfo.Index]);

    public override void SetData()
    {
        // Without a given history, the first one of the board's hero is taken; if that is missing
        // too, nothing is drawn.
        if ((historyInfo ??= CharacterBoard.ShowHeroInfo?.Historys[0]) is not { } history) return;
        ShowHistory(history);
        cost.SetData(history.Data.Amount);
        GetWayContent.SetData(history.Data.Amount.Data?.GetWayInfo.GetWayList);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // The history stays the same here, so this only brings the button, cost and sources up to
        // date.
        SetData();
    }
}
