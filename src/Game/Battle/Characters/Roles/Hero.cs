using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>Makes a character one of the player's team.</summary>
public class Hero : CharacterCom
{
    private const int TeamSize = 5;

    private static List<Hero?>? slots;

    /// <summary>The one whom the player leads by hand.</summary>
    public static Hero? currentControledHero;

    /// <summary>His place when the team gathers, as <see cref="GetPositionByType"/> counts them.</summary>
    [State] public int GetherIndex;
    [State] public bool Gethered;

    /// <summary>By team slot. The dead keep theirs, and so do those of a past battle: ask <c>Exists()</c>.</summary>
    public static List<Hero?> HeroList => slots ??= [.. new Hero?[TeamSize]];

    public HeroInfo info { get; set; }

    /// <summary>His team slot.</summary>
    [State] public int index { get; set; }
    [State] private AttrBuff appliedAttributes;

    /// <summary>His record has become stronger or weaker since he took his numbers from it.</summary>
    public bool IsBehindHisRecord => !appliedAttributes.Equals(info.FightAttrBuff);

    public HeroFormationController? heroFormationController => this.Get<HeroFormationController>();
    public bool isControled => this == currentControledHero;
    public static Hero? CurrentAliveLeader => HeroList.Find(IsLiving);

    /// <summary>Whom the player has chosen to lead, while that one lives; else the first who does.</summary>
    public static Hero? Led => IsLiving(currentControledHero) ? currentControledHero : CurrentAliveLeader;

    /// <summary>Against the first other hero who follows the led one.</summary>
    public bool IsLeft => OtherFollower is not { } other || index < other.index;
    public bool IsRight => index > OtherFollower?.index;

    private Hero? OtherFollower => HeroList.Find(hero => hero.Exists() && !hero.isControled && hero != this);

    private static bool IsLiving(Hero? hero) => hero.Exists() && hero.characterHealth.isAlive;

    public static Hero CreateHero(SceneObject model, HeroInfo heroInfo, int heroIndex)
    {
        var hero = SetPrefabToHero(model, heroIndex);
        hero.c.ApplyAttr(heroInfo, applyIntensity: false);
        hero.characterAi.AutoFindPath = GameManager.ins!.AutoFindPath;
        hero.characterAi.AutoUseSkill = GameManager.ins.AutoUseSkill;
        HeroList[heroIndex] = hero;
        if (heroIndex == 0 || !IsLiving(currentControledHero)) hero.SetControled();
        return hero;
    }

    public static Hero SetPrefabToHero(SceneObject model, int index)
    {
        var hero = model.Add<Hero>();
        hero.index = index;
        hero.JoinHeroes(new HeroAI(hero.characterAi, hero));
        hero.characterAi.AutoAvoidSkill = GameManager.ins?.GameMode is GameMode.Campaign or GameMode.Trial or GameMode.Tutorial;
        return hero;
    }

    /// <summary>A place in the wedge that a team stands in: 0 at the point, then left and right in two rows behind it.</summary>
    public static Vector3 GetPositionByType(SceneObject spawnPoint, int index) => index is >= 1 and <= 4
        ? spawnPoint.Position - spawnPoint.Forward * (index <= 2 ? 1.5f : 3) + spawnPoint.Right * (index % 2 == 1 ? -2 : 2)
        : spawnPoint.Position;

    /// <summary>The led hero goes first; the others fill the wedge from its back.</summary>
    public static void SetGetherIndex(IEnumerable<Hero?>? heroes = null)
    {
        var followers = HeroList.FindAll(hero => IsLiving(hero) && !hero!.isControled);
        if (IsLiving(currentControledHero)) currentControledHero!.GetherIndex = 0;
        if (followers.Count >= TeamSize) return;
        for (int i = 0; i < followers.Count; i++) followers[i]!.GetherIndex = TeamSize - followers.Count + i;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        characterHealth.doDeath += HandleOnDeath;
        characterSkill.OnSkillPrepare += (_, slot) => this.CallOut(slot, slot.controlByPlayer && !characterAi.AutoUseSkill
            ? GameObjectManager.Ins.hudSkillNameOwn : GameObjectManager.Ins.hudSkillNameAlly);
    }

    protected override void OnStarted()
    {
        GameEvent.Ins.OnCharacterSpawn(typeof(Hero), this);
        characterRenderer.SetAsPlayer();
    }

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity)
    {
        info = heroInfo;
        appliedAttributes = heroInfo.FightAttrBuff;
        characterHealth.hud.InitProgress(heroInfo, GameObjectManager.Ins.progressHUDPrefab, false);
        TintBar(isControled ? HUDProgressBase.Green : HUDProgressBase.Blue);
        if (GameModeBase.gameUIInterface is not { } screen || !screen.Exists()) return;
        screen.SetHeroInfo(heroInfo, index);
        screen.InitHeroHpProgress(index, characterHealth, false);
    }

    /// <summary>New gear or a new level in the middle of a fight heals no wound, and lets no skill rest any longer or shorter.</summary>
    public override void OnHeroAttrChange(bool applyIntensity)
    {
        float share = Math.Clamp(characterHealth.HP / characterHealth.HPMax, 0, 1);
        var rests = characterSkill.skillSlots.Where(slot => slot is { unlocked: true, clientInfo: not null })
            .ToDictionary(slot => slot.clientInfo!, slot => slot.currentCD);
        c.ApplyAttr(info, applyIntensity: false);
        characterHealth.SetHPSafe(share * characterHealth.HPMax);
        foreach (var slot in characterSkill.skillSlots)
            if (slot.clientInfo is { } skill && rests.TryGetValue(skill, out float left)) slot.currentCD = MathF.Min(left, slot.CD);
    }

    public void SetControled()
    {
        if (currentControledHero.Exists()) currentControledHero.OnUnSetControled();
        currentControledHero = this;
        TintBar(HUDProgressBase.Green);
        if (Client.Game.Mode is GameMode.Campaign or GameMode.Trial) (GameModeBase.gameUIInterface as ICampaignUI)?.OnControlHeroChanged();
    }

    public void OnUnSetControled() => TintBar(HUDProgressBase.Blue);

    private void TintBar(Color colour) => characterHealth.hud.mHPProgress?.ChangeProgressColor(colour);

    public void ShowHero(bool show) => Host.Active = show;
    public void ActiveSelf() => Host.Active = true;
    public void SetNickName(string name) => characterHealth.hud.InitNickName(name);

    public void HandleOnDeath(CharacterCom? murderer)
    {
        if (HeroGroup.instance.Exists() && heroFormationController is { } marcher) HeroGroup.instance.players.Remove(marcher);
        GameEvent.Ins.OnCharacterDead(typeof(Hero), this, murderer);
        if (SkillRune.Ins is { currentRuneBase: { } rune } runes && rune.hero == this) runes.Hide();
        if (GameModeBase.gameUIInterface is { } screen && screen.Exists()) screen.HeroDied(index, false);
    }
}
