/*
 * Gives each battle mode its map, its team, its opening move and its way of giving up, as
 * subclasses of RandomFight. Enter draws a team, calls MakeMap, loads the scene that SceneOf names
 * and then calls Open; PlayOut steps until something is in the ends list, and calls GiveUp when
 * the patience has run out. Most maps note their end in an override, while Trial and Maze listen
 * for an event. The order of draws from dice is part of what a seed means, so adding or moving one
 * changes the fight that a seed gives.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;

/// <summary>What each mode needs around it.</summary>
public abstract partial class RandomFight
{
    /// <summary>
    /// Starting does nothing here, and the end is only noted. The time left tells two failures
    /// apart: with 12 seconds on the clock it is "lost", with 0 it is "out of time".
    /// </summary>
    private sealed class PlainMap(MapData data, List<string> ends) : MapInfo(data)
    {
        public override void StartGame(Action<bool>? onDone = null) { }
        public override void GameWin(Action<bool>? onDone) => ends.Add("won");
        public override void GameFail(Action<bool>? onDone) => ends.Add(GameManager.ins.AreaTime > 0 ? "lost" : "out of time");
    }

    private sealed class CampaignBoss : RandomFight
    {
        private Level map = null!;

        protected override TeamInfo Team => Client.Campaign.Team;

        protected override MapInfo MakeMap()
        {
            // The upper bound is exclusive, so ids run from 1001 to 1120, and each must be in the
            // campaign's table.
            map = new Level(Client.Campaign.Item(dice.Next(1001, 1121))!.Data, ends);
            // Redraws the team to suit this map's level, replacing the one Enter drew.
            Match(map.Data);
            map.WaveInfo.InitInfo(false);
            map.InitEnemy();
            return map;
        }

        /// <summary>The boss is called at any moment of the idle round.</summary>
        protected override void Open()
        {
            // Between 0 and 399 frames pass, so the call may also come at once.
            for (int frames = dice.Next(400); frames > 0; frames--) game.Step();
            map.WaveInfo.InitInfo(true);
            GameModeCampaign.Ins!.FightBoss();
        }

        protected override void GiveUp() => GameModeCampaign.Ins!.Fail();

        private sealed class Level(CampaignData data, List<string> ends) : CampaignInfo(data)
        {
            public override void GameWin(Action<bool>? onDone) => ends.Add("won");
            public override void GameFail(Action<bool>? onDone) => ends.Add("lost");
        }
    }

    private class Duel : RandomFight
    {
        /// <summary>
        /// Made on first read and then kept, so the team set in MakeMap belongs to the same
        /// opponent that the map receives.
        /// </summary>
        protected virtual Opponent Rival => field ??= new Opponent();

        protected override MapInfo MakeMap()
        {
            Rival.Team = new TeamInfo();
            Rival.Team.SetHeros(DrawTeam());
            Rival.Artifact = dice.Next(2) == 0 ? Client.Me.Artifact : null;
            var map = new Ground(Client.Arena.GetRandomArena()!, Rival, ends);
            map.InitEnemy();
            return map;
        }

        private sealed class Ground(MapData data, Opponent rival, List<string> ends) : DuelMapInfo(data)
        {
            public override Opponent Opponent => rival;

            public override void StartGame(Action<bool>? onDone = null) { }
            public override void GameWin(Action<bool>? onDone) => ends.Add("won");
            public override void GameFail(Action<bool>? onDone) => ends.Add(GameManager.ins.AreaTime > 0 ? "lost" : "out of time");
        }
    }

    /// <summary>Both sides come wounded, and some guards have fallen before.</summary>
    private sealed class Conquest : Duel
    {
        protected override Opponent Rival => Client.Conquest.GetConquest()!.EnemyPlayer;

        protected override MapInfo MakeMap()
        {
            // Rival is read from the conquest info, so the answer must have arrived before the
            // base method gives that opponent a team.
            Client.Conquest.RefreshInfo(null);
            game.WaitForAnswers();
            var map = base.MakeMap();
            // Heroes get 0.1 to 1.0 and so enter alive, while a guard's draw starts at 0, which
            // stands for one already fallen. This follows the base call because that call sets the
            // rival's team.
            foreach (var hero in Team.Members) hero.ConquestLife = dice.Next(1, 11) / 10f;
            foreach (var guard in Rival.Team!.Members) guard.ConquestEnemyLife = dice.Next(0, 11) / 10f;
            return map;
        }
    }

    private sealed class Trial : RandomFight
    {
        protected override TeamInfo Team => Client.Trial.GetTeam();

        protected override MapInfo MakeMap()
        {
            var map = new TrialInfo(OneOf(OneOf(Client.Trial.GetAllChapters()).Trials.Values).Data);
            Match(map.Data);
            // Stands in the shape of a server's answer, with one box at wave 1 to 4.
            map.Init(new JObject { ["Boxs"] = new JArray { new JObject { ["WaveCount"] = dice.Next(1, 5) } } });
            map.InitEnemy();
            EndsWith(EventEnum.Game_Trial_Win, _ => "won");
            EndsWith(EventEnum.Game_Trial_Fail, _ => "lost");
            return map;
        }

        /// <summary>Its own clock may be longer than the test's patience.</summary>
        protected override void GiveUp() => Assert.True(GameModeTrial.Ins!.SecondsLeft >= 0);
    }

    private sealed class Maze : RandomFight
    {
        protected override TeamInfo Team => Client.Maze.Team;

        protected override MapInfo MakeMap()
        {
            // Must precede the Floor, which is built from the CurMazeID read next.
            Client.Maze.StandAt(OneOf(Client.Maze.MazeDatas.Keys));
            var map = new Floor(Client.Maze.CurMazeID);
            Match(map.Data);
            map.InitEnemy();
            // Anything but a true third argument, null included, counts as a loss.
            EndsWith(EventEnum.Game_Maze_Fight, args => args[2] is true ? "won" : "lost");
            return map;
        }

        protected override string SceneOf(MapInfo map) => "mihunta";
        protected override void Open() => GameModeMaze.Ins!.Fight(isBoss: dice.Next(2) == 0);
        protected override void GiveUp() => Towers.TowerPlay.Kill(Hero.HeroList);

        private sealed class Floor(int id) : MazeInfo(id)
        {
            /// <summary>
            /// Left empty because the loss is noted from the Game_Maze_Fight event.
            /// </summary>
            public override void GameFail(Action<bool>? onDone) { }
        }
    }

    /// <summary>One life of the team: it falls, or the field closes. The server knows of no such field, so he is alone and his reports are refused.</summary>
    private sealed class BossRoom : RandomFight
    {
        protected override MapInfo MakeMap()
        {
            BossSceneSelecter.SetBossCGReaded();
            var map = new Field(Client.WorldBoss.GetBoss(9101)!, dice.Next(10, 60), ends);
            // Earlier damage is a whole number of boss lives, 0 to 99: a draw of 7 with a life of
            // 1000 gives 7000.
            map.TotalDamage = dice.Next(100) * map.Data.Life;
            map.InitEnemy();
            return map;
        }

        private sealed class Field(BossData data, int seconds, List<string> ends) : BossInfo(data)
        {
            /// <summary>
            /// Lets the first report through in either state and drops a later one once gameIsOver
            /// is set. A second report before that would be noted too, and PlayOut accepts just one
            /// end.
            /// </summary>
            private bool isReported;

            public override bool IsOpening => true;
            public override int TimeBeforeOpen => 0;
            public override int TimeSinceOpen => 0;
            /// <summary>
            /// The same drawn number at each read, 10 to 59, not a countdown.
            /// </summary>
            public override int TimeBeforeClose => seconds;
            public override int TeamReviveCD => 0;
            public override int GemReviveCost => 0;

            public override void BattleOver(long thisDamage, Action<bool>? onDone)
            {
                // The field's closing is told whether or not the team stands.
                if (!isReported || !GameManager.ins.gameIsOver) ends.Add(GameManager.ins.gameIsOver ? "out of time" : "lost");
                isReported = true;
                onDone?.Invoke(true);
            }

            /// <summary>
            /// These overrides ask nothing of the server and never call onDone, so nothing may wait
            /// for it.
            /// </summary>
            public override void StartGame(Action<bool>? onDone = null) { }
            public override void Enter(Action<bool>? onDone) { }
            public override void Leave(Action<bool>? onDone) { }
            public override void Start(Action<bool>? onDone) { }
            public override void GemRevive(Action<bool>? onDone) { }
            public override void UpdateLeader(Action<bool>? onDone) { }
            public override void UpdateLeaderDamage(Action<bool>? onDone) { }
            public override void OnDamageChange(JArray args) { }
            public override void OnRankingChange(JArray args) { }
            public override void OnLeaderChange(JArray args) { }
        }
    }

    private sealed class Defense : RandomFight
    {
        protected override MapInfo MakeMap() =>
            new PlainMap(new MapData { SceneName = "defense", LevelData = new LevelData { EnemyGroups = [DrawWave(), DrawWave()] } }, ends);
    }

    /// <summary>The test is the script: it calls both sides, and says who has won.</summary>
    private sealed class Tutorial : RandomFight
    {
        protected override MapInfo MakeMap() => new PlainMap(new MapData { SceneName = "peak" }, ends);

        protected override void Open()
        {
            var mode = GameModeTutorial.Ins!;
            // Heroes stand 1.5 apart from x = -3; a full team of five ends at x = 3.
            List<Hero> heroes = [.. Team.Members.Select((hero, slot) => mode.CreateHero(hero, new Vector3(slot * 1.5f - 3, 0, -4), Vector3.Zero))];
            foreach (var (slot, hero) in heroes.Index())
            {
                Hero.HeroList[slot] = hero;
                hero.index = slot;
            }
            heroes[0].SetControled();
            while (!heroes[^1].Host.Active) game.Step();
            // Rows of three: i = 4 gives x = 0 and z = 2.5, as i / 3 is a whole-number division.
            List<Enemy> wave = [.. DrawWave().Enemys.Select((def, i) => Enemy.CreateEnemy(new(i % 3 * 2 - 2, 0, 1 + i / 3 * 1.5f), Quaternion.Identity, def)!)];
            wave.ForEach(enemy => enemy.ActiveSelf());
            game.Step();
            mode.Door = GameManager.ins.Host.Add<DoorCloseTrigger>();
            mode.SetCurrentBatchEnemy(wave, 1);
            // The shift binds before the &, so this tests the Door bit alone: no agent of the wave
            // may have it in its mask.
            Assert.All(wave, enemy => Assert.Equal(0, enemy.characterControl.agent.areaMask & 1 << NavMesh.Door));
            GameManager.ins.NotInBattle = false;
            GameManager.ins.AutoUseSkill = true;
            GameLuaInterface.OpenEnemyAutoFindPath(true);
            // The loss is checked first, so if the last of both sides are dead together the heroes
            // lose. Deaths after gameIsOver is set can't note another win.
            GameEvent.Ins.OnCharacterDead += (_, who, murderer) =>
            {
                mode.OnHeroDead(who, murderer);
                if (Hero.CurrentAliveLeader is null) GameManager.ins.GameFail();
                else if (!GameManager.ins.gameIsOver && !wave.Exists(enemy => enemy.Exists() && enemy.characterHealth.isAlive))
                {
                    GameManager.ins.GameWin(murderer);
                    ends.Add("won");
                }
            };
        }

        protected override void GiveUp() => GameManager.ins.GameFail();
    }
}
