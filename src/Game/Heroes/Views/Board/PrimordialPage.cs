/*
 * Shows the rating of the hero who is looked at, and lets the player set stones and buy the next
 * rating. Enabling the page paints it through SetData, which also remembers the hero that the
 * buttons act on; a change of gold or of an item's amount paints it again. A stone set through a
 * SpiritIcon comes back through ChangeRawBack, which picks another background and fades it in. The
 * picture's index is kept in the rating, not in the page.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>A hero's rating: the spirit stones that the next one asks for, what it costs, and what it brings.</summary>
public class PrimordialPage : Component
{
    private const int Pictures = 12;

    /// <summary>By slot.</summary>
    public SpiritIcon[] spiritItems;
    public Text txtTitle, txtBtnName, txtCoinCost, txtStoneCost;
    public BeforeAfter compared;
    public CommonItemIcon costItem;
    public SceneObject goCosts, goStoneCost;
    public Image imgBtnOneKeyEquip, imgBtnUpgrade;
    public RawImage rawBack;
    public TweenCanvasGroupAlpha tweenAlpha;
    public CommonRedPoint redPointUpgrade;
    [State] private ItemEffect? itemEffect;
    [State] private HeroInfo? heroInfo;

    protected override void OnEnabled()
    {
        // What is missing may be got in a dialog over the page.
        this.ListenWhileShown(() => SetData(false), EventEnum.Player_GoldSet, EventEnum.Item_AmountChange);
        SetData(true);
    }

    /// <summary>
    /// With isFromEnable the background is put up at once; otherwise it is left alone, since
    /// ChangeRawBack has its own fade for it. A hero without spirit stones ends the call early and
    /// leaves the former contents and heroInfo in place.
    /// </summary>
    public void SetData(bool isFromEnable)
    {
        if (CharacterBoard.ShowHeroInfo is not { SpiritStones.Count: > 0, Rating: var rating } hero) return;
        heroInfo = hero;
        for (int i = 0; i < Math.Min(spiritItems.Length, hero.SpiritStones.Count); i++) spiritItems[i].SetInfo(hero.SpiritStones[i]);
        txtBtnName.Value = rating.IsMaxRating ? "满阶" : "突破";
        txtTitle.Value = rating.Data.Name;
        compared.ShowTitles(rating.Data.Name, rating.IsMaxRating ? "满阶" : rating.NextData.Name);
        goCosts.Active = !rating.IsMaxRating;
        goStoneCost.Active = rating.Data.BreakCost > 0;
        costItem.SetItemIconData(rating.CostItem);
        txtCoinCost.Value = Cost(rating.Data.GoldCost, Client.Me.Gold.NowValue);
        txtStoneCost.Value = Cost(rating.Data.BreakCost, rating.CostItem?.NowAmount ?? 0);
        UIGrey.SetGreyMaterailAll(imgBtnUpgrade, !rating.CanUpgradeRating);
        UIGrey.SetGreyMaterailAll(imgBtnOneKeyEquip, hero.CanEquipSpiritStones.Count == 0);
        DisplayAttr(hero);
        if (isFromEnable)
        {
            // A negative index means that no picture was drawn yet. Once drawn, it stays with the
            // rating, so opening the page again shows the same one.
            if (rating.BackIndex < 0) rating.BackIndex = Dice.Range(0, Pictures);
            ShowBack(rating.BackIndex);
        }
        SetEffect();
        redPointUpgrade.SetData(rating.NotifyMark);
    }

    /// <summary>
    /// Red only when the player owns less than is needed: 50 of 50 is still green.
    /// </summary>
    private static string Cost(int needed, long owned) => $"{(owned < needed ? UIData.StrColorRed : UIData.StrColorDarkGreen)}x{needed}{UIData.StrColorEnd}";

    public void DisplayAttr(HeroInfo hero)
    {
        // The sum is taken to contain the current rating's share, so that is subtracted first and
        // both columns start from the same base. With 1000 life, 200 of it from this rating, and
        // 300 from the next, they read 800 with 200 and 800 with 300.
        var (rating, all) = (hero.Rating, (hero.BaseAttrBuff + hero.PlusAttrBuff).Attr);
        var without = all - rating.Data.Attr;
        compared.before.Show(AttrRows.Simple(without, rating.Data.Attr));
        compared.after.Show(rating.IsMaxRating ? [("英雄已满阶", "", "")] : AttrRows.Simple(without, rating.NextData.Attr));
    }

    private void ShowBack(int index) => rawBack.Show(AtlasManager.GetTextureNotAtlas("Primord", $"Primord_{index}"));

    /// <summary>Another picture for every stone that is set.</summary>
    public void ChangeRawBack()
    {
        if (heroInfo is not { Rating: var rating }) return;
        // The remainder keeps the index within 0 to 11: 9 and a step of 5 give 14, so 2.
        rating.BackIndex = (Math.Max(rating.BackIndex, 0) + Dice.Range(1, Pictures)) % Pictures;
        SetData(false);
        // Has to follow SetData, which puts the effect on again; Fading restores it at its end.
        // While the page is hidden no fade starts, and the next enabling shows the new index.
        RemoveEffect();
        if (Host.ActiveInTree) this.StartRoutine(Fading(rating.BackIndex));
    }

    private IEnumerator Fading(int index)
    {
        tweenAlpha.PlayForward();
        yield return Wait.Seconds(tweenAlpha.duration);
        ShowBack(index);
        tweenAlpha.PlayReverse();
        yield return Wait.Seconds(tweenAlpha.duration);
        SetEffect();
    }

    public void SetEffect()
    {
        if (!itemEffect.Exists()) itemEffect = Host.GetOrAdd<ItemHeroEffectAutoLoad>().LoadEff(true, rawBack.Host) as ItemEffect;
        if (itemEffect.Exists()) itemEffect.SimpleFlowEffect(rawBack, 1);
    }

    public void RemoveEffect() => ItemEffect.RemoveFlowEffect(rawBack);

    public void BtnShowRule()
    {
        if (Client.Hero.GetRatingFunc() is { } func) CommonRuleDialog.Show(func);
    }

    public void BtnOneKeyEquip()
    {
        if (heroInfo is not { } hero) return;
        if (hero.CanEquipSpiritStones is { Count: > 0 } slots) hero.EquipSpirit(slots, success =>
        {
            if (success && this.Exists()) SetData(false);
        });
        else TextTip.Show("当前没有元神石可以镶嵌");
    }

    /// <summary>
    /// A hero not yet summoned is refused before the state is asked, and only the default case goes
    /// on to a confirmation. The hero is handed to Upgrade, so the confirmation applies to him even
    /// if the page has turned to another meanwhile.
    /// </summary>
    public void UpgradeRating()
    {
        if (heroInfo is not { Rating: var rating } hero) return;
        if (!hero.IsUnlocked)
        {
            TextTip.Show("该英雄还未被召唤");
            return;
        }
        var (gold, stones) = (rating.Data.GoldCost, rating.Data.BreakCost);
        switch (rating.GetUpgradeState())
        {
            case HeroRatingUpgradeState.MaxRating: TextTip.Show("英雄已满阶"); break;
            case HeroRatingUpgradeState.NoRuneStone: TextTip.Show("英雄元神镶嵌齐全才可进阶"); break;
            case HeroRatingUpgradeState.NoGold:
                UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？");
                MoneyTreeDialog.Show();
                break;
            case HeroRatingUpgradeState.NoStone: Shortages.Tell(rating.CostItem, "突破玉不足！"); break;
            default:
                NoticeTip.Show(new($"进阶需要花费 突破玉 {Good(stones)} 和 金币 {Good(gold)}，是否确认继续？", () => Upgrade(hero)));
                break;
        }

        static string Good(int cost) => $"{UIData.StrColorDarkGreen}x{cost}{UIData.StrColorEnd}";
    }

    private void Upgrade(HeroInfo hero)
    {
        // Read as a number before the request, because the dialog sets it against hero.Rating as
        // it stands when the answer comes.
        int old = hero.Rating;
        hero.Rating.UpgradeRating((success, before, after) =>
        {
            if (!success) return;
            CharacterBoard.ShowHeroOldRating = before;
            CharacterBoard.ShowHeroNewRating = after;
            CharacterBoard.instance?.ShowHeroRatingUpEffect(true);
            RatingUpDialog.Show(hero, old, hero.Rating);
            if (this.Exists()) SetData(false);
        });
    }
}
