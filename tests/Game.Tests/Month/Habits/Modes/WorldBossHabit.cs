namespace Tests.Month;

using Game;
using GameClient;
using GameUI;

/// <summary>First of all, while the field is open: one life of his team, or two minutes.</summary>
public sealed class WorldBossHabit : Habit
{
    private const int LongestStay = 120;

    public override Stage When => Stage.Collect;
    public override string Function => "WorldBoss";

    public override void Play(Visit visit)
    {
        if (Client.WorldBoss.GetCurrentField() is not { TimeBeforeClose: > 2 * LongestStay } field) return;
        WorldBossBoard.Show();
        visit.Until(() => Engine.Scenes.Current == UISceneName.SCENE_BOSSSHOW);
        visit.Do(field.Enter);
        visit.Do(done => Client.WorldBoss.SetTeam(new WorldBossTeamInfo(Teams.Best()), done));
        BossSceneSelecter.SetBossCGReaded();
        visit.Do(field.StartGame);
        long end = Client.System.NowTimeStamp + LongestStay;
        visit.Until(() => GameModeFakeWorldBoss.Ins?.MinePlayer?.state == FakeWorldBossPlayer.State.WaitTeamCD || Client.System.NowTimeStamp > end, 200);
        visit.Tap("btnPause");
        visit.Game.Tap("退出战斗");
        visit.Until(() => GameModeFakeWorldBoss.Ins is null && !LoadingBar.IsShowing);
        if (visit.IsLastOfDay) visit.Notes.Add($"world boss {field.Ranking}");
    }
}
