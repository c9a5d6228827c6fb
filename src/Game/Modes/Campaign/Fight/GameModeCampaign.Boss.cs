namespace Game;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>The boss fight: the one wave in which heroes fall. Won or lost, it is reported once and the endless round goes on.</summary>
public partial class GameModeCampaign
{
    private const float SecondsOfDefeat = 2;

    private CameraView? viewBefore;
    private bool notHurt;

    /// <summary>The boss has appeared.</summary>
    private bool isFightingBoss;

    /// <summary>The boss was called: the team is on its way to him, or at him.</summary>
    public bool IsFightingBoss { get; private set; }

    public Enemy? LevelBoss => IsFightingBoss ? WaveEnemies.Find(enemy => enemy.enemyDef.IsBoss) : null;

    /// <summary>Does away with the wave at hand and marches to the one that the level holds now.</summary>
    public void FightBoss()
    {
        if (IsFightingBoss) return;
        IsFightingBoss = true;
        notHurt = true;
        TakeInGains();
        // The recovery after a lost fight ends in a search of its own.
        if (State == CampaignGameState.None) return;
        var (wave, wasFighting) = (WaveEnemies, State == CampaignGameState.Fight);
        if (wasFighting) RoundFinsh(true);
        Search();
        foreach (var enemy in wave)
        {
            if (enemy.Host.Active) enemy.characterHealth.Suicide();
            else enemy.Host.Destroy();
        }
    }

    /// <summary>Artifacts, medicines, offices and titles change no battle point, so nothing else tells the heroes on the road of them.</summary>
    private void TakeInGains()
    {
        Client.Game.GameInfo.MakeExtraEffect();
        if (GetAliveHero().Any(hero => hero.IsBehindHisRecord)) OnHeroAttrChange(0);
    }

    /// <summary>The player gives up.</summary>
    public void Fail()
    {
        if (!IsFightingBoss || State != CampaignGameState.Fight) return;
        appearance?.Stop();
        DealWithFightBoss(true);
        foreach (var hero in GetAliveHero()) hero.characterHealth.Suicide();
    }

    /// <summary>Gives the board the boss's life and the artifact, also one that is opened in the middle of the fight.</summary>
    public void ShowOnBoard()
    {
        if (LevelBoss is not { } boss) return;
        uiInterface?.ShowBossHP(boss.enemyDef, boss.characterHealth);
        if (isFightingBoss) SpawnArtifactSkill();
    }

    private void DealWithFightBoss(bool isBoss)
    {
        isFightingBoss = isBoss;
        foreach (var hero in Heroes)
        {
            hero.characterHealth.isNeverHurt = !isBoss;
            hero.characterHealth.hud.HideHud();
        }
        OnAutoUseSkillChange(gameManager.AutoUseSkill);
        ShowOnBoard();
    }

    private void OnHeroDead(Hero hero)
    {
        notHurt = false;
        if (Hero.CurrentAliveLeader is null)
        {
            if (State == CampaignGameState.None) return;
            RoundFinsh(false);
            StartRoutine(Recover());
        }
        else if (hero.isControled) PassControlOn();
    }

    private void RoundFinsh(bool isWin)
    {
        Tell(EventEnum.GameScene_EndWave, isWin);
        if (!isFightingBoss) return;
        CampaignInfo!.WaveInfo.InitInfo(false);
        StartRoutine(AfterStoryRoundFinish(isWin, notHurt));
        IsFightingBoss = false;
        DealWithFightBoss(false);
    }

    private IEnumerator AfterStoryRoundFinish(bool isWin, bool nobodyFell)
    {
        while (gameManager.holdGame) yield return null;
        if (!isWin)
        {
            Client.Game.GameFail();
            yield break;
        }
        var levelStar = nobodyFell ? CampaignInfo.BestRank : CampaignInfo.BestRank - 1;
        if (Client.Campaign.IsVipAutoFightBoss) Client.Game.AutoFightGameWin(levelStar, nobodyFell);
        else Client.Game.GameWin(levelStar, nobodyFell);
        foreach (var hero in GetAliveHero()) PotionHp.Spawn(CurrentArea.Host.Position, hero, isMax: true);
    }

    /// <summary>The winners leave the field, and the team stands again.</summary>
    private IEnumerator Recover()
    {
        State = CampaignGameState.None;
        gameManager.NotInBattle = true;
        appearance?.Stop();
        yield return Wait.Seconds(SecondsOfDefeat);
        LastWaveEe.AddRange(WaveEnemies);
        WaveEnemies = [];
        ClearBattlefield();
        SpawnHeroes();
        Search();
    }

    /// <summary>Brings the camera close to the team, until <see cref="ResumeCameraAngle"/>. The framing steps back as far as it must.</summary>
    public void SetCameraAngle()
    {
        var before = viewBefore ??= CameraView.Of(BrsCamera.Instance);
        // A wide screen has its room beside the fight, and the cards of the team at its left; upright they stand on the menu.
        Look(Client.Config.IsTVMode
            ? new(Height: 7, Distance: 8.5f, new(38, stand.Angles.Y - 100, 0), before.Free with { X = 0.37f })
            : new(Height: 10, Distance: 7.8f, new(52, stand.Angles.Y, 0), before.Free with { Y = 0.36f }) { Corner = new(0.38f, 0.72f) });
    }

    public void ResumeCameraAngle()
    {
        if (viewBefore is not { } view || !BrsCamera.Instance.Exists()) return;
        viewBefore = null;
        Look(view);
    }

    private void Look(CameraView view)
    {
        view.ApplyTo(BrsCamera.Instance);
        Follow(Hero.Led);
    }

    /// <summary>Where the camera stands, and what its framing heeds.</summary>
    private readonly record struct CameraView(float Height, float Distance, Vector3 RotOffset, Vector4 Free)
    {
        public float FollowOffset { get; init; }
        public Vector2 Corner { get; init; }

        public static CameraView Of(BrsCamera camera) => new(camera.Height, camera.Distance, camera.RotOffset, camera.framing?.free ?? default)
        {
            FollowOffset = camera.FollowOffset,
            Corner = camera.framing?.corner ?? default,
        };

        public void ApplyTo(BrsCamera camera)
        {
            camera.Height = Height;
            camera.Distance = Distance;
            camera.FollowOffset = FollowOffset;
            camera.RotOffset = RotOffset;
            camera.framing?.free = Free;
            camera.framing?.corner = Corner;
        }
    }
}
