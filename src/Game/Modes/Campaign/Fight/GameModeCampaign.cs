namespace Game;

using System.Collections;
using Engine;
using GameClient;
using Vesk;

/// <summary>
/// The fight that never ends: the team marches to a neighbouring place of the road, a wave appears, it falls, the team marches on.
/// Nobody can hurt the heroes until the player calls the level's boss, who then takes the place of a wave.
/// </summary>
public partial class GameModeCampaign : GameModeRoad
{
    private const int SegmentOfFirstGuide = 2;
    private const int BossImmunityIcon = 8025221;
    private const float SecondsBetweenEnemies = 0.2f;

    /// <summary>The board covers more of the picture's head than of its foot.</summary>
    private const float LookAhead = 0.6f;

    /// <summary>Common enemies are easy to hit hard, which makes for a lively picture.</summary>
    private const float ExtraCriticalOnMobs = 0.5f;

    private CampaignInfo? CampaignInfo;

    public static GameModeCampaign? Ins => Running<GameModeCampaign>();

    protected override TeamInfo Team => Client.Campaign.Team;
    protected override bool IsPlayed => CampaignInfo is not null && Client.Game.MapInfo == CampaignInfo;

    public override void OnCreated()
    {
        BrsCamera.Instance.Cam.IsEnabled = false;
        BrsCamera.Instance.FollowOffset = -LookAhead;
        // An automatic run goes on to the next level without a new scene; its enemies come with the next wave.
        gameManager.ListenWhileAlive(RefreshEnemyInfo, EventEnum.Game_Campaign_Start);
    }

    public override void OnStarted()
    {
        initRoad();
        DamageStatis = new DamageStatis();
        GameEvent.Ins.OnCharacterDead += OnCharacterDead;
        RefreshEnemyInfo();
        if (!IsPlayed) return;
        currentAreaID = GameUI.UIInfo.IsFirstGuide ? SegmentOfFirstGuide : Dice.Range(0, roadLine.roadLineNodes.Count - 1);
        SpawnHeroes();
        Search();
    }

    /// <summary>Only against a boss whom he has called himself do skills wait for the player.</summary>
    public override void OnAutoUseSkillChange(bool value) => base.OnAutoUseSkillChange(value || !isFightingBoss || Client.Campaign.IsVipAutoFightBoss);

    /// <summary>Holds the heroes only.</summary>
    public override void HoldGame()
    {
        isHold = true;
        foreach (var hero in Heroes)
        {
            hero.characterControl.DisableAgent();
            hero.characterState.Hold();
        }
    }

    public override void ResumeHoldGame()
    {
        isHold = false;
        foreach (var hero in Heroes)
        {
            hero.characterControl.EnableAgent();
            hero.characterState.UnHold();
        }
    }

    public override void OnHeroAttrChange(int ID)
    {
        base.OnHeroAttrChange(ID);
        foreach (var hero in GetAliveHero().Where(hero => ID == 0 || hero.info.Data.ID == ID)) hero.characterHealth.hud.HideHud();
    }

    private void RefreshEnemyInfo()
    {
        CampaignInfo = Client.Game.MapInfo as CampaignInfo;
        Preload(Client.Campaign.Team, CampaignInfo?.LevelData);
    }

    /// <summary>Puts the team's heroes on the road, as far as they don't stand there alive.</summary>
    private void SpawnHeroes()
    {
        var (team, around) = (Client.Campaign.Team, State == CampaignGameState.Fight ? stand : CurrentArea.Host);
        for (int slot = 0; slot < Hero.HeroList.Count; slot++)
        {
            var old = Hero.HeroList[slot];
            if (old.Exists() && old.characterHealth.isAlive) continue;
            if (old.Exists()) old.Host.Destroy();
            if (team.GetHero(slot) is not { } info || SpawnHero(info, slot, around) is not { } hero) continue;
            hero.characterHealth.isNeverHurt = true;
            hero.characterHealth.hud.HideHud();
        }
    }

    /// <summary>Any neighbour but the one that the team came from, unless that is the only one.</summary>
    protected override int RandomRoadlineEnemy()
    {
        var neighbours = roadLine.roadLineNodes[currentAreaID].libNodes;
        var next = neighbours.FindAll(segment => segment.ID != lastPoint).Random()?.ID ?? (lastPoint >= 0 ? lastPoint : currentAreaID);
        if (next == currentAreaID) Log.Error($"roadlineNode {next}Error");
        lastPoint = currentAreaID;
        return next;
    }

    protected override EnemyDef[] DrawWave() => [.. CampaignInfo!.WaveInfo.WaveEnemyDefs];

    protected override void OnMarch(Hero hero) => hero.characterBuff.RemoveDebuff();

    protected override void OnWaveMade()
    {
        foreach (var enemy in WaveEnemies)
            if (!enemy.enemyDef.IsBoss) enemy.characterAttack.ExtraBeCritical = ExtraCriticalOnMobs;
        // The team may only now know which way it goes.
        if (IsFightingBoss && viewBefore is not null) SetCameraAngle();
        ShowOnBoard();
    }

    protected override IEnumerator EnemiesStartFight()
    {
        foreach (var wait in RevealWave(SecondsBetweenEnemies)) yield return wait;
        SpawnHeroes();
        foreach (var hero in GetAliveHero()) Unleash(hero);
        if (IsFightingBoss) DamageStatis!.Forget();
        DealWithFightBoss(IsFightingBoss);
        uiInterface?.EnemyAndHeroInfo(WaveEnemies, Hero.HeroList);
        Tell(EventEnum.GameScene_StartWave, currentAreaID);
        foreach (var enemy in WaveEnemies)
        {
            enemy.characterAi.IsEnabled = enemy.characterAttack.IsEnabled = true;
            if (enemy.enemyDef.IsBoss) enemy.characterBuff.BuffSpecialSkillImmunity.Start(-1, BossImmunityIcon);
        }
        // A wave whose figures are missing must not hold the team for ever.
        if (WaveEnemies.Count == 0) FinishWave();
    }

    private void OnCharacterDead(Type type, CharacterCom characterCom, CharacterCom? murderer)
    {
        if (!IsPlayed) return;
        if (characterCom is Hero hero) OnHeroDead(hero);
        else if (characterCom is Enemy enemy) OnEnemyDead(enemy);
    }

    private void OnEnemyDead(Enemy enemy)
    {
        if (State != CampaignGameState.Fight || !WaveEnemies.Contains(enemy)) return;
        Client.Game.OnKillEnemy(enemy.enemyDef);
        if (!WaveEnemies.Exists(static other => other.characterHealth.HP > 0)) FinishWave();
    }

    private void FinishWave()
    {
        RoundFinsh(true);
        Search();
    }
}
