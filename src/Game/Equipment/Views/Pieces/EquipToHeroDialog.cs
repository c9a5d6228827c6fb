namespace GameUI;

using Engine;
using GameClient;

/// <summary>Who shall wear a piece. Its wearer can take it off here.</summary>
public class EquipToHeroDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/EquipToHeroDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EquipToHero, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    private static ShownBefore<EquipInfo>? shown;

    public EquipInfoRecommdItem equipinfoItem;
    public LoopListContent heroContent;
    public SceneObject Tip;
    private EquipInfo? equip;

    public static void Show(EquipInfo equip) => UI.Dialog.ShowUI<EquipToHeroDialog>(ThisInfo, dialog => dialog.InitData(equip));

    public void InitData(EquipInfo equip)
    {
        this.equip = equip;
        (shown ??= new()).Keep(equip);
        equipinfoItem.SetData(equip);
        var heroes = Client.Me.GetMyHeros().FindAll(hero => hero.Level >= equip.HeroLevel);
        Tip.Active = heroes.Count == 0;
        heroContent.setData([.. heroes], () =>
        {
            foreach (var row in heroContent.GetItemList().OfType<EquipToHeroItem>()) SetAction(row);
        });
    }

    /// <summary>Rows are recycled, so each asks again when it shows another hero.</summary>
    internal void SetAction(EquipToHeroItem row)
    {
        var isWearer = row.Info is not null && row.Info == equip?.Hero;
        row.txtButton.Value = isWearer ? "卸载" : "装备";
        // Decided at the click: while the list is filled anew, a row may still have the button of before.
        row.OnClick = hero =>
        {
            if (hero == equip?.Hero) UnEquip();
            else EquipToHero(hero);
        };
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        if ((equip ?? (shown ??= new()).Recall()) is { } piece) InitData(piece);
    }

    private void UnEquip()
    {
        if (BagRooms.FitPieces()) equip?.Unset(false, Close);
    }

    public void EquipToHero(HeroInfo hero)
    {
        if (equip is null) return;
        // A full bag has no room for the old piece by itself; the exchange below puts it away.
        if (hero.Equips[equip.Data.EqIndex] is { } old && Client.Bag.GetBagInfoByType(ItemClass.Equipment) is not { RemainRoom: < 1 }) old.Unset(false, null);
        if (equip.IsBind) equip.Rob(hero, Close);
        else equip.Set(hero, Close);
    }

    private static void Close(bool success)
    {
        // The player may have closed it already.
        UI.Dialog.CloseIfOnTop(ThisInfo.Type);
    }
}

/// <summary>A hero with what he wears.</summary>
public class EquipToHeroItem : BaseLoopListItem
{
    public CommonHeroIconBase heroIcon;
    public Text txtBattlePower, txtLevel, txtButton;

    /// <summary>The hero's slots.</summary>
    public Image[] sprRuneStone, sprFrame;
    public Action<HeroInfo>? OnClick;
    [State] public HeroInfo? Info { get; private set; }

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        if (ReferenceEquals(obj, Info))
        {
            RefreshData();
            return;
        }
        Info = obj as HeroInfo;
        SetItemData();
        this.GetAbove<EquipToHeroDialog>()?.SetAction(this);
    }

    public void SetItemData()
    {
        if (Info is not { Data: var data }) return;
        txtButton.Value = "装备";
        heroIcon.SetData(data.MyInfo);
        heroIcon.labName.SetText(data.NameColored + Info.Rating.Suffix);
        Host.Name = data.ID.ToString();
        if (data.MyInfo is not { } hero) return;
        txtBattlePower.Value = $"{UIData.StrColorDarkRed}{hero.BattlePoint}{UIData.StrColorEnd}";
        txtLevel.Value = $"Lv.{(int)hero.Level}";
        for (int slot = 0; slot < sprFrame.Length; slot++)
        {
            var piece = hero.Equips[slot];
            sprRuneStone[slot].IsEnabled = piece is not null;
            sprFrame[slot].ShowGrade(piece?.Grade ?? 0);
            if (piece is not null) sprRuneStone[slot].ShowInFrame(piece.Data.Icon);
        }
    }

    public void OnBtnClick()
    {
        if (Info is not null) OnClick?.Invoke(Info);
    }
}
