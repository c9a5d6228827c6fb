namespace GameUI;

using Engine;
using GameClient;

/// <summary>A place of the idle team. A tap looks at its hero.</summary>
[UiElement]
public class TeamBoardButton : Component, IPointerClick
{
    public int index;

    public void OnPointerClick(PointerEvent e)
    {
        if (Client.Campaign.Team?.Heros.ElementAtOrDefault(index) is { } hero) CharacterBoard.Show(hero, 0, false);
        else TextTip.Show("请先设置上阵英雄");
    }
}

/// <summary>Says why the hero who is looked at can't get his next rank. Its dot is on when he can.</summary>
[UiElement]
public class HeroDevelopButton : Component, IPointerClick
{
    public CommonRedPoint? redPoint;

    protected override void OnEnabled() => SetRedPiont(CharacterBoard.ShowHeroInfo);

    public void SetRedPiont(HeroInfo? hero)
    {
        if (hero is not null && redPoint.Exists()) redPoint.SetData(hero.Rank.NotifyMark);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (CharacterBoard.ShowHeroInfo is not { } hero) return;
        if (!hero.IsUnlocked) TextTip.Show("该英雄还未被召唤");
        else if (hero.Rank.IsMaxRank) TextTip.Show("已进化至最高星级，无法进化");
        else if (hero.Rank.GetUpgradeState() == HeroRankUpgradeState.SoulStoneNotFull) TextTip.Show("精魄未注入满，无法进化");
    }
}
