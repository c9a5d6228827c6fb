/*
 * Draws equipment in the cells of a list. OnSetItemData stores the piece, or null for an empty
 * room, and calls the virtual RefreshData, which derives what is on screen from it.
 * EquipPackageGrid adds the choosing of pieces: on each refresh it asks the open PackageBoard
 * whether its filter is on and whether this place is already chosen. A tap goes back through
 * onClieck, which the board sets with SetSelectEven to keep its own dictionary of chosen pieces.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A piece of equipment, or an empty room.</summary>
public class EquipItem : BaseLoopListItem, IMultiSelect
{
    public SceneObject? imgEquiped, goSelectLight, goLevel;
    public Image imgIcon, imgFrame;
    public Text? txtLevel, txtName;

    [State] private ItemEffect? effect;
    [State] private bool multiSelect;
    protected Action<object, bool>? onClieck;
    [State] public EquipInfo? info { get; private set; }
    [State] public bool isSelect { get; protected set; }

    public virtual bool MultiSelect
    {
        get => multiSelect;
        set
        {
            multiSelect = value;
            Light(value && isSelect);
        }
    }

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        info = data as EquipInfo;
        RefreshData();
    }

    public override void RefreshData()
    {
        bool isFull = info is not null;
        imgIcon.Host.Active = isFull;
        imgEquiped.SetShown(info is { IsBind: true });
        goLevel.SetShown(isFull);
        txtLevel.SetText(info?.HeroLevel.ToString() ?? "");
        txtName.SetText(info?.EquipName ?? "");
        if (info is null) imgFrame.Sprite = AtlasManager.GetSprite("Frame_BG_BagItem");
        else
        {
            imgIcon.Show(info.Data?.Icon);
            imgFrame.Sprite = AtlasManager.GetSprite(UIData.RuneStoneFrameName + info.Grade);
            Host.Name = info.ReadID;
        }
        Light(multiSelect && isSelect);
        ShowEffect();
    }

    private void ShowEffect()
    {
        // The effect is loaded the first time a piece calls for one and then kept. From then on it
        // is told of whatever the cell shows, null for an empty room included.
        if (!effect.Exists() && ItemEffect.Shows(info)) effect = Host.GetOrAdd<ItemHeroEffectAutoLoad>().LoadEff(true, imgFrame.Host) as ItemEffect;
        if (effect.Exists()) effect.SetEquipInfo(info, imgIcon);
    }

    private void Light(bool isOn) => goSelectLight.SetShown(isOn);

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (multiSelect)
        {
            isSelect = !isSelect;
            Light(isSelect);
        }
        onClieck?.Invoke(this, true);
    }

    public virtual void SetSelectEven(Action<object, bool>? OnDone)
    {
        // A null handler leaves the present one in place.
        if (OnDone is not null) onClieck = OnDone;
    }

    public virtual void SetCanMutiSelcet(bool canMutiSelcet) { }
}

/// <summary>The same in the bag, where several can be chosen to be smelted.</summary>
public class EquipPackageGrid : EquipItem
{
    public CommonRedPoint? redPoint;
    public CommonEquipGems? equipGems;
    public SceneObject imgMulSlcFrm, imgMulSlcFlag;

    [State] public bool canMutiSelect { get; private set; }

    public GridStat state => info is null ? GridStat.Empty : GridStat.Full;

    /// <summary>Until the list is refreshed, a room goes by its place and not by its piece.</summary>
    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        // The base call has already run RefreshData, which names a filled cell after ReadID, so
        // this name has to be set last.
        Host.Name = "EquipGrid" + index;
    }

    public override void RefreshData()
    {
        base.RefreshData();
        var board = PackageBoard.instance;
        SetCanMutiSelcet(info is { IsBind: false } && board is { isOpenFilter: true });
        // Must follow SetCanMutiSelcet, which clears the choice each time. Without an open board
        // the comparison with true gives false.
        SetIsSelect(board?.mutiSelectEquip.ContainsKey(itemIndex) == true);
        if (redPoint.Exists()) redPoint.SetData(info?.Notify);
        if (!equipGems.Exists()) return;
        equipGems.Host.Active = info is not null;
        if (info is not null) equipGems.SetInfo(info);
    }

    public override void SetCanMutiSelcet(bool canMutiSelcet)
    {
        canMutiSelect = canMutiSelcet;
        imgMulSlcFrm.Active = canMutiSelcet;
        SetIsSelect(false);
    }

    public void SetIsSelect(bool isSelect)
    {
        // Keeps a piece that can't be chosen, such as a bound one, from counting as selected,
        // whatever the caller asks.
        this.isSelect = canMutiSelect && isSelect;
        imgMulSlcFlag.Active = this.isSelect;
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (info is null) return;
        if (canMutiSelect) SetIsSelect(!isSelect);
        else EquipInfoTipDialog.Show(info, null);
        // Outside choosing isSelect is false, so the board's handler then removes this place
        // rather than adding it.
        onClieck?.Invoke(this, isSelect);
    }
}
