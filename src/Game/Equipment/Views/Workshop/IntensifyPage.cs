/*
 * Strengthens one piece, with a chance that charms can raise. SetData takes the piece and its next
 * step, counts the charms, puts back those that still make sense and draws costs, attributes and
 * stars. BtnSelectIntensifySymbol fills or empties a place, and RefreshData then works out the
 * chance. BtnStartIntensify checks the costs and sends the request; OnIntensified plays the result
 * and calls SetData again, or empties the page at the highest level. The places in symbolData and
 * the counts in left must change together.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>Strengthens a piece with stones, gold and stamina. Up to two charms raise the chance.</summary>
public class IntensifyPage : EquipListPage
{
    private const string Nothing = "请选择装备", NeedsPiece = "请先选择装备", AtTop = "装备已强化至满级，无法继续强化";

    /// <summary>Pieces below this level are chosen by themselves.</summary>
    private const int ChosenBelow = 15;
    private const int Certain = 100;
    /// <summary>
    /// Degrees between two stars. At level 13, 12 gaps of 15 fill the half circle exactly; at level
    /// 16 the gap shrinks to 180 / 15 = 12. Levels 0 and 1 divide by 1.
    /// </summary>
    private const float StarAngle = 15, HalfCircle = 180;

    /// <summary>The one that is open.</summary>
    public static IntensifyPage? Instance => Newest.Of<IntensifyPage>() is { Host.ActiveInTree: true } page ? page : null;

    public Text txtSuccessRate, txtStone, txtGold, txtStamina, txtFail;
    public BeforeAfter attributes;
    public SceneObject hammer;

    /// <summary>The stars of the piece, on the arch of the furnace.</summary>
    public RuneButton arch;
    public EquipUpgradeEffect upgradeEffect;
    public SceneObject goCost, goSuccess, goFail;

    /// <summary>The two places for charms.</summary>
    public SceneObject[] goAdd;
    public CommonItemIcon[] symbols;

    /// <summary>
    /// One entry for each place, null when it is empty. goAdd and symbols go by the same positions.
    /// </summary>
    private readonly ItemData?[] symbolData = new ItemData?[2];
    /// <summary>
    /// What is owned less what lies in the places. Filled by SetData, so before the first piece
    /// each kind counts as 0.
    /// </summary>
    private readonly Dictionary<ItemData, int> left = [];
    /// <summary>
    /// Stars are made once and used again; the list only grows.
    /// </summary>
    private readonly List<SceneObject> starItemList = [];
    [State] private EquipIntensifyData? data;

    [State] public int successRate { get; private set; }

    private static ItemData Stone => Client.Item.FindItemByType(ItemType.IntensifyMat)!;

    /// <summary>The three kinds, the weakest first.</summary>
    public static List<ItemData> Charms => Client.Item.GetItems(ItemType.EquipIntensifyItem);

    protected override void OnEnabled()
    {
        // Comes first, because SetListData sets no piece when FirstPiece finds none, and the page
        // then has to stand empty.
        ShowNothing();
        SetListData();
    }

    protected override void OnDisabled() => ResetData();

    /// <summary>
    /// Never offers a piece at the top: with a highest level of 10 it looks below 10, not below 15.
    /// </summary>
    protected override EquipInfo? FirstPiece => infoList.Find(piece => piece.IntensifyLevel < Math.Min(ChosenBelow, Client.Equip.MaxIntensifyLevel));

    /// <summary>How many of a kind of charm the player has besides those put in.</summary>
    public int GetSymbolAmount(ItemData charm) => left.GetValueOrDefault(charm);

    public void ChangeSymbolsAmount(int num, ItemData data)
    {
        // A kind that SetData hasn't counted is passed over.
        if (left.TryGetValue(data, out var amount)) left[data] = amount + num;
    }

    public override void SetData(EquipInfo? info)
    {
        if (info is null)
        {
            ShowNothing();
            return;
        }
        // A piece without a next step is turned away, and the page keeps the one it had.
        if (info.GetEquipIntensifyData() is not { } step)
        {
            TextTip.Show(AtTop);
            return;
        }
        this.info = info;
        data = step;
        // Counts from what is owned, as if both places were empty. The loop below takes off again
        // what it puts back, so this must run before it.
        foreach (var charm in Charms) left[charm] = charm.NowAmount;
        foreach (var part in (SceneObject[])[goCost, txtFail.Host, equipIcon.Host]) part.Active = true;
        // A charm stays while there is another of it and success isn't certain; both are judged by the chance that they give together.
        RefreshData();
        // Read before the loop, which changes successRate. With 60% and two charms of 20% it is
        // 100, so both are dropped; with two of 10% it is 80 and both stay if enough are left. If
        // one is left of a kind that lay in both places, only the first place keeps it.
        int rate = successRate;
        for (int i = 0; i < symbolData.Length; i++)
        {
            var charm = symbolData[i];
            Show(i, null);
            if (charm is not null && GetSymbolAmount(charm) > 0 && rate < Certain) SetIntensifyData(i + 1, charm);
        }
        // Needed again, since a dropped charm lowers the chance without a call to
        // SetIntensifyData.
        RefreshData();
        ShowCosts(step);
        txtFail.Value = step.FailLevelDesc;
        attributes.ShowTitles($"当前属性（+{info.IntensifyLevel}）", $"下级属性（+{info.IntensifyLevel + 1}）");
        attributes.before.Show(info.AttrRows);
        attributes.after.Show(info.NextAttrRows);
        equipIcon.SetItemIconData(info);
        SetStar();
    }

    private void ShowCosts(EquipIntensifyData step)
    {
        int stones = Stone.NowAmount;
        txtStone.Value = Colored(stones >= step.MatAmount, $"{stones}/{step.MatAmount}");
        txtGold.Value = Colored(Client.Me.Gold.NowValue >= step.CoinCost, $"x{step.CoinCost}");
        txtStamina.Value = Colored(Client.Me.Stamina.NowValue >= step.StaminCost, $"x{step.StaminCost}");

        static string Colored(bool isEnough, string text) => (isEnough ? UIData.StrColorDarkGreen : UIData.StrColorRed) + text + UIData.StrColorEnd;
    }

    private void ShowNothing()
    {
        // The setter redraws the list, which loses its mark. Charms stay in symbolData; ResetData
        // is what takes them out.
        info = null;
        data = null;
        foreach (var part in (SceneObject[])[goCost, txtFail.Host, txtSuccessRate.Host, equipIcon.Host, .. goAdd, .. starItemList])
            part.Active = false;
        attributes.ShowTitles(Nothing, Nothing);
        attributes.Show([]);
    }

    public void ResetData()
    {
        // Has to come before ShowNothing, because Show turns the places on and ShowNothing hides
        // them.
        for (int i = 0; i < symbolData.Length; i++) Show(i, null);
        ShowNothing();
        goSuccess.Active = goFail.Active = upgradeEffect.Host.Active = false;
    }

    /// <summary>Works out the chance anew.</summary>
    public void RefreshData()
    {
        if (data is null) return;
        // 70% with two charms of 20% would be 110 and is cut to 100. An empty place adds nothing.
        successRate = Math.Min(Certain, data.SucProbability + symbolData.Sum(charm => charm?.ItemParam ?? 0));
        txtSuccessRate.Host.Active = successRate < Certain;
        txtSuccessRate.Value = $"<color=#31637AFF>当前成功率：</color><color=green>{successRate}%</color>";
    }

    /// <param name="index">1 or 2.</param>
    public void SetIntensifyData(int index, ItemData data)
    {
        // The caller must have made sure that one is left, as the count is lowered without a
        // check. A charm already in this place isn't counted back, so the place should be empty.
        Show(index == 1 ? 0 : 1, data);
        ChangeSymbolsAmount(-1, data);
        RefreshData();
    }

    private void Show(int place, ItemData? charm)
    {
        symbolData[place] = charm;
        symbols[place].Host.Active = charm is not null;
        // The place itself stays visible with or without a charm; only the icon in it comes and
        // goes.
        goAdd[place].Active = true;
        symbols[place].SetItemIconData(charm);
    }

    public void SetStar()
    {
        // Makes just the stars that are missing, and stops if the template can't be loaded.
        // SetStarLayout gets the level, as the list may hold more stars from a higher piece.
        var level = info?.IntensifyLevel ?? 0;
        while (starItemList.Count < level && UI.Ins.LoadMenuAsObject(nameof(ListItemName.IntensifyStarItem)) is { } template)
            starItemList.Add(Templates.CopyInto(template, arch.Host));
        arch.stars = [.. starItemList];
        // Closer together when a half circle is full.
        arch.angle = MathF.Min(StarAngle, HalfCircle / Math.Max(1, level - 1));
        arch.SetStarLayout(level);
    }

    /// <param name="index">1 or 2.</param>
    public void BtnSelectIntensifySymbol(int index)
    {
        var place = index == 1 ? 0 : 1;
        if (info is null) TextTip.Show(NeedsPiece);
        else if (successRate == Certain && Array.Exists(symbolData, charm => charm is null)) TextTip.Show("成功率为100%，不需要强化符了哦");
        else if (symbolData[place] is { } charm)
        {
            // Taking a charm out returns it to the count, the reverse of SetIntensifyData.
            ChangeSymbolsAmount(1, charm);
            Show(place, null);
            RefreshData();
        }
        else CommonChooseDialog.Show(Charms.ConvertAll(kind => new ItemAmount(kind, GetSymbolAmount(kind))), picked =>
        {
            // The dialog counts what the player owns, and some of it may lie in the other place.
            if (!this.Exists()) return;
            if (GetSymbolAmount(picked) > 0) SetIntensifyData(index, picked);
            else TextTip.Show("强化符数量不足");
        }, "选择强化符", "（小提示：选择强化符提高强化成功率哦）");
    }

    public void BtnSelectEquipment() => SelectEquipDialog.Show(SetData, null);
    public void BtnAccessWay() => ItemInfoTipDialog.Show(Stone);

    public void BtnStartIntensify()
    {
        // Both are kept for the reply, which compares the piece with the one then shown.
        if (info is not { } piece || data is not { } step)
        {
            TextTip.Show(NeedsPiece);
            return;
        }
        // Stones, stamina and gold are checked in this order, and only the first shortage is told.
        // Each charm goes along as an entry of its own, so two of a kind are sent as two entries
        // of 1.
        if (Stone.NowAmount < step.MatAmount) Shortages.Tell(Stone, "强化石数量不足");
        else if (Client.Me.Stamina.NowValue < step.StaminCost)
        {
            TextTip.Show("活力不足");
            BuyStaminaDialog.Show();
        }
        else if (Client.Me.Gold.NowValue < step.CoinCost) UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？");
        else piece.Intensify([new(Stone, step.MatAmount), .. symbolData.Where(charm => charm?.NowAmount > 0).Select(charm => new ItemAmount(charm, 1))],
            (_, isSuccess) => OnIntensified(piece, isSuccess));
    }

    private void OnIntensified(EquipInfo piece, bool isSuccess)
    {
        // The answer may find the page left, or at work on another piece.
        if (!this.Exists() || !Host.ActiveInTree || info != piece) return;
        // Both off first, so the result of the last try doesn't stay beside the new one.
        goSuccess.Active = goFail.Active = false;
        PlayEffect(isSuccess ? goSuccess : goFail);
        PlayEffect(hammer);
        upgradeEffect.Host.Active = false;
        if (isSuccess) upgradeEffect.UpdateInfo(0);
        Content.RefreshItemData();
        // SetData shows the new level or the changed chance and tries to keep the charms. At the
        // top it would only turn the piece away, so the page is emptied instead.
        if (piece.IntensifyLevel < Client.Equip.MaxIntensifyLevel)
        {
            SetData(piece);
            return;
        }
        TextTip.Show("装备已强化至满级!");
        ResetData();
    }

    /// <summary>From the beginning, also when the last one still plays.</summary>
    private static void PlayEffect(SceneObject effect)
    {
        effect.Active = true;
        // Includes hidden tweens, so parts that are switched off at the moment start over as well.
        foreach (var tween in effect.AllBelow<Tween>(hiddenToo: true))
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }
}

/// <summary>
/// A row of the list. It turns away a piece at the highest level before the page is asked, and
/// gives the others to SetData.
/// </summary>
public class EquipIntensifyItem : EquipListPageItem
{
    public override void OnPointerClick(PointerEvent e)
    {
        if (info is null) return;
        if (info.IntensifyLevel < Client.Equip.MaxIntensifyLevel) IntensifyPage.Instance?.SetData(info);
        else TextTip.Show("装备已强化至满级，无法继续强化");
    }
}
