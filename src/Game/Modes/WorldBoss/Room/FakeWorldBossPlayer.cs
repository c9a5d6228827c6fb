/*
 * Runs one player's part in the boss's room: loads his teams, notices when one has fallen, counts
 * down the wait and brings in the next. The local player's fall and revival go through the server
 * and wait for its answer, while other players are played out here on timers alone. Update, hooked
 * to the game manager by the constructor, drives the waits. At the end OnGameOver removes the
 * revival listener, and Leave unhooks Update and destroys the heroes.
 */
namespace Game;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>Another player of the room, for showing.</summary>
public record FakeWorldBossPlayerInfo(PlayerInfo PlayerInfo, List<List<HeroInfo?>> HeroInfos);

/// <summary>Somebody in the boss's room. His teams come in one after the other; when the last has fallen he waits, and begins again.</summary>
public partial class FakeWorldBossPlayer : IEggsGetter
{
    /// <summary>Waits are real seconds.</summary>
    private const float NextHeroWait = 3, BoughtRevivalWait = 0.5f;

    /// <summary>Metres to the right of his point, for each place of a team.</summary>
    private static readonly float[] Offsets = [0, -3, 3, -6, 6];

    private readonly GameModeFakeWorldBoss room;
    private float _cdTimer;
    /// <summary>
    /// Place in TeamInfosList of the team on the field. At -1 the search for the next team begins
    /// with the first.
    /// </summary>
    private int _currentTeamIndex = -1;
    /// <summary>
    /// Taken at the first spawn and kept over all lives, so he comes back at the same point.
    /// </summary>
    private SceneObject? spawnTransform;

    /// <summary>A team has come in.</summary>
    public Action? OnHeroSpawn;

    /// <summary>
    /// WaitHeroCD comes between two teams of another player, WaitTeamCD after a whole defeat.
    /// WaitClientCallback lasts while the server is asked for a revival, and stops the countdown.
    /// </summary>
    public enum State { Playing, WaitHeroCD, WaitTeamCD, WaitClientCallback }

    public State state { get; private set; }
    public string PlayerId { get; }
    public string PlayerName { get; }
    public bool IsMine { get; }

    /// <summary>Null is an empty place.</summary>
    public List<List<HeroInfo?>> TeamInfosList { get; }

    /// <summary>The team on the field, with its dead.</summary>
    public List<Character> CurrentHeros { get; } = [];

    public FakeWorldBossPlayer(GameModeFakeWorldBoss room, string playerId, string playerName, List<List<HeroInfo?>> teamInfos, bool isMine)
    {
        this.room = room;
        PlayerId = playerId;
        PlayerName = playerName;
        TeamInfosList = teamInfos;
        IsMine = isMine;
        room.gameManager.update += Update;
        if (!isMine) return;
        // Starts from what the server already counts for him, so his total includes earlier
        // visits.
        DamageOnServer = room.worldBossInfo.MyDamage;
        Client.EventMgr.AddListener(EventEnum.Game_WorldBoss_GemRevive, OnGemRevive);
        room.StartRoutine(ReportDamage());
    }

    private IWorldBossUI? Board => IsMine ? room.uiInterface : null;
    /// <summary>
    /// Rounded up for display: 2.4 seconds show as 3, and the last part of a second as 1 instead of
    /// 0.
    /// </summary>
    private int SecondsShown => (int)_cdTimer + 1;
    /// <summary>
    /// Skips teams without heroes, and is -1 when none is left. With teams A, empty, C and A on the
    /// field, the search starts at 1 and finds 2; after C it starts at 3, the Count, which
    /// FindIndex accepts and answers with -1. A higher start would throw, hence the Min.
    /// </summary>
    private int NextTeamIndex => TeamInfosList.FindIndex(Math.Min(_currentTeamIndex + 1, TeamInfosList.Count), team => team.Exists(hero => hero is not null));

