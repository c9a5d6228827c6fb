namespace Game;

using GameClient;

/// <summary>The board of the boss's room as the room sees it. Times are whole seconds.</summary>
public interface IWorldBossUI : IGameUI
{
    /// <summary>Once; the board reads the record from then on.</summary>
    void ShowBossHP(EnemyDef boss, FakeWorldBossDamageInfo damage);

    /// <summary>The wait for the player's next heroes.</summary>
    void ShowWaitingTime(int seconds);
    void UpdateWaitingTime(int seconds);
    void CloseWaitingTime();

    /// <summary>The wait after all of them have fallen.</summary>
    void ShowTeamWaitingTime(int seconds);
    void UpdateTeamWaitingTime(int seconds);
    void CloseTeamWaitingTime();

    void ShowOtherPlayersInfo(List<FakeWorldBossPlayerInfo> players);
}

public interface IEggsShower
{
    void ShowNewEggs(WorldBossEgg egg);
}

public interface IEggsGetter
{
    void GetEggs(WorldBossEgg egg);
}
