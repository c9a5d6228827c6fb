namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// The board on which a team is put together, for whatever <see cref="FightClass"/> says; see <see cref="FightPreparation"/>. It changes a copy
/// of the team, and after each change sends the heroes' icons to where the copy has them.
/// </summary>
public class FightPrepareBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/FightPrepareBoard";
    private const string FallenTip = "该英雄已阵亡，请选择其他英雄！";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_FightPrepare, ITEM_NAME);

    private static readonly Color HintColor = Color.FromBytes(80, 163, 171), AdviceColor = Color.Parse("#FF8A6C");

    /// <summary>The places of the team, in their order.</summary>
    public TeamMemberButton[] places;

    /// <summary>Icons on their way hang here, above everything.</summary>
    public SceneObject moveParent;
    public LoopListContent scrollContent, looplistBuff;
    public ScrollView rect;
    public Image imgBattlePowerIcon;
    public Text labBattlePower, txtTip, txtNoHero, labButton;
    public FightPrepareTagButton[] tagButtons;

    [State] private readonly List<FightHeroData> allMyHeros = [];
    [State] private bool isFilled;

    public static FightPrepareBoard? instance => Newest.Of<FightPrepareBoard>();
    public static FightPrepareClass FightClass { get => TeamInfo.FightClass; set => TeamInfo.FightClass = value; }

    [State] public FightPreparation Preparation { get; private set; } = new();
    [State] public TeamInfo TeamInfo { get; private set; } = null!;

    /// <summary>The icon under the finger.</summary>
    [State] public HeroIconFlyItem? movingIcon { get; private set; }

    /// <summary>Opens the board for the present <see cref="FightClass"/> and level. A step back finds it with the same ones.</summary>
    public static void Show()
    {
        var (fightClass, level) = (FightClass, UIInfo.battleLevel);
        UI.Dialog.ShowWith<FightPrepareBoard>(ThisInfo, _ =>
        {
            FightClass = fightClass;
            UIInfo.battleLevel = level;
        });
    }

    public static void Show(FightPrepareClass fightClass)
    {
        FightClass = fightClass;
        Show();
    }

    public override void SetData()
    {
        if (isFilled) return;
        isFilled = true;
        Preparation = FightPreparation.Of(FightClass);
        TeamInfo = Preparation.CopyTeam();
        allMyHeros.AddRange(Preparation.GetHeros().Select(hero => new FightHeroData(hero)));
        // Whoever is in the team but not on offer any more could neither be seen nor taken out.
        for (int place = TeamInfo.TotalCount - 1; place >= 0; place--)
            if (TeamInfo.GetHero(place) is { } hero && !allMyHeros.Exists(entry => entry.Is(hero))) TeamInfo.RemoveHero(place);

        string hint = TeamInfo.AutoArrange ? "点击英雄上阵，再次点击下阵" : "点击或长按英雄上阵，拖动可以交换位置";
        (txtTip.Value, txtTip.Color) = Preparation.Advice is { } advice ? ($"提示：{advice}", AdviceColor) : (hint, HintColor);
        txtNoHero.Value = Preparation.NoHeroText;
        labButton.Value = Preparation.ConfirmText;
        imgBattlePowerIcon.Sprite = Sprites.Find(Preparation.StrengthIcon);
        CheckTeamHeros();
        foreach (var entry in allMyHeros) entry.flyIcon?.Arrive();
        SetTagButtons();
        SetHeroListData(null);
    }

    protected override void OnDisabled()
    {
        foreach (var icon in this.AllBelow<HeroIconFlyItem>(hiddenToo: true)) icon.Host.Destroy();
        allMyHeros.Clear();
        isFilled = false;
        movingIcon = null;
        rect.IsEnabled = true;
        UIInfo.battleLevel = null;
    }

    private void SetTagButtons()
    {
        var careers = Client.Hero.GetAllCareers().DistinctBy(career => career.Name).ToList();
        foreach (var (index, button) in tagButtons.Index()) button.SetData(careers.ElementAtOrDefault(index));
    }

    /// <param name="career">Null for all.</param>
    public void SetHeroListData(CareerData? career)
    {
        var shown = allMyHeros.FindAll(entry => career is null || entry.heroInfo.Data.Data.Career?.Name == career.Name);
        txtNoHero.Host.Active = shown.Count == 0;
        scrollContent.setData([.. shown]);
    }

    /// <summary>Shows the team as it is now.</summary>
    private void CheckTeamHeros()
    {
        foreach (var entry in allMyHeros)
        {
            entry.teamIndex = TeamInfo.Heros.FindIndex(entry.Is);
            if (entry.isSelect) (entry.flyIcon ??= HeroIconFlyItem.Create(entry, this)).SetIconParent(places[entry.teamIndex]);
            else if (entry.flyIcon != movingIcon) entry.flyIcon?.FlyOut();
        }
        foreach (var (index, place) in places.Index()) place.Show(TeamInfo.GetHero(index), index < TeamInfo.HerosLimit);
        scrollContent.RefreshItemData();
        looplistBuff.setData(Client.Skill.GetComboSkillList(TeamInfo.Heros)?.ConvertAll<object>(combo => combo.SkillInfo) ?? []);
        labBattlePower.Value = Preparation.Strength(TeamInfo);
    }

    /// <summary>A tap on a hero of the list puts him into the team, or takes him out.</summary>
    public void Toggle(FightHeroData entry)
    {
        if (!CheckFree(entry.heroInfo)) return;
        if (entry.isSelect) RemoveTeamMember(entry.teamIndex);
        else if (AutoAddTeamMember(entry.heroInfo) < 0)
        {
            TextTip.Show(Client.Game.FrontHeroLimit(FightClass) != 0 ? "御类英雄上阵个数已满!" : "当前队伍已满!");
            foreach (var place in places) place.ShowLight();
        }
    }

    /// <summary>Whether he can be chosen; if not, the player is told why.</summary>
    private bool CheckFree(HeroInfo hero)
    {
        string? refusal = IsFallen(hero) ? FallenTip
            : Preparation.NeedsIdleHeroes && hero.IsInHook ? "英雄当前在主线战斗中"
            : Preparation.NeedsIdleHeroes && hero.isPractic ? "英雄正在修炼中"
            : hero.IsWorking ? "英雄当前在勤务殿任务中" : null;
        if (refusal is not null) TextTip.Show(refusal);
        return refusal is null;
    }

    public bool IsFallen(HeroInfo hero) => Preparation.ShowsLife && hero.ConquestLife <= 0;

    /// <summary>Draws a hero with what matters for this kind of team.</summary>
    public void Draw(CommonHeroIconBase icon, HeroInfo hero)
    {
        icon.showHP = Preparation.ShowsLife;
        icon.SetData(hero);
        icon.goWorking.SetShown(hero.IsWorking || Preparation.NeedsIdleHeroes && !hero.IsIdle);
    }

    /// <summary>The place that he gets, or -1 when there is none for him.</summary>
    public int AutoAddTeamMember(HeroInfo hero)
    {
        int frontLimit = Client.Game.FrontHeroLimit(FightClass);
        if (frontLimit != 0 && IsArmoured(hero) && TeamInfo.Members.Count(IsArmoured) >= frontLimit) return -1;
        int place = TeamInfo.SetHero(hero);
        CheckTeamHeros();
        return place;

        static bool IsArmoured(HeroInfo hero) => hero.Data.Data.Career?.CareerType is CareerType.PArmor or CareerType.MArmor;
    }

    public void RemoveTeamMember(int index)
    {
        TeamInfo.RemoveHero(index);
        CheckTeamHeros();
    }

    /// <summary>A hero of the list, or of a place, hangs on the finger from now on.</summary>
    public void Lift(FightHeroData entry)
    {
        if (movingIcon is not null) return;
        if (IsFallen(entry.heroInfo))
        {
            TextTip.Show(FallenTip);
            return;
        }
        movingIcon = entry.flyIcon ??= HeroIconFlyItem.Create(entry, this);
        movingIcon.FollowMouse(entry.teamIndex);
        rect.IsEnabled = false;
        if (entry.isSelect) RemoveTeamMember(entry.teamIndex);
    }

    public void Lift(int place)
    {
        if (!TeamInfo.AutoArrange && allMyHeros.Find(entry => entry.teamIndex == place) is { } entry) Lift(entry);
    }

    /// <summary>The finger lets go of the hero. Whoever stood at that place goes to where the lifted one came from.</summary>
    /// <param name="index">Null for no place: he goes back to the list, as he always does where the team sorts itself.</param>
    public void Drop(int? index)
    {
        if (movingIcon is not { } icon) return;
        movingIcon = null;
        rect.IsEnabled = true;
        if (index is { } place && !TeamInfo.AutoArrange)
        {
            var former = TeamInfo.GetHero(place);
            TeamInfo.RemoveHero(place);
            if (former is not null && icon.liftedFrom >= 0) TeamInfo.SetHero(former, icon.liftedFrom);
            TeamInfo.SetHero(icon.data.heroInfo, place);
        }
        CheckTeamHeros();
    }

    public void SaveTeam()
    {
        string? refusal = TeamInfo.Leader is null ? "请先设置出战阵容！"
            : TeamInfo.HasWorkingHero ? FightPreparation.WorkingHeroTip
            : Preparation.NeedsIdleHeroes && TeamInfo.HasInHookHero ? "队伍中含有战役中的英雄，请重新选择" : null;
        if (refusal is not null)
        {
            TextTip.Show(refusal);
            return;
        }
        var (fightClass, team) = (FightClass, TeamInfo);
        Preparation.Confirm(team);
        Client.EventMgr.SendEvent(EventEnum.Game_SetTeam, fightClass, team);
    }
}

/// <summary>Opens the set-up of the campaign's team.</summary>
public class ChangeTeamButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => CampaignPreparation.Open();
}

/// <summary>The tab of one career.</summary>
public class FightPrepareTagButton : Component
{
    [Own] public FightPrepareBoard board;

    [State] private CareerData? data;

    public void SetData(CareerData? career)
    {
        data = career;
        Host.Active = career is not null;
        foreach (var label in this.AllBelow<Text>(hiddenToo: true)) label.Value = career?.Name ?? "";
    }

    public void Choose(bool isOn)
    {
        if (isOn) board.SetHeroListData(data);
    }
}