    public CharacterCom? GetAliveCharacter() => CurrentHeros.Find(static hero => hero.Exists() && hero.characterHealth.isAlive)?.characterState;
    /// <summary>
    /// Also true while CurrentHeros is empty, as before a team has loaded.
    /// </summary>
    public bool isAllMyHeroDied() => GetAliveCharacter() is null;

    /// <param name="fakeAlreadyInRoom">They are to seem to have been here before, so nothing shields them.</param>
    public void TrySpawnNextTeam(bool fakeAlreadyInRoom)
    {
        // Without a next team this counts as a defeat, and OnHeroDead begins the wait.
        if (NextTeamIndex is not (>= 0 and var next))
        {
            OnHeroDead();
            return;
        }
        _currentTeamIndex = next;
        state = State.Playing;
        Board?.CloseWaitingTime();
        DestoryCurrentHeros();
        spawnTransform ??= WorldBossRoadLine.Ins.PlayerSpawnPoint.GetNextPosition(IsMine);
        if (spawnTransform is not null) room.StartRoutine(LoadObj(TeamInfosList[next], spawnTransform, fakeAlreadyInRoom));
    }

    public void ReSpawn()
    {
        _currentTeamIndex = -1;
        state = State.Playing;
        TrySpawnNextTeam(false);
    }

    private void DestoryCurrentHeros()
    {
        foreach (var hero in CurrentHeros)
            if (hero.Exists()) hero.Host.Destroy();
        CurrentHeros.Clear();
    }

    private IEnumerator LoadObj(List<HeroInfo?> team, SceneObject point, bool fakeAlreadyInRoom)
    {
        yield return null;
        foreach (var (slot, info) in team.Index())
        {
            if (info is null) continue;
            string path = "hero/" + info.Data.Data.Prefab;
            // Tries again until the prefab can be loaded. It gives up after CheckResMaxTime tries,
            // or at once when the download is complete and the prefab is still missing, and then
            // leaves the game even if the hero is another player's.
            for (int tries = 0; UResources.Load<SceneObject>(path) is null; tries++)
            {
                if (tries >= Client.Update.CheckResMaxTime || UpdateManager.Ins.IsResDownloadComplete)
                {
                    Log.Error("资源加载失败，请重试");
                    UI.Interface.ExitGame(UIBackType.Back);
                    yield break;
                }
                WaitingTip.Show("资源加载中...");
                yield return Wait.Seconds(Client.Update.CheckResInterval);
                WaitingTip.Close();
            }
            // The slot counts empty places too, so a missing hero leaves a gap: slot 2 stands 3
            // metres to the right whether or not slot 1 is filled. Offsets limits a team to five
            // places.
            var hero = Spawn(info, slot, point.Position + point.Right * Offsets[slot], point.Rotation);
            CurrentHeros.Add(hero.c);
            if (!fakeAlreadyInRoom) BuffImmunity.Immunity(hero, room.mod.HeroGodTime, 100, 0, GameObjectManager.Ins.commonInvicibleEffect, 0);
        }
        yield return null;
        OnHeroSpawn?.Invoke();
    }

    private CharacterCom Spawn(HeroInfo info, int slot, Vector3 position, Quaternion rotation)
    {
        var model = CharacterManager.InsCharacterFromPreload(info.Data.Data.Prefab, position, rotation);
        if (!IsMine)
        {
            var other = WorldBossOtherHero.Create(model, info);
            other.SetNickName(PlayerName, PlayerName);
            return other;
        }
        var hero = Hero.CreateHero(model, info, slot);
        hero.TakeSide(CharacterUnion.Union_2, allies: CharacterUnion.Union_2, enemies: FakeWorldBoss.Union);
        hero.characterAi.AutoFindPath = hero.characterAi.AutoUseSkill = true;
        return hero;
    }

