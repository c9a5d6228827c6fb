/*
 * Drives a fight in which both teams act without the player. OnStarted subscribes to the events,
 * calls the subclass's Spawn, and only then measures the full life of both sides, against which
 * OnFrame reports what is left. The game is held until OnStartGame if loading is still going on.
 * Each death runs through OnCharacterDead to one of two overridable handlers, which decide the
 * result or bring in a successor, and the camera then follows whoever leads.
 */
namespace Game;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The board of a fight between two teams. Both are told the share of its life that a side has left.</summary>
public interface IArenaUI : IGameUI
{
    void SetHpLeftMe(float hp);
    void SetHpLeftEnemy(float hp);
}

/// <summary>Two teams that fight by themselves on a round ground, until one has fallen or the time is up.</summary>
public abstract class GameModeDuel : GameModeBase
{
    private const int FramesBetweenTotals = 10;

    /// <summary>The living opponents on the ground.</summary>
    protected readonly List<CharacterCom> enemies = [];
    /// <summary>
    /// Measured once, right after Spawn, and used as the divisor for the shares on the board.
    /// </summary>
    protected float herosHpTotal, enemiesHpTotal;
    private int frames;

    protected static IArenaUI? uiInterface => gameUIInterface as IArenaUI;
    protected static TeamInfo Team => Client.Game.GameInfo.Team!;
    protected static EnemyDef[] EnemyDefs => Client.Game.MapInfo!.LevelData!.EnemyGroups[0].Enemys;

    protected virtual IDuelCamera ModeCamera => GameModeConquestCamera.Ins;

    /// <summary>Puts both sides on the ground, and starts what lies on them.</summary>
    protected abstract void Spawn();

    public override void OnCreated()
    {
        ModeCamera.IsEnabled = true;
        if (HighLightCamera.ins.Exists()) HighLightCamera.ins.Enable = true;
    }

    public override void OnStarted()
    {
        DamageStatis = new DamageStatis();
        gameManager.ResetTimer();
        GameEvent.Ins.OnCharacterDead += OnCharacterDead;
        // Both handlers are added before Spawn, so the first fighters get their side shown as
        // well.
        GameEvent.Ins.OnCharacterSpawn += static (_, fighter) => fighter.characterHealth.hud.ShowSide();
        Preload(Team, Client.Game.MapInfo!.LevelData);
        Client.Game.EnemyArtifact = (Client.Game.MapInfo as DuelMapInfo)?.Opponent?.Artifact;
        gameManager.AutoUseSkill = true;
        if (PlayerController.Ins.Exists()) PlayerController.Ins.IsEnabled = false;
        Spawn();
        // Needs the heroes and enemies that Spawn has just put on the ground; measured earlier,
        // the totals would be 0 and the board would show empty bars.
        herosHpTotal = CalcHpTotal(Hero.HeroList);
        enemiesHpTotal = CalcHpTotal(enemies);
        if (BrsCamera.Instance.Exists())
        {
            // The following is switched off but the camera itself stays on, because ModeCamera
            // does the following in this mode.
            BrsCamera.Instance.IsEnabled = false;
            BrsCamera.Instance.Cam.IsEnabled = true;
        }
        FollowLedHero(isEased: false);
        // Nobody strikes behind the loading bar.
        if (!gameManager.gameStarted) gameManager.HoldGame();
    }

    public override void OnStartGame()
    {
        gameManager.gameStarted = true;
        // Lifts the hold set in OnStarted, unless the fight has been decided in the meantime.
        if (!gameManager.gameIsOver) gameManager.ResumeHoldGame();
    }

    public override void OnFrame()
    {
        if (gameManager.NotInBattle && AreInContact()) gameManager.NotInBattle = false;
        // The counter is read before it is raised, so the shares are sent in frames 0, 10, 20 and
        // so on, the very first included.
        if (frames++ % FramesBetweenTotals != 0) return;
        // A side that began with 3000 and has 1500 left is shown as 0.5. A total of 0 gives 0
        // instead of a division by zero.
        uiInterface?.SetHpLeftMe(herosHpTotal > 0 ? CalcHpTotal(Hero.HeroList) / herosHpTotal : 0);
        uiInterface?.SetHpLeftEnemy(enemiesHpTotal > 0 ? CalcHpTotal(enemies) / enemiesHpTotal : 0);
    }

    private bool AreInContact()
    {
        if (Hero.CurrentAliveLeader is not { } hero) return false;
        foreach (var enemy in enemies)
        {
            if (!enemy.Exists()) continue;
            // The longer of the two reaches decides. With radii of 2 and 6, the fight counts as
            // begun at a distance of 6, when only one of them can strike.
            float reach = MathF.Max(hero.characterAttack.attackRadius, enemy.characterAttack.attackRadius);
            if (Vector3.Distance(hero.Position, enemy.Position) <= reach) return true;
        }
        return false;
    }

    public static float CalcHpTotal(IReadOnlyList<CharacterCom?> side)
    {
        float total = 0;
        // Empty places and removed fighters are skipped, and life below zero counts as 0, so that
        // it takes nothing from the others' share.
        for (int i = 0; i < side.Count; i++)
            if (side[i] is var one && one.Exists()) total += MathF.Max(0, one.characterHealth.HP);
        return total;
    }

    public override CharacterCom? GetOpponent(int index) => enemies.ElementAtOrDefault(index);

    protected static Hero? SpawnRunner(HeroInfo info, int slot)
    {
        var hero = SpawnHero(info, slot, ArenaSpawn.Ins.playerSpawn);
        hero?.characterControl.ChangeMoveSpeed(Sides.DuelSpeed, applyAnimatorSpeed: true, 0);
        return hero;
    }

    private void OnCharacterDead(Type type, CharacterCom c, CharacterCom? murderer)
    {
        // Remove also tells whether he was on the list, so an enemy that is not listed, or is
        // reported twice, cannot trigger the win.
        if (c is Hero hero) OnHeroDead(hero);
        else if (enemies.Remove(c)) OnArenaEnemyDead(c);
        // Comes after the handlers, since they may have given the lead to another hero.
        FollowLedHero(isEased: true);
    }

    protected virtual void OnHeroDead(Hero hero)
    {
        // The fight is lost when no living leader is found; otherwise the next one takes control
        // only if the fallen hero had it.
        if (Hero.CurrentAliveLeader is not { } next) gameManager.GameFail();
        else if (hero.isControled) next.SetControled();
    }

    /// <summary>He has left <see cref="enemies"/> already.</summary>
    protected virtual void OnArenaEnemyDead(CharacterCom enemy)
    {
        if (enemies.Count == 0) gameManager.GameWin(enemy);
    }

    private void FollowLedHero(bool isEased) => ModeCamera.Follow(Hero.Led, isEased);

    public override void GameWin(CharacterCom? c) => PlayEnd(isLost: false);
    public override void GameFail() => PlayEnd(isLost: true);
    public override void GameWinDelay() => Client.Game.GameWin(clearRank: 3, notHurt: true);
    public override void GameFailDelay() => Client.Game.GameFail();
    public override void GameTimeUpDelay() => Client.Game.GameTimeUp();
}
