/*
 * Draws one skill in a hero's list and carries out the step that its buttons offer. Data comes in
 * through OnSetItemData and is drawn by RefreshData; later events only mark the row as stale, and
 * OnFrame draws it again. The unlock and rating buttons act through the row's own methods, while
 * SkillAddButton looks up the row above it and raises the level. The click handlers check the
 * conditions themselves and answer with a message when one fails, so a grey button still explains
 * what is lacking.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// One of a hero's skills: what it does, what the next step costs, and the button for that step. It draws itself anew
/// whenever something has changed that it shows.
/// </summary>
public class SkillListItem : BaseLoopListItem
{
    /// <summary>
    /// Whatever the row draws must have its event here, or it shows old values until the next
    /// SetData, list refresh or enabling.
    /// </summary>
    private static readonly EventEnum[] Watched =
    [
        EventEnum.Player_GoldChange, EventEnum.Item_AmountChange, EventEnum.Hero_SkillPointChange, EventEnum.Hero_CalcProperty,
        EventEnum.Hero_UpgradeSkill, EventEnum.Hero_UpRatingSkill, EventEnum.Hero_UnlockSkill, EventEnum.Hero_UpgradeLevel,
    ];

    public Image imgSkillFrame, imgSkillIcon;

    /// <summary>Gold, or the frame of an item with its picture.</summary>
    public Image imgCost, imgCostItem;
    public Image imgUnlockButton, imgUpgradeButton, imgUpRatingButton;
    public Text txtCostAmount, txtDescribe, txtName, txtCDTime;
    public CommonRedPoint redPoint;

    [State] public SkillInfo? info { get; private set; }
    /// <summary>
    /// Set by events and on enabling, cleared by RefreshData. It holds back drawing until the next
    /// frame.
    /// </summary>
    [State] private bool isStale;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        SetData((SkillInfo)data);
    }

    public void SetData(SkillInfo info)
    {
        this.info = info;
        RefreshData();
    }

    public override void RefreshData()
    {
        // Cleared before the early return, so that a row without usable data does not try again in
        // each frame.
        isStale = false;
        if (info?.Data is not { } data || data.GetSkillParam(info.Rating) is not { } param) return;
        imgSkillIcon.Show(data.Icon);
        imgSkillFrame.Sprite = SkillTexts.Frame("Frame_FG_Rating_", info);
        txtDescribe.Value = info.GetDescription();
        // Shows the paid level and the bonus apart: BaseLevel 5 with ExtraLevel 2 reads "Lv.5
        // （+2）", though effects count with 7.
        txtName.Value = !info.Unlocked ? $"{data.Name}     {Red("未解锁")}"
            : info.ExtraLevel < 1 ? $"{data.Name}       {Red($"Lv.{info.BaseLevel}")}"
            : $"{data.Name}     {Red($"Lv.{info.BaseLevel} （+{info.ExtraLevel}）")}";
        txtCDTime.Value = data.Initiative ? SkillTexts.CDTime(info) : SkillTexts.Kind(data);
        ShowCost(param);
        // The three conditions exclude each other, so at most one button shows: unlock while
        // locked, upgrade below the level cap, raise the rating at the cap. At the cap of the
        // highest rating none is left.
        ShowButton(imgUnlockButton, !info.Unlocked, info.CanUnlock);
        ShowButton(imgUpgradeButton, info is { Unlocked: true, IsMaxLevel: false }, info.CanUpgrade && Client.Skill.GetUpgradeFunc() is { Unlocked: true });
        ShowButton(imgUpRatingButton, info is { Unlocked: true, IsMaxLevel: true, IsMaxRating: false }, info.CanUpRating);
        redPoint.SetData(info.NotifyMark);
    }

    private static string Red(string text) => UIData.StrColorDarkRed + text + UIData.StrColorEnd;

    /// <summary>
    /// Two separate questions: isShown whether this step is the next one, isReady whether it can be
    /// taken now. A step out of reach stays visible in grey.
    /// </summary>
    private static void ShowButton(Image button, bool isShown, bool isReady)
    {
        button.Host.Active = isShown;
        UIGrey.SetGreyMaterailAll(button, !isReady);
    }

    private void ShowCost(SkillParam param)
    {
        imgCost.Host.Active = info is not { Unlocked: true, IsMaxRating: true };
        if (!imgCost.Host.Active) return;
        // At the level cap the next step is paid in items, before it in gold. The item picture is
        // switched on and off on both ways, because the same row is drawn again for either.
        if (info is { Unlocked: true, IsMaxLevel: true })
        {
            if (param.UpRatingNeedItem is not { } item) return;
            imgCostItem.Host.Active = true;
            imgCostItem.Show(item.Icon.Content);
            imgCost.Show(item.Icon.Frame);
            txtCostAmount.Value = SkillTexts.Price(param.UpRatingNeedAmount, item.NowAmount < param.UpRatingNeedAmount);
            return;
        }
        imgCostItem.Host.Active = false;
        // RefreshData has already returned if info is null. The price counts as unaffordable only
        // when gold is below it; exactly enough will do.
        var price = info!.Unlocked ? info.UpgradeGoldCost : param.UnlockNeedGold;
        imgCost.Sprite = NorPlugin.UI.AtlasManager.GetSprite(UIData.GetIconName(ItemType.RewardGold));
        txtCostAmount.Value = SkillTexts.Price(price, Client.Me.Gold.NowValue < price);
    }

    public void BtnUnlock()
    {
        if (info?.Data?.GetSkillParam(1) is not { } param) return;
        var name = param.Name;
        // The first obstacle picks the message: the hero's rating, then a skill already unlocked,
        // then gold. A skill without a hero is treated like one whose hero is rated too low.
        if (info.Hero is not { } hero || hero.Rating < param.UnlockNeedRating)
            TextTip.Show(Client.Hero.Ratings.TryGetValue(param.UnlockNeedRating, out var rating)
                ? $"需要英雄境界达到 {UIData.StrColorGreen}{rating.Name}{UIData.StrColorEnd}" : "英雄境界信息错误");
        else if (info.Unlocked) TextTip.Show($"技能【{name}】已解锁");
        else if (Client.Me.Gold.NowValue < param.UnlockNeedGold) UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？");
        else
            info.UnlockSkill(success =>
            {
                if (success) TextTip.Show($"技能【{name}】解锁成功");
            });
    }

    public void BtnUpRating()
    {
        // Without a needed item nothing happens; past this line item and param are set for all the
        // cases below.
        if (info?.Data is not { } data || data.GetSkillParam(info.Rating) is not { UpRatingNeedItem: { } item } param) return;
        switch (info.GetUpRatingState())
        {
            case SkillUpRatingState.Locked: TextTip.Show($"技能【{data.Name}】未解锁"); break;
            case SkillUpRatingState.MaxRating: TextTip.Show("已达到最高品质"); break;
            case SkillUpRatingState.NeedLevel: TextTip.Show($"技能等级达到 {UIData.StrColorGreen}{param.MaxLevel}{UIData.StrColorEnd} 级后可以升阶"); break;
            case SkillUpRatingState.NeedMat: Shortages.Tell(item, item.Name + "不足"); break;
            default:
                // Held in a local because the confirmation comes later: the row may show another
                // skill by then, and a lambda reading info would raise that one.
                var (skill, amount) = (info, CommonUtil.GetAbbreviatedNumber(param.UpRatingNeedAmount));
                NoticeTip.Show(new($"是否花费 {SkillTexts.Green(amount)} 个 {SkillTexts.Green(item.Name)} 提升品质", 2, "确定",
                    () => skill.UpRatingSkill(success =>
                {
                    if (success) TextTip.Show("品质已提升");
                })));
                break;
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        this.ListenWhileShown(OnChange, Watched);
        // Events are heard only while the row is shown, so anything may have changed in the
        // meantime; the next frame draws it anew.
        isStale = true;
    }

    private void OnChange(EventEnum type, object?[] args) => isStale = true;

    // One step changes gold, points and level; that is one drawing.
    protected override void OnFrame()
    {
        if (isStale) RefreshData();
    }
}

/// <summary>Raises the skill of its row by a level.</summary>
[UiElement]
public class SkillAddButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        // The button holds no skill of its own. With no row above it, or a row still without data,
        // the click does nothing.
        if (this.GetAbove<SkillListItem>()?.info is not { } info) return;
        if (Client.Skill.GetUpgradeFunc() is { Unlocked: false } func)
        {
            TextTip.Show(func.Description);
            return;
        }
        switch (info.GetUpgradeState())
        {
            case SkillUpgradeState.CanUpgrade:
                // Nothing here waits for an outcome: SimulateUpgrade runs straight after Upgrade
                // has been called.
                info.Upgrade(info.Index, info.Data!.ID);
                info.SimulateUpgrade();
                break;
            case SkillUpgradeState.MaxLimit: TextTip.Show("该技能等级已达上限，请先提升英雄等级"); break;
            case SkillUpgradeState.Locked: TextTip.Show("该技能还未解锁，无法升级"); break;
            case SkillUpgradeState.NeedUpRating: TextTip.Show("请先提升技能品阶"); break;
            case SkillUpgradeState.MaxLevel: TextTip.Show("该技能已达最大等级"); break;
            case SkillUpgradeState.NoSkillPoint: SkillPointLine.Offer(); break;
            case SkillUpgradeState.NoGold: UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？"); break;
        }
    }
}
