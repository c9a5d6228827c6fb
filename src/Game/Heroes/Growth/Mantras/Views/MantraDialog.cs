/*
 * Lets the player choose a mantra or one of its buffs and raise it. OnClickMantra loads or reuses
 * the mantra's page, gives it the data and calls Refresh, which redraws the dialog from the
 * current page and its chosen bead. Taps on beads and lines both end in the page's ChooseBuffIcon,
 * which calls Refresh again. Mantras are raised in MantraLvUpDialog, buffs directly here through
 * MantraBuffInfo.Upgrade.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A hero's mantras: one is chosen and comprehended further, or one of its buffs is chosen and raised for soul stones.</summary>
public class MantraDialog : DialogUI
{
    private const string Pages = "UI/Dialog/Mantra/MantraPages/";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Mantra, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Mantra/MantraDialog"]);

    public static MantraDialog? Instance => Newest.Of<MantraDialog>();

    public MantraToggleIcon[] MantraIcon;
    public SceneObject goPagasList;
    public Text txtMantraDescribe, txtMantraName, txtMantraDesc, txtNeedSoulSt, txtSoulStone, txtCommonSoulStone;

    /// <summary>As many as any mantra has buffs.</summary>
    public MantraBuffLine[] buffLines;
    public Image[] imgStoneIcon;
    public CommonItemIcon commonStone;
    public Button btnMantra;

    /// <summary>
    /// Pages by mantra ID, each loaded when its mantra is first chosen and kept for later choices.
    /// </summary>
    private readonly Dictionary<int, MantraBuffPage> mantraPages = [];
    [State] public HeroInfo? HeroInfo { get; private set; }
    [State] public MantraBuffPage? CurrentMantraPage { get; private set; }

    public static void Show(HeroInfo hero)
    {
        // While the function is locked, neither the sound nor the dialog comes.
        if (!Client.Mantra.GetFunc().CheckUnlocked()) return;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Show_Lock_Tip);
        UI.Dialog.ShowWith<MantraDialog>(ThisInfo, dialog => dialog.HeroInfo = hero);
    }

    public override void SetData()
    {
        HeroInfo ??= CharacterBoard.ShowHeroInfo;
        // The dialog opens on the first toggle's mantra, so MantraIcon must not be empty.
        OnClickMantra(MantraIcon[0].Id);
    }

    /// <summary>The mantra that is chosen already only forgets its chosen buff.</summary>
    public void OnClickMantra(int id)
    {
        if (HeroInfo?.Mantras.GetValueOrDefault(id) is not { } mantra) return;
        if (!mantraPages.TryGetValue(id, out var page))
        {
            // A missing template leaves the former page in place; nothing is stored, so the next
            // tap tries to load it again.
            if (UResources.Load<SceneObject>(Pages + id) is not { } template) return;
            mantraPages[id] = page = Templates.CopyInto(template, goPagasList).Get<MantraBuffPage>()!;
        }
        foreach (var other in mantraPages.Values) other.Host.Active = other == page;
        // The data must be set before Refresh, which gives up on a page without Info.
        page.SetInfo(mantra);
        CurrentMantraPage = page;
        Refresh();
    }

    public void Refresh()
    {
        if (CurrentMantraPage is not { Info: { } mantra } page) return;
        // The chosen buff is compared by reference with the buff of each line, so both must come
        // from the same MantraInfo.
        var chosen = page.CurrentMantraIcon?.Info;
        page.Refresh();
        // A toggle whose mantra the hero lacks gets null and hides.
        foreach (var toggle in MantraIcon) toggle.Show(mantra.Hero.Mantras.GetValueOrDefault(toggle.Id), toggle.Id == mantra.Data.ID);
        txtMantraDescribe.Value = "真言 : " + mantra.Data.Name + (mantra.Unlocked ? $" Lv.{mantra.Level}" : " （未参悟）");
        txtMantraName.Value = mantra.Data.Name;
        txtMantraDesc.Value = mantra.Data.Description;
        foreach (var (index, line) in buffLines.Index()) line.Show(mantra.Buffs.Values.ElementAtOrDefault(index), chosen);
        // Only the look changes at the highest level; a tap is still answered, with a tip from
        // BtnUpgradeMantra.
        UIGrey.SetGreyMaterail(btnMantra.Get<Image>(), mantra.IsMaxLevel);

        // Hidden both without a choice and at the highest level, since null doesn't match the
        // pattern either. The text below is then a bare "x" or a cost that nobody sees.
        txtNeedSoulSt.Host.Parent.SetShown(chosen is { IsMaxLevel: false });
        txtNeedSoulSt.Value = $"x{chosen?.UpgradeNeedStone}";
        foreach (var stone in imgStoneIcon) stone.Show(mantra.Hero.Data.Data.Icon.Content);
        commonStone.SetItemIconData(Client.Me.CommonSoulStone.Data);
        txtSoulStone.Value = $"x{mantra.Hero.NowSoulStone}";
        txtCommonSoulStone.Value = $"x{Client.Me.CommonSoulStone.Amount}";
    }

    /// <summary>A line chooses its buff, as the bead does.</summary>
    public void ChooseBuff(int index) => CurrentMantraPage?.ChooseBuffIcon(CurrentMantraPage.Buffs[index]);

    public void BtnUpgradeMantra()
    {
        if (CurrentMantraPage?.Info is not { } mantra) TextTip.Show("请选择要参悟的真言");
        else if (mantra.IsMaxLevel) TextTip.Show("当前真言已满级");
        else MantraLvUpDialog.Show(mantra);
    }

    public void BtnUpgradeBuff()
    {
        // The first try counts only the hero's own stones, so that common ones aren't used without
        // asking.
        if (CurrentMantraPage?.CurrentMantraIcon is { Info: { } buff } icon) UpgradeBuff(icon, buff, isUseCommonStone: false);
        else TextTip.Show("请选择要升级的属性");
    }

    private void UpgradeBuff(MantraBuffIcon icon, MantraBuffInfo buff, bool isUseCommonStone)
    {
        // Say a buff needs 30 stones and the hero has 20. The first call finds too few and asks
        // about the common stones. The second call checks the state afresh: with 15 common ones,
        // 35 are enough and the request goes out; with 5, 25 are not, and the shortage is told
        // instead of asking again.
        switch (buff.GetUpgradeState(isUseCommonStone))
        {
            case MantraBuffUpgradeState.Locked: TextTip.Show("需要先解锁英雄"); break;
            case MantraBuffUpgradeState.AlreadyMaxLevel: TextTip.Show("已经到达最大等级"); break;
            case MantraBuffUpgradeState.NeedMantraLevel: TextTip.Show("无法升级属性点，请参悟真言并破境"); break;
            case MantraBuffUpgradeState.LessSoulStone when isUseCommonStone: Shortages.Tell(buff.Mantra.Hero.Data.Data.SoulStone, "英雄精魄或本源精魄不足"); break;
            case MantraBuffUpgradeState.LessSoulStone:
                NoticeTip.Show(new("英雄精魄不足，是否使用本源精魄？", () => UpgradeBuff(icon, buff, isUseCommonStone: true)));
                break;
            default:
                buff.Upgrade(isUseCommonStone, success =>
                {
                    // The reply may come after the dialog is gone, so its existence is checked
                    // before the bead and the texts are touched.
                    if (!success || !this.Exists()) return;
                    icon.LevelUp();
                    Refresh();
                });
                break;
        }
    }

    public void BtnShowRule()
    {
        if (Client.Mantra.GetFunc() is { } func) CommonRuleDialog.Show(func);
    }
}

/// <summary>A mantra to choose; faint until it is comprehended.</summary>
[UiElement]
public class MantraToggleIcon : Component, IPointerClick
{
    private const float Faint = 0.2f;

    public int Id;
    public Image imgIcon;
    public Text txtName;
    public SceneObject imgHightLightBG, Frame;

    public void Show(MantraInfo? mantra, bool isSelected)
    {
        Host.Active = mantra is not null;
        if (mantra is null) return;
        txtName.Value = mantra.Data.Name;
        imgIcon.Color = Color.White.WithAlpha(mantra.Unlocked ? 1 : Faint);
        // An uncomprehended mantra gets only the frame when it is selected, not the highlight.
        imgHightLightBG.Active = isSelected && mantra.Unlocked;
        Frame.Active = isSelected;
    }

    public void OnPointerClick(PointerEvent e) => MantraDialog.Instance?.OnClickMantra(Id);
}

/// <summary>What a buff does, or its name while it is locked.</summary>
[UiElement]
public class MantraBuffLine : Component
{
    public Text txtBuffDescribe;
    public Image imgBead, imgSign;
    public SceneObject imgBuffLock, goSelected;

    public void Show(MantraBuffInfo? buff, MantraBuffInfo? chosen)
    {
        Host.Active = buff is not null;
        // Without a buff or its skill data, the texts and pictures below are left as they were.
        if (buff?.BuffInfo is not { Data: { } skill } info) return;
        // A locked buff is at level 0, so it reads as its name with "Lv.0".
        var text = buff.Unlocked ? info.GetDescription() : $"{skill.Name} Lv.{info.Level}";
        // The larger size stands only in the tag and FontSize itself stays the same, so repeated
        // refreshes don't make the text grow: from 20 it is 22 each time.
        txtBuffDescribe.Value = buff == chosen ? $"<size={txtBuffDescribe.FontSize + 2}>{UIData.StrColorDarkGreen}{text}{UIData.StrColorEnd}</size>" : text;
        imgBead.Sprite = MantraBuffIcon.BeadOf(buff, buff == chosen);
        imgSign.Show(skill.Icon);
        imgBuffLock.Active = !buff.Unlocked;
        goSelected.Active = buff == chosen;
    }
}