    public void OnHeroDead()
    {
        if (!isAllMyHeroDied()) return;
        // The local player's state stays Playing until the server has answered; the others start
        // their wait at once.
        if (IsMine) ReportWipe();
        else (state, _cdTimer) = NextTeamIndex >= 0 ? (State.WaitHeroCD, NextHeroWait) : (State.WaitTeamCD, room.mod.TeamReviveCD);
    }

    private void ReportWipe()
    {
        long amount = Flush();
        room.worldBossInfo.BattleOver(amount, success =>
        {
            // Settled before GoesOn can return, so the damage leaves the buffer even when the room
            // has ended meanwhile.
            Settle(amount, success);
            if (!GoesOn(success)) return;
            state = State.WaitTeamCD;
            _cdTimer = room.mod.TeamReviveCD;
            Board?.ShowTeamWaitingTime(SecondsShown);
        });
    }

    private void Update()
    {
        if (IsMine) room.gameManager.WaitTeamRevive = state != State.Playing;
        if (state is State.Playing or State.WaitClientCallback) return;
        if (state == State.WaitHeroCD) Board?.UpdateWaitingTime(SecondsShown);
        else Board?.UpdateTeamWaitingTime(SecondsShown);
        // In WaitTeamCD another player also loses a random part of up to a fifth of the rest per
        // frame: with 30 seconds left, up to 6 at once.
        _cdTimer -= Clock.RealDelta;
        // The others seem to buy their revivals.
        if (!IsMine && state == State.WaitTeamCD) _cdTimer -= Dice.Range(0, _cdTimer / 5);
        if (_cdTimer > 0) return;
        if (state == State.WaitHeroCD) TrySpawnNextTeam(false);
        else if (IsMine) AskForRevival();
        else ReSpawn();
    }

    private void AskForRevival()
    {
        // Set before the request, because the timer has run out and Update would otherwise ask
        // again in the next frame.
        state = State.WaitClientCallback;
        room.worldBossInfo.Start(success =>
        {
            if (!GoesOn(success)) return;
            Board?.CloseTeamWaitingTime();
            ReSpawn();
            room.UpdateWorldBossBuffs();
        });
    }

    /// <summary>After a refusal his team would lie there for good, so he is led out.</summary>
    private bool GoesOn(bool isAccepted)
    {
        if (room.HasEnded) return false;
        if (!isAccepted) room.worldBossInfo.OnResultLost();
        return isAccepted;
    }

    /// <summary>
    /// Cuts the wait to half a second and leaves the rest to Update, so a bought revival also goes
    /// through AskForRevival. Outside a wait it has no effect, since the next fall sets the timer
    /// anew.
    /// </summary>
    private void OnGemRevive(EventEnum type, object?[] args) => _cdTimer = BoughtRevivalWait;

    /// <summary>His first living hero casts it; without one it is lost.</summary>
    public void GetEggs(WorldBossEgg egg)
    {
        if (GetAliveCharacter() is not { } caster || GameObjectUtility.LoadSkillFromUpdate(egg.SkillData.Prefab) is not { } template) return;
        float?[] args = [.. Enumerable.Range(0, egg.SkillData.GetEffectParamCount(1)).Select(index => egg.SkillData.GetEffectParam(index, 1, 1))];
        var cast = new SkillInfo(args, GameModeFakeWorldBoss.UnionReachedBy(template))
        {
            user = caster, target = CharacterManager.FindNearstEneny(caster), attackEarning = egg.SkillData.Earnings,
        };
        SkillBase.SpawnSkill(template, cast, true);
    }

    public void OnGameOver() => Client.EventMgr.RemoveListener(EventEnum.Game_WorldBoss_GemRevive, OnGemRevive);

    public void Leave()
    {
        room.gameManager.update -= Update;
        // Gives the point back for others to stand on; the local player's is not released here.
        if (!IsMine && spawnTransform is not null) WorldBossRoadLine.Ins.PlayerSpawnPoint.ReleasePosition(spawnTransform);
        DestoryCurrentHeros();
    }
}
