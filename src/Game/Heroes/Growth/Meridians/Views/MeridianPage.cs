/*
 * Draws one rank of a hero's meridians and passes the player's stones and breakthroughs on to
 * MeridianInfo. SelectMeridian picks the rank and draws it at once, while the events listened to
 * in OnEnabled redraw it with movement. UpgradeMeridian feeds stones locally without drawing them
 * itself, leaving that to those events. ClearData reports the stones fed so far, and runs whenever
 * the hero or rank changes or the page is hidden. The bonus texts are kept in attrItems, so that
 * holding a point can recolour a line without building them again.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The meridians of the hero who is looked at, a rank at a time. Stones light their points; a full rank is broken through for gold.</summary>
public class MeridianPage : Component
{
    private const string PressedColor = "82B90EFF";

    public static MeridianPage? instance => Newest.Of<MeridianPage>();

    /// <summary>Templates, and the places of their copies.</summary>
    public MeridianPointItem goPointItem;
    public MeridianLineItem goLineItem;
    public SceneObject pointParent, lineParent;

    public CommonExpBar totalProcess;
    public Text txtSlider, txtMeridianStone, txtUpgrade, txtRank;
    public CommonItemIcon stoneItem;
    public Image imgUpgrade;
    public SceneObject upgradeEffect, btnLeftSelect, btnRightSelect;

    /// <summary>The columns of the scroll, with a line for each point, and below each line whether the point is open.</summary>
    public Text[] attrDescItems;
    public Text txtAttrStates;

    private List<string> attrItems = [];
    [State] private HeroInfo? info;

    /// <summary>The rank that is drawn.</summary>
    [State] private int curMeridianPage;

    public MeridianInfo? MeridianInfo => info?.Meridian;

    protected override void OnEnabled()
    {
        // The server's answer may differ from what was fed here.
        this.ListenWhileShown(Draw, EventEnum.Hero_CalcProperty, EventEnum.Item_AmountChange);
        SetData(CharacterBoard.ShowHeroInfo);
    }

    protected override void OnDisabled() => ClearData();

    public void SetData(HeroInfo? heroInfo)
    {
        // This must come before info changes, since ClearData reports the stones of the hero that
        // info still holds.
        ClearData();
        info = heroInfo;
        stoneItem.SetItemIconData(GameClient.MeridianInfo.Stone);
        RefreshData();
    }

    /// <summary>Tells the server of the stones that it hasn't heard of.</summary>
    public void ClearData()
    {
        // PutStone makes no request when nothing is unsent, so calling this repeatedly costs
        // nothing.
        if (Client.Inited) MeridianInfo?.PutStone(null);
    }

    /// <summary>
    /// At the highest rank ShownRank is one less, so the last rank with points is drawn. A hero
    /// without meridians gets page 0.
    /// </summary>
    public void RefreshData() => SelectMeridian(MeridianInfo?.ShownRank ?? 0);
    public void MeridianLeftSelect() => SelectMeridian(curMeridianPage - 1);
    public void MeridianRightSelect() => SelectMeridian(curMeridianPage + 1);

    /// <summary>
    /// The page number isn't checked here; Draw keeps it in range by hiding the arrows at both
    /// ends.
    /// </summary>
    public void SelectMeridian(int meridianPage)
    {
        ClearData();
        curMeridianPage = meridianPage;
        // Without movement, bars and lines jump to their values instead of sliding over from
        // another rank, and no point plays its lighting effect.
        Draw(isMoving: false);
    }

    private void Draw() => Draw(isMoving: true);

    /// <summary>A hero without meridians has an empty page.</summary>
    private void Draw(bool isMoving)
    {
        var meridian = MeridianInfo;
        var points = Client.Meridian.GetMeridianItems(curMeridianPage);
        // A rank below the hero's own is full: at rank 3, page 2 shows all points lit and no loose
        // stones. Without meridians the comparison with null is false.
        var isFull = curMeridianPage < meridian?.MeridianRank;
        var reached = isFull ? points.Count : meridian?.MeridianLevel ?? 0;
        var stones = isFull ? 0 : meridian?.StoneInNextLevel ?? 0;

        pointParent.ShowCopies(goPointItem, points, (item, point) => item.SetData(point, point.Level <= reached, isMoving));
        // Each line joins two neighbouring points. With 4 reached and 3 of 10 stones in the fifth,
        // the lines up to point 4 are full, the next is at 0.3 and the rest are empty. No line
        // leads to the first point, so its stones show only in the total bar.
        lineParent.ShowCopies(goLineItem, points.Zip(points.Skip(1)), (item, ends) => item.SetData(ends.First.pos, ends.Second.pos,
            ends.Second.Level <= reached ? 1 : ends.First.Level == reached ? (float)stones / ends.Second.UpgradeStone : 0, isMoving));
        // With costs of 10, 20 and 30, two points reached and 5 loose stones, this shows 35/60.
        ShowProgress(points.Take(reached).Sum(point => point.UpgradeStone) + stones, points.Sum(point => point.UpgradeStone), isFull, isMoving);
        ShowBonuses(reached);

        txtRank.Value = meridian is null ? "此英雄没有经脉" : $"第{curMeridianPage}层";
        txtMeridianStone.Value = $"x{GameClient.MeridianInfo.Stone?.NowAmount ?? 0}";
        btnLeftSelect.Active = curMeridianPage > 1;
        btnRightSelect.Active = curMeridianPage < meridian?.ShownRank;
        UIGrey.SetGreyMaterail(imgUpgrade, isFull || meridian is null);
        // This depends on the hero's current rank, not on the page drawn, so it can be on while an
        // earlier rank is viewed.
        upgradeEffect.Active = meridian?.UpgradeState == true;
        txtUpgrade.Value = upgradeEffect.Active ? "突破" : "吞服";
    }

    private void ShowProgress(int stones, int all, bool isFull, bool isMoving)
    {
        // A rank without points has a total of 0, and dividing by it would give NaN.
        var share = all > 0 ? (float)stones / all : 0;
        if (isMoving) totalProcess.SetTarget(0, share);
        else totalProcess.Init(0, share, MeridianLineItem.SmoothTime);
        txtSlider.Value = isFull ? "满级" : $"{stones}/{all}";
    }

    private void ShowBonuses(int reached)
    {
        attrItems = MeridianAttrInfo.GetMeridianAttrAllDescription(info?.Data.Data.MeridianID ?? 0, reached, curMeridianPage, attrDescItems.Length,
            MeridianAttrInfo.attrColor1, MeridianAttrInfo.attrColor2) ?? [];
        ShowColumns(pressed: -1);
    }

    /// <summary>
    /// Rows count from 0, so the point of level 3 marks row 2, and -1 marks none.
    /// </summary>
    private void ShowColumns(int pressed)
    {
        // Only the last column carries a tab: the part before it is the bonus text, the part after
        // it the state, which goes to txtAttrStates.
        var lines = attrItems.ConvertAll(column => Array.ConvertAll(column.Split('\n'), line => line.Split('\t')));
        foreach (var (column, text) in attrDescItems.Index())
            text.Value = string.Join('\n', (lines.ElementAtOrDefault(column) ?? []).Select((line, row) => row == pressed ? Marked(line[0]) : line[0]));
        txtAttrStates.Value = string.Join('\n', (lines.LastOrDefault() ?? []).Select(line => line[^1]));

        // The inner colour tags are removed because they would override the outer one. Only the
        // colour of reached levels needs handling, as only lit points can be held.
        static string Marked(string line) =>
            $"<color=#{PressedColor}>{line.Replace($"<color=#{MeridianAttrInfo.attrColor1}>", "").Replace(UIData.StrColorEnd, "")}</color>";
    }

    /// <summary>While a point is held, its line of the scroll stands out.</summary>
    public void OnPointItemDown(int selectIndex) => ShowColumns(selectIndex);
    public void OnPointItemUp() => ShowColumns(pressed: -1);

    /// <summary>Feeds one stone. False when there is no use in going on.</summary>
    public bool UpgradeMeridian()
    {
        if (MeridianInfo is not { } meridian) return false;
        if (meridian.IsMaxMeridianRank)
        {
            TextTip.Show("经脉已达到最大层数");
            return false;
        }
        // Feeding always concerns the hero's current rank, so the page returns there first.
        if (curMeridianPage != meridian.MeridianRank) RefreshData();
        var isFed = false;
        // The callback runs before SimulatePutStone returns, so isFed is settled on the next line.
        // While a breakthrough is due it isn't called, and isFed stays false.
        meridian.SimulatePutStone(success => isFed = success);
        if (isFed) OnFed(meridian);
        else if (GameClient.MeridianInfo.Stone is { NowAmount: 0 } stone)
        {
            TextTip.Show($"{stone.Name}不足");
            if (UI.Dialog.CurrentDialog != UIType.Dialog_ItemInfoTip) ItemInfoTipDialog.Show(stone);
        }
        return isFed;
    }

    private static void OnFed(MeridianInfo meridian)
    {
        Client.EventMgr.SendEvent(EventEnum.Task_MeridianUp);
        // The stone that completes a point still counts for the line that leads to it.
        var level = meridian.MeridianLevel - (meridian is { NowUpgrade: true, MeridianLevel: >= 2 } ? 1 : 0);
        // A stone that brings the hero to level 4 sends 3, the point where that line begins. Once
        // the last point is complete there is no NextData and no event.
        if (meridian.NextData is { } next) Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeMeridianLevel, level, next.Rank);
    }

    public void UpgradeRank(Action? onDone)
    {
        if (MeridianInfo is not { } meridian) return;
        var price = UIData.StrColorDarkGreen + CommonUtil.GetAbbreviatedNumber(meridian.BreakGold) + UIData.StrColorEnd;
        NoticeTip.Show(new($"经脉已注满\n是否花费 {price} 金币进行突破？", () =>
        {
            // UpMeridianRank first reports any unsent stones, so that the server knows the rank to
            // be full.
            if (UI.Interface.CheckGold(meridian.BreakGold)) meridian.UpMeridianRank(OnBrokenThrough);
        }));

        void OnBrokenThrough(bool success)
        {
            // After a failure nothing is redrawn and onDone isn't called.
            if (!success) return;
            CharacterBoard.instance?.DataUpdate();
            // The page may have closed while the request ran; if not, RefreshData moves it to the
            // new rank.
            if (this.Exists()) RefreshData();
            TextTip.Show("经脉突破成功");
            Client.EventMgr.SendEvent(EventEnum.Task_MeridianRank);
            onDone?.Invoke();
        }
    }

    public void BtnShowRule()
    {
        if (Client.Meridian.GetUpgradeFunc() is { } func) CommonRuleDialog.Show(func);
    }
}
