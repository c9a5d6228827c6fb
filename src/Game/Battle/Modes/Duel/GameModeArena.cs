/*
 * Sets up a duel in which the whole team and all opponents stand on the ground from the start. The
 * base class drives the fight and calls Spawn; here the camera takes its offsets from the arena's
 * data, and the end is played without zoom. Pausing also holds the game, and resuming lifts that
 * hold only while the fight is undecided.
 */
namespace Game;

using GameClient;

/// <summary>Arena and mine: both teams fight all at once.</summary>
public class GameModeArena : GameModeDuel
{
    protected override IDuelCamera ModeCamera => GameModeArenaCamera.Ins;

    public override void OnCreated()
    {
        base.OnCreated();
        // Without a row of arena data, the camera keeps the offset and angle that it has.
        if (Client.Arena.ArenaData is { } row)
        {
            GameModeArenaCamera.Ins.OffsetPos = row.CamPosOffset;
            GameModeArenaCamera.Ins.CameraAngle = row.CamRotOffset;
        }
    }

    protected override void Spawn()
    {
        foreach (var (slot, hero) in Team.Heros.Index())
            if (hero is not null) SpawnRunner(hero, slot);
        // The opponents must go into the base's list, from which it measures their life and sees
        // when the last has fallen.
        enemies.AddRange(global::ArenaEnemy.SpawnArenEnemy(ArenaSpawn.Ins.enemySpawn, EnemyDefs, checkHP: false));
        SpawnRadicalBuff(GameMode.Arena);
    }

    public override void GameWin(CharacterCom? c) => PlayEnd(isLost: false, zooms: false);
    public override void GameFail() => PlayEnd(isLost: true, zooms: false);

    public override void PauseGame()
    {
        base.PauseGame();
        gameManager.HoldGame();
    }

    public override void ResumeGame()
    {
        base.ResumeGame();
        // A fight that was decided before or during the pause stays held.
        if (!gameManager.gameIsOver) gameManager.ResumeHoldGame();
    }
}
