namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>A page of the workshop that works on one piece. It lists all of them up to a level, or only those of one hero.</summary>
public abstract class EquipListPage : Component
{
    private const string All = "全部装备", AllValue = "-1";
    internal const int MaxLevel = 100;

    public LoopListContent Content;
    public SceneObject goListEmpty;
    public CommonEquipIcon equipIcon;
    public InputField inputLevel;
    public DropDownList dropDownList;

    [State] protected List<EquipInfo> infoList = [];
    [State] private HeroInfo? nowChooseHero;
    [State] private int maxLevel = MaxLevel;

    /// <summary>The piece that is worked on.</summary>
    [State] public EquipInfo? info
    {
        get;
        protected set
        {
            field = value;
            Content.RefreshItemData();
        }
    }

    protected override void OnCreated()
    {
        inputLevel.Value = maxLevel.ToString(CultureInfo.InvariantCulture);
        dropDownList.labCaption.SetText(All);
        dropDownList.onValueChange = HeroChoseChange;
        dropDownList.OnClick.Add(() => SetHeroChoseData(dropDownList));
    }

    /// <summary>What the page shows when it opens, of the whole list.</summary>
    protected abstract EquipInfo? FirstPiece { get; }

    public abstract void SetData(EquipInfo? info);

    public void SetListData()
    {
        infoList = Client.Equip.GetEquipLVList(maxLevel);
        Content.setData([.. infoList.Where(piece => nowChooseHero is null || piece.Hero == nowChooseHero)]);
        goListEmpty.Active = infoList.Count == 0;
        if (infoList.Count == 0) SetData(null);
        else if (FirstPiece is { } piece) SetData(piece);
    }

    public void OnLevelEditEnd()
    {
        var level = ReadLevel(inputLevel, KeepsLevel ? maxLevel : 1);
        if (level == maxLevel) return;
        maxLevel = level;
        Content.RefreshItemData();
        SetListData();
    }

    /// <summary>A text that is no number changes nothing; else it stands for the lowest level.</summary>
    protected virtual bool KeepsLevel => true;

    /// <summary>Reads a level and writes it back as it was understood.</summary>
    internal static int ReadLevel(InputField input, int otherwise)
    {
        var level = Math.Clamp(int.TryParse(input.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var typed) ? typed : otherwise, 1, MaxLevel);
        input.Value = level.ToString(CultureInfo.InvariantCulture);
        return level;
    }

    /// <summary>Everything, and every hero who wears something. Built when the player asks, since heroes dress and undress.</summary>
    public void SetHeroChoseData(DropDownList list)
    {
        if (!list.isOpen) list.SetItemData([null, .. Client.Me.GetMyHeros().Where(hero => hero.HasEquip)]);
    }

    public void HeroChoseChange(string value)
    {
        nowChooseHero = value == AllValue ? null : Client.Me.GetMyHero(int.Parse(value, CultureInfo.InvariantCulture));
        dropDownList.labCaption.SetText(nowChooseHero?.Data.Data.Name ?? All);
        SetListData();
    }
}

/// <summary>A piece that a page of the workshop can be given with a tap.</summary>
public abstract class EquipListPageItem : BaseLoopListItem<EquipInfo>, IPointerClick
{
    public CommonEquipIcon Icon;

    /// <summary>Somebody wears it.</summary>
    public SceneObject goIsEquip;
    public SceneObject goSelected;

    protected override void Draw(EquipInfo piece)
    {
        goIsEquip.Active = piece.IsBind;
        goSelected.Active = this.GetAbove<EquipListPage>()?.info == piece;
        Icon.SetItemIconData(piece);
    }

    public abstract void OnPointerClick(PointerEvent e);
}
