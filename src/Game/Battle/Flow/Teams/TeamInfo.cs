namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A formation: places for up to five heroes, the leader's first. A place may be empty.</summary>
public partial class TeamInfo : IToJson
{
    private int herosLimit = 5;

    /// <summary>What the set-up board was last opened for.</summary>
    public static FightPrepareClass FightClass { get; set; }

    public List<HeroInfo?> Heros { get; private set; } = [];

    /// <summary>The combos that these heroes make together.</summary>
    public List<ComboSkillInfo>? ComboSkillList { get; private set; } = [];

    public TeamInfo() => Reset();
    public TeamInfo(JObject json) => LoadHero(json["Heros"].OptArray());

    /// <summary>The same places with those heroes that the player still owns, and without effects.</summary>
    public TeamInfo(TeamInfo other)
    {
        Heros = other.Heros.ConvertAll(hero => hero is { IsUnlocked: true } ? hero : null);
        herosLimit = other.herosLimit;
    }

    /// <summary>The number of places; 0 for as many as there are heroes.</summary>
    public int HerosLimit
    {
        get => herosLimit;
        set
        {
            if (herosLimit == value) return;
            herosLimit = value;
            EnsureAmount();
        }
    }

    /// <summary>Heroes close ranks and sort themselves, except against the world boss, where places matter.</summary>
    public bool AutoArrange => FightClass != FightPrepareClass.WorldBoss;

    /// <summary>The heroes without the empty places.</summary>
    public IEnumerable<HeroInfo> Members => Heros.OfType<HeroInfo>();
    public HeroInfo? Leader => GetHero(0);
    public int ActualCount => Members.Count();
    public int TotalCount => Heros.Count;
    public int TotalBattlePoint => Members.Sum(hero => hero.BattlePoint);
    public bool HasWorkingHero => Members.Any(hero => hero.IsWorking);
    public bool HasInHookHero => Members.Any(hero => hero.IsInHook);

    public HeroInfo? GetHero(int index) => Heros.ElementAtOrDefault(index);
    public bool IsInTeam(int heroId) => Heros.Exists(hero => hero?.Data.ID == heroId);

    public int SetHero(int heroID, int index = -1) => SetHero(Client.Me.GetMyHero(heroID), index);

    /// <summary>Puts a hero on a place, or with -1 where he belongs. Gives -1 when there is no room.</summary>
    /// <returns>The place asked for, even if he has moved up from there; else the place he got.</returns>
    public int SetHero(HeroInfo? hero, int index = -1)
    {
        if (hero is null) return -1;
        var place = index >= 0 ? index : Heros.IndexOf(null);
        var isNewPlace = place < 0 || place >= Heros.Count;
        if (isNewPlace && (herosLimit != 0 || place > Heros.Count)) return -1;
        if (isNewPlace) Heros.Add(hero);
        else Heros[place] = hero;
        EnsureArrange();
        FindComboSkill();
        if (index >= 0) return index;
        if (!isNewPlace) SortHeros();
        return Heros.IndexOf(hero);
    }

    public bool RemoveHero(int index)
    {
        if (GetHero(index) is null) return false;
        Heros[index] = null;
        Settle();
        return true;
    }

    public void SetHeros(IEnumerable<HeroInfo?> heros)
    {
        Heros = [.. heros];
        Settle();
    }

    public void Reset()
    {
        Heros.Clear();
        EnsureAmount();
    }

    /// <summary>A hero whom the player or the catalogue lacks leaves his place empty.</summary>
    /// <param name="json">For each place the number of an own hero, a whole hero, or null.</param>
    public void LoadHero(JArray json) => SetHeros(json.Where(hero => hero.IsNumber || hero.IsObject || hero.IsNull).Select(hero =>
    {
        var info = hero.GetObject() is { } other ? new HeroInfo(other) : Client.Me.GetMyHero(hero.OptInt());
        return info?.Data is null ? null : info;
    }));

