/*
 * Forges a piece from the recipe that is chosen, at a cost of stamina, smelting value and
 * materials. Opening the page lists the recipes up to the player's level and shows the first; a
 * tap on a row calls SetData, which redraws the costs, the materials and the mark on the rows.
 * BtnBuild checks the costs and sends the request, and OnBuilt takes the materials and the charm
 * off the counts when the reply is good. The recipe shown and the charm chosen are the state that
 * the methods share, and rows find the recipe through the static instance.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>The forge: a recipe, what it takes, and a charm that keeps the piece from being plain.</summary>
public class BuildPage : Component
{
    /// <summary>
    /// LowestGrade opens the range of attributes when no charm is chosen; a charm puts its own
    /// grade there instead.
    /// </summary>
    private const int LowestGrade = 1, HighestGrade = 6, ForgeSeconds = 2;

    public static BuildPage? instance => Newest.Of<BuildPage>();

    public CommonItemIcon[] matIcons;
    public CommonItemIcon symbolIcon;
    public EquipBuildItem EquipIcon;
    public Text txtEquipName, txtInfo, txtAttr, txtStaminaCost, txtDefuseCost, txtBuildButton;
    public LoopListContent Content;
    public SceneObject goEffect;
    [Own] public UIEffect_Equip sparks;
    public InputField inputLevel;

    private List<EquipBuildData> list = [];
    [State] private ItemData? selectItem;
    [State] private int maxLevel = EquipListPage.MaxLevel;

    /// <summary>The recipe that is shown.</summary>
    [State] public EquipBuildData? data { get; private set; }

    protected override void OnEnabled()
    {
        // Opens at the player's own level, kept within 1 to the highest level of the lists: a
        // player of level 120 sees recipes up to 100.
        maxLevel = Math.Clamp(Client.Me.Level.NowLevel, 1, EquipListPage.MaxLevel);
        inputLevel.Value = maxLevel.ToString();
        SetListData();
        // Iron makes what the recipe shown was short of.
        this.ListenWhileShown(() => { if (data is not null) SetData(data); }, EventEnum.Player_DefuseValueChange);
    }

    /// <summary>
    /// Drops the charm, so the page opens with a plain forging the next time.
    /// </summary>
    protected override void OnDisabled() => SetSymbol(null);

    public void SetListData()
    {
        list = Client.Equip.GetBuildDataList(maxLevel);
        // Before the rows, since they mark the one that is shown.
        if (list.Count > 0) SetData(list[0]);
        Content.setData([.. list]);
    }

    public void SetData(EquipBuildData data)
    {
        // Set before anything is drawn: ShowAttr, RefreshMatAmount and the rows all read the
        // field.
        this.data = data;
        txtEquipName.Value = data.Name;
        txtInfo.Value = data.GetEquipDesc(LowestGrade, HighestGrade);
        ShowAttr();
        txtStaminaCost.Value = Cost(data.Stamina, Client.Me.Stamina.NowValue);
        txtDefuseCost.Value = Cost(data.DefuseValue, ModEquip.DefuseValue);
        EquipIcon.OnSetItemData(0, data);
        RefreshMatAmount();
        RefreshContent();

        // Owning exactly the cost is enough: 20 of 20 is green, 19 of 20 is red.
        static string Cost(int cost, long owned) => $"<color={(owned < cost ? "red" : "green")}>x{cost}</color>";
    }

    private void ShowAttr()
    {
        // A charm of grade 3 shows the range from 3 to 6 instead of 1 to 6.
        int grade = selectItem?.Grade ?? LowestGrade;
        txtAttr.Value = data is null ? "" : data.MinMaxAttrDesc(grade, HighestGrade) + data.MinMaxBuffrDesc(grade, HighestGrade);
    }

    public void RefreshMatAmount()
    {
        // Stops at the shorter of icons and materials. Without a recipe the comparison with null
        // is false and nothing is drawn.
        for (int i = 0; i < matIcons.Length && i < data?.SubItems.Count; i++)
        {
            var mat = data.SubItems[i];
            matIcons[i].SetItemIconData(mat.Data, mat.Amount);
            matIcons[i].labAmount.SetText(GetAmountColor(mat));
        }
    }

    public void RefreshContent() => Content.RefreshItemData();

    public string GetAmountColor(ItemAmount mat)
    {
        // An entry without item data counts as none owned. With 3 owned of 5 the text is a red
        // 3/5.
        int owned = mat.Data?.NowAmount ?? 0;
        return (owned < mat.Amount ? UIData.StrColorRed : UIData.StrColorGreen) + $"{owned}/{mat.Amount}" + UIData.StrColorEnd;
    }

    private void SetSymbol(ItemData? charm)
    {
        // Only the charm's own parts are redrawn. The range of attributes depends on it too, so a
        // caller has to follow with ShowAttr or SetData.
        selectItem = charm;
        symbolIcon.Host.Active = charm is not null;
        symbolIcon.SetItemIconData(charm);
        txtBuildButton.Value = charm is null ? "普通铸造" : "天工铸造";
    }

    public void BtnShowBuildSymbol()
    {
        // The button works both ways: it takes out a charm that is in, and else opens the choice.
        if (selectItem is not null) Choose(null);
        else CommonChooseDialog.Show(Owned(ItemType.EquipBuildItem), Choose, "选择打造符", "（小提示：选择打造符提高打造装备的最低品质哦）");

        void Choose(ItemData? charm)
        {
            // The choice may come back when the page is gone.
            if (!this.Exists()) return;
            SetSymbol(charm);
            ShowAttr();
        }
    }

    internal static List<ItemAmount> Owned(ItemType type) => Client.Item.GetItems(type).ConvertAll(item => new ItemAmount(item, item.NowAmount));

    public void BtnBuild()
    {
        // The checks run in the order stamina, smelting value, materials, and only the first
        // shortage is told. Each one also leads the player to a way of getting more.
        if (data is not { } recipe) return;
        if (Client.Me.Stamina.NowValue < recipe.Stamina)
        {
            TextTip.Show("活力不足，等待恢复或去购买吧！");
            BuyStaminaDialog.Show();
        }
        else if (ModEquip.DefuseValue < recipe.DefuseValue)
        {
            TextTip.Show("熔炼值不足!");
            ShowDefuseValue.ChooseIron();
        }
        else if (recipe.SubItems.Find(mat => mat.Data?.NowAmount < mat.Amount) is { Data: { } missing })
            Shortages.Tell(missing, $"{UIData.StrColorGreen}{missing.Name}{UIData.StrColorEnd}不足，快去看看哪里可以获取吧！");
        else
        {
            // Kept aside, since the player may change the charm before the reply comes. The one
            // that was sent is the one to be taken off.
            var charm = selectItem;
            Client.Equip.Build(recipe.ID, charm is null ? [] : [new(charm, 1)], (success, pieces) =>
            {
                if (success) OnBuilt(recipe, charm, pieces!);
            });
        }
    }

    private void OnBuilt(EquipBuildData recipe, ItemData? charm, List<EquipInfo> pieces)
    {
        // The reply leaves these to whoever asked, even when the page is gone by now.
        foreach (var mat in recipe.SubItems) mat.Data?.ChangeAmount(-mat.Amount);
        charm?.ChangeAmount(-1);
        // Comes after the amounts have changed, since it judges the recipes anew.
        Client.Equip.CheckAllBuildDatas();
        if (this.Exists())
        {
            // The last charm of its kind is used up. It goes before SetData, which would otherwise
            // show the range of attributes with it.
            if (selectItem is { NowAmount: < 1 }) SetSymbol(null);
            // Draws the recipe that is open now, which need not be the one that was forged.
            if (data is not null) SetData(data);
            goEffect.Active = true;
            sparks.Play(null);
        }
        // The pieces are shown after the wait even when the page is gone; only the effect needs
        // the page.
        HelpShield.Show(ForgeSeconds, () =>
        {
            if (this.Exists()) goEffect.Active = false;
            GetItemDialog.Show("获得打造装备", pieces);
        });
    }

    public void OnLevelEditEnd()
    {
        // Text that is no number falls back to the present level, so the list and the recipe shown
        // stay as they are.
        var level = EquipListPage.ReadLevel(inputLevel, maxLevel);
        if (level == maxLevel) return;
        maxLevel = level;
        SetListData();
    }
}

/// <summary>A recipe.</summary>
public class EquipBuildItem : BaseLoopListItem<EquipBuildData>, IPointerClick
{
    public CommonRedPoint? redPoint;
    public Image sprIcon;
    public Text txtName;
    public Text? txtLevel;
    public SceneObject? goSelected;

    protected override void Draw(EquipBuildData plan)
    {
        // The page's large icon uses this class as well as the rows, so the parts that may be
        // missing are checked first.
        if (redPoint.Exists()) redPoint.SetData(plan.NotifyMark);
        Host.Name = plan.ID.ToString();
        sprIcon.ShowInFrame(plan.Icon);
        txtName.Value = plan.Name;
        txtLevel.SetText(plan.Level.ToString());
        RefreshInfo();
    }

    /// <summary>Marks the recipe that the page shows.</summary>
    public void RefreshInfo()
    {
        if (goSelected.Exists() && BuildPage.instance is { data: { } shown }) goSelected.Active = shown == info;
    }

    public void OnPointerClick(PointerEvent e)
    {
        // SetData redraws the rows, which moves the mark here from the recipe shown before.
        if (info is not null) BuildPage.instance?.SetData(info);
    }
}
