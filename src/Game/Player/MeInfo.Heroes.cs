namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>The player's own heroes, by the number under which each is owned.</summary>
public partial class MeInfo
{
    private readonly OrderedDictionary<int, HeroInfo> myHeros = [];

    /// <summary>The chosen one; <see cref="DefaultRoleID"/> knows who stands in for him.</summary>
    public int defaultRoleID;

    public void AddHero(HeroInfo info)
    {
        // A hero whom the catalogue lacks; that was reported when he was read.
        if (info.Data is not { ID: var id } data) return;
        if (myHeros.ContainsKey(id))
        {
            Log.Error($"Already have hero {id} !");
            return;
        }
        // Before he joins the others, since only the first of his kind is new.
        if (Client.Inited) Client.Hero.SetNewHeroRead(data.Data.ID, true);
        myHeros.Add(id, info);
        if (Client.Inited) RefreshOwnComboSkills();
        Client.EventMgr.SendEvent(EventEnum.Hero_GetNewHero, id);
        info.Level.OnLevelChange += (old, now) => Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeLevel, id, old, now);
        info.Rank.OnUpgrade += (old, now) => Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeRank, id, old, now);
        info.Rating.OnUpgrade += (old, now) => Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeRating, id, old, now);
    }

    /// <summary>The caller refreshes the combos when all are gone.</summary>
    public void RemoveMyHero(int heroID)
    {
        if (!myHeros.Remove(heroID, out var hero)) return;
        // Nobody looks after the red dots of a hero who has left.
        hero.NotifyEnabled = false;
        foreach (var team in Teams) team?.RemoveHero(team.Heros.IndexOf(hero));
    }

    /// <summary>Every formation that is kept of the player's own heroes.</summary>
    private static IEnumerable<TeamInfo?> Teams =>
    [
        Client.Campaign.Team, Client.Trial.GetTeam(), Client.Maze.Team, Client.Conquest.Team, Client.WorldBoss.Team, Client.Glory.Team,
        Client.Arena.DefenceTeam, Client.Arena.ArenaInfo.BattleTeam, Client.Mine.Team, Client.Mine.BattleTeam,
        .. Client.ImmortalTask.TaskInfoList.Select(task => task.Team),
    ];

    public HeroInfo? GetMyHero(int heroID) => myHeros.GetValueOrDefault(heroID);

    /// <summary>Those on the idle level first, then the strongest.</summary>
    public List<HeroInfo> GetMyHeros() => ModHero.SortHeroInfo(UnSortMyHeros);
    public List<HeroInfo> UnSortMyHeros => [.. myHeros.Values];
    public IEnumerable<HeroInfo> GetHeroEnumerator() => myHeros.Values;
    public int MyHerosCount => myHeros.Count;

    /// <param name="heroId">The hero's number in the catalogue.</param>
    public List<HeroInfo> GetMyHerosBy(int heroId) => [.. myHeros.Values.Where(hero => hero.Data.Data.ID == heroId)];
    public bool HasHeroInClass(int heroId) => myHeros.Values.Any(hero => hero.Data.Data.ID == heroId);

    /// <summary>All copies that can be owned, the player's first. Careers of one name show together.</summary>
    /// <param name="careerID">0 for all.</param>
    public List<HeroData> GetAllHeros(int careerID)
    {
        var name = Client.Hero.GetCareer(careerID)?.Name;
        return ModHero.SortHeroData(careerID == 0 ? Client.Hero.GetAllHeros(0, true)
            : [.. Client.Hero.GetAllCareers().Where(career => career.Name == name).SelectMany(career => Client.Hero.GetAllHeros(career.ID, true))], true);
    }

    /// <summary>The hero that stands for the player; 0 before he has any.</summary>
    public int DefaultRoleID
    {
        get => myHeros.ContainsKey(defaultRoleID) ? defaultRoleID
            : Role is { ID: var role } && myHeros.ContainsKey(role) ? role
            : myHeros.Count > 0 ? GetMyHeros()[0].Data.ID : 0;
        set => defaultRoleID = value;
    }

    public int GetTotalBattlePower() => myHeros.Values.Sum(hero => hero.BattlePoint);

    /// <summary>The combos whose heroes the player has all won.</summary>
    public List<ComboSkillInfo> GetOwnComboSkills() =>
        Client.Skill.GetComboSkillDatas(null, ComboSkillType.Own).FindAll(combo => combo.ComboHeros.TrueForAll(HasHeroInClass))
            .ConvertAll(combo => new ComboSkillInfo(combo));

    public void RefreshOwnComboSkills()
    {
        var combos = GetOwnComboSkills();
        foreach (var hero in myHeros.Values) hero.LoadOwnComboSkills(combos);
        SyncComboSkill(JArray.From(combos, combo => combo.ComboSkillData.ID));
    }
}
