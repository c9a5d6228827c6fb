/*
 * Edits a draft team next to the list of all heroes. The draft, Chosen, is separate from the team
 * that Client.WorldBoss holds, and is handed over by SaveBattleTeam, or by SetData when a saved
 * hero is working elsewhere. Taps in either list come through WorldHeroListItem to AddHero or
 * RemoveHero, and both end in SetRightList.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Chooses the heroes for the world boss from a list, and saves them without starting a fight.</summary>
public class WorldBossTeamBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossTeamBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_WorldBossTeam, [UIItemName.MENU_BACKGROUND_NOCLICK, ITEM_NAME], 0);

    /// <summary>All his heroes, and the chosen ones.</summary>
    public LoopListContent leftPanel, rightPanel;
    public Text labBattlePower;

    [State] private TeamInfo Chosen => field ??= new() { HerosLimit = 0 };

    public static WorldBossTeamBoard? instance => Newest.Of<WorldBossTeamBoard>();

    public static void Show() => UI.Dialog.ShowUI<WorldBossTeamBoard>(ThisInfo);

    public override void SetData()
    {
        var saved = Client.WorldBoss.Team;
        leftPanel.setData([.. Client.Me.GetMyHeros()]);
        // Empty places, locked heroes and working ones are left out of the draft.
        SetRightList(saved?.Members.Where(hero => hero is { IsUnlocked: true, IsWorking: false }) ?? []);
        // Must follow SetRightList: by now the draft holds only the usable heroes, and it replaces
        // the saved team without waiting for the player.
        if (saved is { HasWorkingHero: true }) Client.WorldBoss.SetTeam(Chosen, null);
    }

    /// <summary>
    /// Each change of the draft passes through here, so the right list, the marks on the left list
    /// and the battle power stay in step with it.
    /// </summary>
    private void SetRightList(IEnumerable<HeroInfo> heroes)
    {
        Chosen.SetHeros(heroes);
        rightPanel.setData([.. Chosen.Members]);
        leftPanel.RefreshItemData();
        labBattlePower.Value = $"{Chosen.TotalBattlePoint}";
    }

    public bool IsChosen(HeroInfo hero) => Chosen.Heros.Contains(hero);
    public void RemoveHero(HeroInfo hero) => SetRightList(Chosen.Members.Where(member => member != hero));
    public void ClearRightListButton() => SetRightList([]);

    public void AddHero(HeroInfo hero)
    {
        // The count is checked before adding, so a full team stays as it is. Union keeps a hero
        // who is already in from being added twice.
        if (Chosen.ActualCount < WorldBossTeamInfo.Places) SetRightList(Chosen.Members.Union([hero]));
        else TextTip.Show("当前队伍已满!");
    }

    public void SaveBattleTeam()
    {
        if (Chosen.ActualCount == 0) TextTip.Show("请先设置上阵英雄");
        else if (Chosen.HasWorkingHero) TextTip.Show(FightPreparation.WorkingHeroTip);
        else Client.WorldBoss.SetTeam(Chosen, success =>
        {
            if (success) UI.Dialog.UIBackTo(new UIStack(UIType.Menu_WorldBossInfo));
        });
    }
}

public class WorldHeroListItem : BaseLoopListItem<HeroInfo>, IPointerClick
{
    public CommonHeroIconBase heroIcon;
    public SceneObject goSelected;

    protected override void Draw(HeroInfo hero)
    {
        if (hero is null || WorldBossTeamBoard.instance is not { } board) return;
        heroIcon.SetData(hero);
        heroIcon.goWorking.SetShown(hero.IsWorking);
        // Both lists use this row, but only the left one marks the chosen, as on the right
        // everybody is chosen.
        goSelected.Active = board.IsChosen(hero) && this.GetAbove<LoopListContent>() == board.leftPanel;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info is null || WorldBossTeamBoard.instance is not { } board) return;
        // A tap toggles, so on the right list it takes the hero out.
        if (board.IsChosen(info)) board.RemoveHero(info);
        else board.AddHero(info);
    }
}
