namespace Game;

using GameClient;

/// <summary>The board of a battle as the fight sees it. A board writes only what it shows.</summary>
public interface IGameUI
{
    void UnlockSkill(int heroIndex) { }
    void InitHeroHpProgress(int heroIndex, CharacterHealth characterHealth, bool isEnemy) { }
    void InitHeroSkill(int heroIndex, int slotId, CharacterSkillSlot skillInfo) { }
    void InitTeamSkill(CharacterSkillSlot skillInfo) { }

    /// <summary>Both are null without an artifact.</summary>
    void InitArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) { }
    void InitEnemyArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) { }
    void SetHeroInfo(HeroInfo heroInfo, int heroIndex) { }
    void HeroDied(int heroIndex, bool isEnemy) { }

    /// <summary>Marks the hero whom the player steers.</summary>
    void SelectHero(int heroIndex) { }

    /// <summary>Something that was dropped has reached the bag.</summary>
    void GetPackage() { }
    void ShowPlayUi(bool show) { }
}

/// <summary>The board of a battle that is fought wave by wave.</summary>
public interface ICampaignUI : IGameUI
{
    void ShowBossHP(EnemyDef bossInfo, CharacterHealth characterHealth) { }

    /// <summary>A wave has appeared.</summary>
    void EnemyAndHeroInfo(List<Enemy> enemyies, List<Hero?> heroes) { }
    void GetCoin(int count) { }
    void UpdateWave(int waveCount) { }
    void OnControlHeroChanged() { }
}

/// <summary>Where a battle on a road stands: on the march, or at a wave.</summary>
public enum CampaignGameState { None, Fight, Search, Story, Spawn }
