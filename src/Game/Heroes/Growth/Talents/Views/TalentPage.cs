/*
 * Shows one hero's talents and lets the player lock, upgrade and redraw them. SetData keeps the
 * hero and RefreshData brings the list, the locks and the counters up to date; the page's events
 * call RefreshData again while it is shown. The locks are kept in the page alone, and the cells
 * reach them through the static instance: they ask IsLocked when drawn and call ToggleLock when
 * tapped. ResetTalent turns the same marks into the slots to keep and the price of the rest.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The talents of the hero who is looked at: raised for soul dust, or drawn anew unless they are locked.</summary>
public class TalentPage : Component
{
    public static TalentPage? instance => Newest.Of<TalentPage>();

    public LoopListContent Content;

    /// <summary>Soul dust, locks, and how many of those are in use.</summary>
    public Text labHeroShip, labTalentLock, labUseLock;
    public Image imgResetButton;

    /// <summary>Nobody else knows of these marks. A talent that is no longer in its slot loses its own.</summary>
    private readonly HashSet<TalentInfo> locked = [];
    private List<TalentInfo> listed = [];
    [State] private HeroInfo? info;

    protected override void OnEnabled()
    {
        this.ListenWhileShown(RefreshData, EventEnum.Hero_CalcProperty, EventEnum.Item_AmountChange);
        SetData(CharacterBoard.ShowHeroInfo);
    }

    public void SetData(HeroInfo? info)
    {
        // A null hero changes nothing, so the page stays with the one it had.
        if (info is null) return;
        this.info = info;
        // Only greys the picture; ResetTalent makes its own checks when pressed. A missing talent
        // function does not grey it.
        UIGrey.SetGreyMaterail(imgResetButton, !info.IsUnlocked || Client.Hero.GetTalentFunc() is { Unlocked: false });
        RefreshData();
    }

    public void RefreshData()
    {
        if (info is null) return;
        // Must come before the count against the locks owned. With 3 marks, 2 locks and one marked
        // talent gone, 2 marks remain and are kept; counted the other way round, all would be
        // opened. Showing another hero drops the former one's marks here as well.
        locked.IntersectWith(info.Talents);
        TalentOffers.OpenUnpaidLocks(locked);
        // The same talents in the same order only need redrawing; handing the list over anew would
        // make the unlocked discs turn at every change of an amount.
        if (listed.SequenceEqual(info.Talents)) Content.RefreshItemData();
        else
        {
            // A copy, because the hero's own list can be cleared and refilled in place; holding
            // that list itself would make the comparison above find no difference.
            listed = [.. info.Talents];
            Content.setData([.. listed], false);
        }
        labHeroShip.Value = $"{Client.Me.CommonSoulStuff.Amount}";
        labTalentLock.Value = $"{Client.Me.TalentLock.Amount}";
        labUseLock.Host.Parent.SetShown(locked.Count > 0);
        labUseLock.Value = $"{locked.Count}";
    }

    public bool IsLocked(TalentInfo talent) => locked.Contains(talent);
    public int UseLockNum() => locked.Count;
    /// <summary>
    /// Despite the name these are the talents' slots, not the IDs of their data.
    /// </summary>
    public int[] LockTalentIDs() => [.. listed.Where(IsLocked).Select(talent => talent.Index)];
    public List<TalentInfo> UnlockTalents() => [.. listed.Except(locked)];

    public void ToggleLock(TalentInfo talent)
    {
        // Remove answers whether the talent was locked, so a locked one is opened here and needs
        // no free lock. Otherwise one more must be free: with 2 owned and 2 in use, the player is
        // offered to buy some and nothing is marked.
        if (!talent.Hero.IsUnlocked) TextTip.Show("未获得该英雄，不可使用天赋锁");
        else if (!locked.Remove(talent) && TalentOffers.CheckFreeLock(locked.Count)) locked.Add(talent);
        RefreshData();
    }

    public void ResetTalent()
    {
        if (info is not { } hero || !Client.Hero.GetTalentFunc().CheckUnlocked()) return;
        // Both lists are taken before the player is asked, so the request keeps the slots that the
        // price was worked out for, whatever happens to the marks meanwhile.
        var (kept, redrawn) = (LockTalentIDs(), UnlockTalents());
        // Only the talents to be redrawn are paid for: with 5 listed and 2 locked, the price is
        // three times the single cost.
        var cost = redrawn.Count * Client.Talent.ResetCostPowderAmount;
        if (!hero.IsUnlocked) TextTip.Show("未获得该英雄，不可进行洗炼");
        else if (redrawn.Count == 0) TextTip.Show("天赋已加锁无法洗炼");
        else if (TalentOffers.CheckDust(cost)) ResetTalentNoticeDialog.Show(redrawn, cost, () =>
        {
            UI.Dialog.CloseUI();
            hero.ResetTalent(kept, _ => CharacterBoard.instance?.DataUpdate());
        });
    }

    public void ShowSoulStonePowderDialog()
    {
        if (IsMine()) SoulStonePowderDialog.Show();
    }

    public void ShowBuyTalentLock()
    {
        if (IsMine()) BuyTalentLockDialog.Show();
    }

    public void ShowDiscardedTalents()
    {
        if (info is not { } hero || !IsMine()) return;
        hero.GetDiscardedTalents(success =>
        {
            // The page may be gone when the reply comes. The dialog gets the hero who was asked
            // about, even if the page shows another by then.
            if (success && this.Exists()) DiscardedTalentDialog.Show(hero);
        });
    }

    /// <summary>
    /// Also false, with the same tip, while no hero has been set.
    /// </summary>
    private bool IsMine()
    {
        if (info is { IsUnlocked: true }) return true;
        TextTip.Show("未获得该英雄,不可进行该操作");
        return false;
    }

    public void BtnShowRule()
    {
        if (Client.Hero.GetTalentFunc() is { } func) CommonRuleDialog.Show(func);
    }
}

/// <summary>A talent on its disc, with what it gives and what its next level costs.</summary>
public class TalentListItem : BaseLoopListItem<TalentInfo>
{
    private const int Discs = 3;

    public CharacterTalentButton butShowInfo;
    public RawImage imgCircleBG;

    /// <summary>Turns the disc over when it gets another talent.</summary>
    public TweenScale flip;
    public Text labLevel, labEffect, labSoulStoneCost;
    public Image imgLock;
    public Button butAdd;
    public CommonRedPoint redPoint;

    /// <summary>The sign of the last level, the light of a new one, and what shows that the talent is locked.</summary>
    public SceneObject txtMax, goEffectPos;
    public SceneObject[] goLocked;

    public override void OnSetItemData(int index, object data)
    {
        // The base call goes first, since info is read below for the new talent.
        base.OnSetItemData(index, data);
        // A cell can be given another talent, which must not inherit the light of an earlier
        // upgrade.
        goEffectPos.Active = false;
        if (TalentPage.instance?.IsLocked(info) == true) return;
        flip.ResetToBeginning();
        flip.PlayForward();
    }

    protected override void Draw(TalentInfo talent)
    {
        Host.Name = $"{talent.Data?.ID}";
        // The discs repeat by slot: 0, 1 and 2 take pictures 1, 2 and 3, and slot 3 starts again
        // at 1.
        imgCircleBG.Show(AtlasManager.GetTextureNotAtlas("TalentBG", $"BG_CircleBG{talent.Index % Discs + 1}"));
        butShowInfo.Info = talent;
        labLevel.Value = TalentCard.LevelText(talent, "");
        // Splits name from value at the full-width colon: the value goes to a new line, larger and
        // green. The size opens before the colour, so the colour is closed first at the end.
        labEffect.Value = talent.IsEmpty ? "" : talent.attrName.Replace("：", $"\n<size=54>{UIData.StrColorDarkGreen}") + UIData.StrColorEnd + "</size>";
        labSoulStoneCost.Value = $"{talent.UpgradeSoulStoneCost}";
        // An empty slot shows neither the cost nor the sign of the last level; any other shows
        // exactly one of them.
        labSoulStoneCost.Host.Parent.SetShown(!talent.IsEmpty && !talent.IsMaxLevel);
        txtMax.Active = !talent.IsEmpty && talent.IsMaxLevel;
        UIGrey.SetGreyMaterail(butAdd.Get<Image>(), talent.IsEmpty || talent.IsMaxLevel);
        redPoint.SetData(talent.NotifyMark);
        var isLock = TalentPage.instance?.IsLocked(talent) == true;
        imgLock.ShowLock(isLock);
        foreach (var sign in goLocked) sign.Active = isLock;
    }

    public void TalentLockButton()
    {
        if (info is not null) TalentPage.instance?.ToggleLock(info);
    }

    public void UpgradeButton()
    {
        // An empty slot is passed over silently; the other refusals below explain themselves, and
        // the dust is checked last.
        if (info is not { IsEmpty: false } talent) return;
        if (!talent.Hero.IsUnlocked) TextTip.Show("未获得该英雄，不可升级天赋");
        else if (!Client.Hero.GetTalentFunc().CheckUnlocked()) return;
        else if (talent.IsMaxLevel) TextTip.Show("当前天赋已是最高级");
        else if (TalentOffers.CheckDust(talent.UpgradeSoulStoneCost)) talent.Upgrade(success =>
        {
            // By the time of the reply the cell may be gone or show another talent, which must not
            // light up.
            if (!success || !this.Exists() || info != talent) return;
            // Switched off first so that a light still on from the last upgrade starts anew.
            goEffectPos.Active = false;
            goEffectPos.Active = true;
        });
    }
}