    /// <summary>One of the player's own formations. A whole hero, too, stands for the one he has, who goes on growing.</summary>
    public void LoadOwnHero(JArray json) => LoadHero(JArray.From(json, hero => hero.IsObject ? hero["ID"] : hero));

    public static TeamInfo ReadOwn(JToken heroes)
    {
        var team = new TeamInfo();
        team.LoadOwnHero(heroes.OptArray());
        return team;
    }

    public void LoadHero(List<int?> ids) => SetHeros(ids.OfType<int>().Select(Client.Me.GetMyHero));

    private void Settle()
    {
        EnsureArrange();
        EnsureAmount();
        FindComboSkill();
    }

    public void EnsureAmount()
    {
        if (herosLimit < 1) Heros.RemoveAll(hero => hero is null);
        else if (Heros.Count > herosLimit) Heros.RemoveRange(herosLimit, Heros.Count - herosLimit);
        else Heros.AddRange(new HeroInfo?[herosLimit - Heros.Count]);
    }

    /// <summary>Moves the empty places to the end.</summary>
    public void EnsureArrange()
    {
        if (AutoArrange) Heros.AddRange(new HeroInfo?[Heros.RemoveAll(hero => hero is null)]);
    }

    /// <summary>The armoured to the front, the strongest first; behind them the others, by their reach.</summary>
    public virtual void SortHeros()
    {
        if (!AutoArrange) return;
        for (int i = 0; i < Heros.Count; i++)
            for (int j = i + 1; j < Heros.Count; j++)
                if (Heros[i] is { } ahead && Heros[j] is { } behind && StandsBefore(behind, ahead)) SwapHeroPos(i, j);

        static bool IsArmoured(HeroInfo hero) => hero.Data.Data.Career?.ID >= (int)CareerType.PArmor;

        static bool StandsBefore(HeroInfo a, HeroInfo b) =>
            IsArmoured(a) != IsArmoured(b) ? IsArmoured(a)
            : IsArmoured(a) ? a.BattlePoint > b.BattlePoint
            : a.Data.Data.AttackRange < b.Data.Data.AttackRange;
    }

    /// <summary>Moves the hero of place j forward to place i; those between step back.</summary>
    public void SwapHeroPos(int i, int j)
    {
        var hero = Heros[j];
        Heros.RemoveAt(j);
        Heros.Insert(i, hero);
    }

    public void FindComboSkill()
    {
        ComboSkillList = Client.Skill.GetComboSkillList(Heros);
        foreach (var hero in Members) hero.LoadComboSkills(ComboSkillList);
    }

    /// <summary>For each place the hero's number; null for an empty one, and for a hero who stands earlier already.</summary>
    public List<int?> GetIDList()
    {
        List<int?> ids = [];
        foreach (var hero in Heros) ids.Add(ids.Contains(hero?.Data.ID) ? null : hero?.Data.ID);
        return ids;
    }

    /// <summary>The same as requests carry it.</summary>
    public JArray ToIDArray() => JArray.From(GetIDList(), id => id);

    public bool IsSame(TeamInfo other) => Heros.Select(hero => hero?.Data.ID).SequenceEqual(other.Heros.Select(hero => hero?.Data.ID));

    /// <summary>Gives another team these places and heroes, and nothing else.</summary>
    public void ApplyTo(TeamInfo other)
    {
        other.Heros = [.. Heros];
        other.herosLimit = herosLimit;
    }

    public JObject ToJson() => new() { ["AutoArrange"] = AutoArrange, ["Heros"] = JArray.From(Members) };
    public string ToJsonStr() => ToJson().ToString();

    public string ToJsonStrWithHeroID() =>
        new JObject { ["AutoArrange"] = AutoArrange, ["HerosLimit"] = HerosLimit, ["Heros"] = JArray.From(Members, hero => hero.Data.ID) }.ToString();
}
