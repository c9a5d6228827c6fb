/*
 * Shows one hero's strength, level, stars, model and equipment, and starts the actions on them.
 * SetData draws everything for the board's current hero, when the page comes up and again on level
 * and mantra events; the slots follow over several frames in FillingSlots. Equipping and
 * unequipping are requests that answer later, so their callbacks hold on to the hero and ask
 * IsShowing before they draw. heroInfo ties this together: changing it ends an older filling and
 * makes late answers for another hero leave the page alone.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>A hero as he stands there: how strong he is, and what he wears.</summary>
public class CharacterPage : Component
{
    private const float StarSize = 60;

    public static CharacterPage? instance => Newest.Of<CharacterPage>();

    public CharacterRotate characterRotate;
    public Text txtBattlePower, txtLevel, txtExp;
    public ValueTable attributes;
    public Image imgCareer, imgEthinc;
    public CommonExpBar expBar;

    public HeroDevelopButton goFuse;
    public Image imgLevelUp, imgFuseButton;
    public CommonRedPoint UpgradeRedPoint;

    /// <summary>By slot.</summary>
    public EquipmentIcon[] equIcons;
    public SceneObject goStarPos, posValueUpTip;

    /// <summary>How to learn more of what he wears; a remote control does it without being told.</summary>
    public SceneObject goHoldHint;

    /// <summary>Only for heroes whom the player has.</summary>
    public SceneObject[] noHeroHide;

    /// <summary>Whether the button for levels answers. Only scripts switch it off.</summary>
    public bool IsUpgardeHero = true;
    private HeroInfo? heroInfo;

    /// <summary>Made when the player first asks for it.</summary>
    [State] private ShowEquipDetail? detail;

    /// <summary>
    /// Listens while hidden, too, which is why RefreshData checks that the page is up. A hidden
    /// page catches up in OnEnabled.
    /// </summary>
    protected override void OnCreated() => this.ListenWhileAlive(RefreshData, Changes);

    private static EventEnum[] Changes => [EventEnum.Hero_UpgradeLevel, EventEnum.Hero_UpgradeMantraBuff];

    protected override void OnEnabled() => SetData(CharacterBoard.ShowHeroInfo);

    protected override void OnDisabled()
    {
        characterRotate.HidHero();
        ShowDetail(null);
    }

    public void RefreshData(EventEnum type, object?[] args)
    {
        if (Host.ActiveInTree) SetData(CharacterBoard.ShowHeroInfo);
    }

    /// <summary>With whom he does more.</summary>
    public void ShowComboSkill()
    {
        if (heroInfo is not null) HeroComboSkillDialog.Show(heroInfo.Data);
    }

    public void SetData(HeroInfo? hero)
    {
        // Null leaves the page with the hero it had.
        if (hero is null) return;
        heroInfo = hero;
        ShowDetail(null);
        var data = hero.Data.Data;
        UpgradeRedPoint.SetData(hero.UpgradeNotifyMark);
        // With no function entry the button is shown; with one, only once it is unlocked.
        goFuse.Host.Active = Client.Hero.GetUpRankFunc() is null or { Unlocked: true };
        goFuse.SetRedPiont(hero);
        UIGrey.SetGreyMaterail(imgFuseButton, !hero.CanFuse);
        SetEquip();
        SetStars(hero.Rank);
        ShowStrength();
        txtLevel.Value = $"等级：{(int)hero.Level}";
        // Guards against dividing by zero: 30 of 120 fills a quarter, and a level whose maximum is
        // 0 shows an empty bar. The cast keeps the division from dropping the fraction.
        expBar.Init(hero.Level, hero.Level.NowLevelMaxExp > 0 ? (float)hero.Level.NowLevelExp / hero.Level.NowLevelMaxExp : 0, 0.1f);
        txtExp.Value = $"{hero.Level.NowLevelExp}/{hero.Level.NowLevelMaxExp}";
        // Only the last digit of the career's ID picks the icon: 16 gives Icon_Career_6.
        imgCareer.Sprite = AtlasManager.GetSprite($"Icon_Career_{data.Career?.ID % 10}");
        imgEthinc.Sprite = AtlasManager.GetSprite($"Icon_Ethnic_{(int)hero.Data.Ethnic}");
        characterRotate.ShowSingleHero(data);
    }

    /// <summary>The battle point, and the attributes that it comes from.</summary>
    private void ShowStrength()
    {
        if (heroInfo is null) return;
        txtBattlePower.Value = heroInfo.BattlePoint.ToString();
        attributes.Show(AttrRows.Summary(heroInfo.BaseAttrBuff + heroInfo.PlusAttrBuff));
    }

    public void SetHeroUnlocked(bool isUnlocked)
    {
        foreach (var icon in equIcons) icon.Host.Active = isUnlocked;
        // Hides the parent, so that what stands around the number goes with it.
        txtBattlePower.Host.Parent.SetShown(isUnlocked);
    }

    public void SetUpgradeHeroBtnDisable(bool isDisable)
    {
        // The flag stops ShowUpLevel and the grey only shows it, so the two are set together.
        IsUpgardeHero = !isDisable;
        UIGrey.SetGreyMaterail(imgLevelUp, isDisable);
    }

    /// <summary>For guides: whether the first slot is empty and there is something for it.</summary>
    public bool CheckHatEquipState() => heroInfo?.GetEquipState(equIcons[0].eqIndex) == EquipState.CanEquip;

    public void UpdateEquipDetail() => SetEquip();

    /// <summary>Fills the slots, one a frame.</summary>
    public void SetEquip()
    {
        if (Host.ActiveInTree) this.StartRoutine(FillingSlots(heroInfo!));
    }

    private IEnumerator FillingSlots(HeroInfo hero)
    {
        // Runs before the first pause, so parts meant for owned heroes change at once and don't
        // wait for the slots.
        foreach (var part in noHeroHide) part.Active = hero.IsUnlocked;
        yield return null;
        for (int slot = 0; slot < equIcons.Length; slot++)
        {
            // Another hero may have been chosen since the last frame. His own run fills the slots,
            // and this one must not mix in pieces of the old hero.
            if (hero != heroInfo) yield break;
            ShowSlot(slot);
            // Slots of a hero whom the player doesn't have get no handlers and so don't answer.
            equIcons[slot].OnClick = hero.IsUnlocked ? OnClickEquip : null;
            equIcons[slot].OnHold = hero.IsUnlocked ? ShowDetail : null;
            yield return null;
        }
    }

    /// <summary>Describes what he wears in a slot, or nothing any more.</summary>
    private void ShowDetail(EquipmentIcon? slot)
    {
        // Covers both no slot and an empty slot. An open description goes back to the attributes
        // instead of being destroyed, so it can be used again.
        if (slot?.info is null)
        {
            if (detail.Exists()) detail.BackToAtrr();
            return;
        }
        if (!detail.Exists()) detail = ShowEquipDetail.ShowDialog();
        detail?.UpdateInfo(slot.info, heroInfo!.GetEquipState(slot.eqIndex));
    }

    private void ShowSlot(int slot)
    {
        // An open description may be of the piece that is just being replaced.
        ShowDetail(null);
        goHoldHint.Active = heroInfo!.HasEquip && !Client.Config.IsTVMode;
        equIcons[slot].SetInfo(heroInfo.Equips[slot]);
        if (heroInfo.IsUnlocked) equIcons[slot].UpdateEquipState(heroInfo.GetEquipState(slot));
    }

    public void SetStars(int rank) => goStarPos.GetOrAdd<RankStars>().Show(rank, StarSize);

    public void OnClickEquip(EquipInfo? piece, int slot)
    {
        // Opens the list for the slot whether it is filled or empty; the piece itself isn't used.
        if (heroInfo is not null) EquipInfoListDialog.Show(heroInfo, null, slot);
    }

    /// <summary>Puts a piece on the hero, even when somebody else wears it.</summary>
    public void Equip(EquipInfo piece)
    {
        if (heroInfo is not { } hero) return;
        if (piece.Hero == hero) TextTip.Show("英雄当前已穿戴该装备");
        else if (piece.IsBind) piece.Rob(hero, OnWorn);
        else piece.Set(hero, OnWorn);

        void OnWorn(bool success)
        {
            if (!success || !IsShowing(hero)) return;
            ShowSlot(piece.Data.EqIndex);
            ShowStrength();
            ShowEquipmentEffect(piece.Data.EqIndex, piece);
            ShowValueUpTip(TipText(piece), false);
        }
    }

    /// <param name="unInlay">Its gems come off, too.</param>
    public void UnEquip(EquipInfo piece, bool unInlay)
    {
        // Goes by who wears the piece, not by who is on the page. If they differ, the request is
        // still sent but nothing is drawn here.
        if (piece.Hero is not { } hero) return;
        // Without its gems it will be worth less than what the hero loses.
        var text = TipText(piece);
        piece.Unset(unInlay, success =>
        {
            if (!success || !IsShowing(hero)) return;
            ShowSlot(piece.Data.EqIndex);
            ShowStrength();
            ShowValueDownTip(text, false);
        });
    }

    /// <summary>The answer to a request may find another hero, or no page.</summary>
    private bool IsShowing(HeroInfo hero) => this.Exists() && Host.ActiveInTree && heroInfo == hero;

    /// <summary>
    /// No separator is put between the parts, so only line breaks inside the strings divide them
    /// into tips.
    /// </summary>
    private static string TipText(EquipInfo piece) => piece.TotalAttr.ToString() + piece.TotalBuff.ToString();

    public void ShowEquipmentEffect(int slot, EquipInfo piece) => equIcons[slot].ShowEquiptEffect(piece);

    public void ShowValueUpTip(string text, bool clear) => ShowTips(text, clear, nameof(ListItemName.ValueUpTipItem), "");
    /// <summary>
    /// The text carries no sign of its own for a loss; the minus is put before each line.
    /// </summary>
    public void ShowValueDownTip(string text, bool clear) => ShowTips(text, clear, nameof(ListItemName.ValueDownTipItem), "-");

    private void ShowTips(string text, bool clear, string item, string sign)
    {
        // The children are copied to an array first, because destroying them changes the
        // collection that is being walked.
        if (clear)
            foreach (var old in posValueUpTip.Children.ToArray()) old.Destroy();
        if (UI.Ins.LoadMenuAsObject(item) is not { } template) return;
        // Empty entries are dropped, so a line break at the end makes no blank tip. Two lines give
        // two tips, numbered 0 and 1.
        var lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < lines.Length; i++) Templates.CopyInto(template, posValueUpTip).Get<ValueUpTipItem>()?.SetItemData(sign + lines[i], i);
    }

    /// <summary>
    /// Makes the same test as IsMine with another message; a change to the rule belongs in both.
    /// </summary>
    private bool HasHero()
    {
        if (heroInfo is { IsUnlocked: true }) return true;
        TextTip.Show("英雄未解锁");
        return false;
    }

    public void ShowUpLevel()
    {
        // IsMine comes first, so a missing hero is explained, while a button that was switched off
        // stays silent.
        if (IsMine() && IsUpgardeHero) CharacterLvUpDialog.Show(heroInfo!);
    }

    public void BtnHeroFuse()
    {
        // CheckUnlocked tells the player what is missing, so nothing more is said here.
        if (heroInfo is null || !Client.Hero.GetUpRankFunc().CheckUnlocked()) return;
        if (heroInfo.CanFuse) HeroFuseDialog.Show(heroInfo);
        else TextTip.Show("当前英雄不可以升星");
    }

    public void ShowMantra()
    {
        if (IsMine()) MantraDialog.Show(heroInfo!);
    }

    public void ShowAttribute()
    {
        if (heroInfo is not null) HeroAttrDetailDialog.Show(heroInfo);
    }

    public void BtnShowEthincRule() => EthincRuleDialog.Show();

    private bool IsMine()
    {
        if (heroInfo is { IsUnlocked: true }) return true;
        TextTip.Show("该英雄未解锁");
        return false;
    }

    /// <summary>Puts on the best that the player has.</summary>
    public void BtnAllEquip()
    {
        if (!HasHero()) return;
        var hero = heroInfo!;
        // Asks for a recommendation slot by slot and drops the slots that have none. If none is
        // left, no request is sent.
        List<EquipInfo> pieces = [.. Enumerable.Range(0, hero.Equips.Length).Select(hero.GetRecommondEquip).OfType<EquipInfo>()];
        if (pieces.Count > 0) hero.OnekeyEquip(pieces, success =>
        {
            if (!success || !IsShowing(hero)) return;
            foreach (var piece in pieces)
            {
                equIcons[piece.Data.EqIndex].SetInfo(piece);
                ShowEquipmentEffect(piece.Data.EqIndex, piece);
            }
            // One call with all the texts numbers the tips straight through; a call per piece
            // would begin at 0 again. Old tips are cleared first.
            ShowValueUpTip(string.Concat(pieces.Select(TipText)), true);
            ShowStrength();
        });
    }

    public void BtnAllUnEquip()
    {
        if (!HasHero()) return;
        var hero = heroInfo!;
        // A list of its own with the empty slots left out, so it still names the pieces after the
        // hero has lost them.
        List<EquipInfo> pieces = [.. hero.Equips.OfType<EquipInfo>()];
        // Room in the bag is checked for all the pieces before anything is asked or taken off.
        if (pieces.Count == 0 || !BagRooms.FitPieces(pieces.Count)) return;
        // Only pieces that hold gems are offered for the choice. The answer may be null, which
        // CheckGems gets as an empty list.
        EquipUnInlayListDialog.Show(pieces.FindAll(piece => piece.GemStoneNum > 0), withoutGems => TakeOff.CheckGems(withoutGems ?? [], () =>
        {
            // Taken before the request, while the pieces still have the gems that count toward the
            // loss.
            var text = string.Concat(pieces.Select(TipText));
            hero.OnekeyUnEquip(pieces, withoutGems, success =>
            {
                if (!success) return;
                // Only the drawing depends on the hero being shown; the list dialog is closed
                // after any success.
                if (IsShowing(hero))
                {
                    ShowValueDownTip(text, true);
                    SetData(hero);
                }
                UI.Dialog.CloseIfOnTop(UIType.Dialog_EquipUnInlayList);
            });
        }));
    }
}
