namespace Game;

using System.Collections;
using Engine;
using GameClient;
using NorPlugin.Data.Json;

/// <summary>
/// The boss's room. It runs on this device alone, with copies of up to two other players' teams beside his own, until he leaves or the
/// field closes. The server hears only of his damage.
/// </summary>
public class GameModeFakeWorldBoss : GameModeBase
{
    private const int roomMaxPlayer = 3, playerTeamMember = 5;
    private const float mineHeroActDelay = 1, ExtraReach = 2.5f, LeastEggSeconds = 5, MostEggSeconds = 15;

    /// <summary>Null outside of the room.</summary>
    public static GameModeFakeWorldBoss? Ins => Running<GameModeFakeWorldBoss>();

    public readonly string ModeName = "WorldBoss";
    public readonly ModBoss mod = Client.WorldBoss;

    /// <summary>Kept here, since the battle module has forgotten its map when the room is closed.</summary>
    public readonly BossInfo worldBossInfo = (BossInfo)Client.Game.MapInfo!;
    public readonly Dictionary<string, FakeWorldBossPlayer> OtherPlayer = [];
    public EnemyDef bossEnemyDef;
    public FakeWorldBossPlayer MinePlayer;
    public FakeWorldBoss? Boss;

    private readonly List<SkillBase> buffs = [];
    private readonly TeamInfo team = Client.Game.GameInfo.Team!;

    public BossData worldBossData => worldBossInfo.Data;
    public IWorldBossUI? uiInterface => gameUIInterface as IWorldBossUI;

    /// <summary>He has left; answers that come now find no room.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>He has left, or the field has closed.</summary>
    public bool HasEnded => IsClosed || gameManager.gameIsOver;

    public static CharacterUnion UnionReachedBy(SkillBase skill) =>
        skill.affectUnionType == AffectUnionType.Enemy ? FakeWorldBoss.Union : CharacterUnion.Union_2;

    public override void OnCreated()
    {
        bossEnemyDef = worldBossInfo.LevelData!.Enemies.First();
        MinePlayer = new FakeWorldBossPlayer(this, Client.Me.PlayerID, Client.Me.Nickname, [[.. team.Heros]], isMine: true);
    }

    public override void OnStarted()
    {
        OnStartGame();
        CharacterAttack.extraAttackDistance = CharacterSkill.extraSkillUseDistance = ExtraReach;
        GameEvent.Ins.OnCharacterDead += OnCharacterDead;
        gameManager.AreaTime = worldBossInfo.TimeBeforeClose;
        Preload(team, worldBossInfo.LevelData);
        StartRoutine(laterSpawnMinePlayer());
        WorldBossRoadLine.Ins.CreateBoss(bossEnemyDef);
        PutCamera();
        UIInterface.ToggleAutoAttack(true);
        SendEnterRoomMessage();
        InitBossEgg();
    }

    public override void OnStartGame()
    {
        if (gameManager.gameIsOver) return;
        gameManager.gameStarted = true;
        gameManager.NotInBattle = false;
        gameManager.ResumeHoldGame();
    }

    /// <summary>A pause stops the fight's clock, but the field closes all the same.</summary>
    public override void OnFrame() => gameManager.AreaTime = MathF.Min(gameManager.AreaTime, worldBossInfo.TimeBeforeClose);

    private IEnumerator laterSpawnMinePlayer()
    {
        yield return Wait.Seconds(mineHeroActDelay);
        if (gameManager.gameIsOver) yield break;
        MinePlayer.TrySpawnNextTeam(false);
        UpdateWorldBossBuffs();
        SpawnArtifactSkill();
    }

    private static void PutCamera()
    {
        MainUICameraFade.instance?.FadeIn(Color.Black, mineHeroActDelay);
        BrsCamera.Instance.IsEnabled = false;
        GameModeWorldBossCamera.Ins.SetTarget(WorldBossRoadLine.Ins.CameraTarget);
        GameModeWorldBossCamera.Ins.IsEnabled = true;
    }

    public void InitBossEgg()
    {
        if (gameUIInterface is not IEggsShower shower) return;
        EggsSpawner.Ins.Init(LeastEggSeconds, MostEggSeconds, shower, new WorldBossEggsContainer());
        EggsSpawner.Ins.StartSpawn();
    }

    /// <summary>Casts the pills of this life in place of the last one's. They are cast before the heroes are there, so only halos work.</summary>
    public void UpdateWorldBossBuffs()
    {
        foreach (var cast in buffs) cast.Despawn();
        buffs.Clear();
        foreach (var skill in worldBossInfo.ActiveBuffList.Select(buff => buff.Skill))
        {
            if (GameObjectUtility.LoadSkillFromUpdate(skill.Data!.Prefab) is not { } template) continue;
            float?[] args = [.. Enumerable.Range(0, skill.GetEffectParamCount()).Select(skill.GetEffectParam)];
            buffs.Add(SkillBase.SpawnSkill(template, new SkillInfo(args, UnionReachedBy(template)) { user = MinePlayer.GetAliveCharacter() }, false));
        }
    }

    /// <summary>Asks who else is here. Without an answer he fights alone.</summary>
    public void SendEnterRoomMessage()
    {
        JArray args = [worldBossInfo.ID, team.Members.MaxBy(hero => (int)hero.Level)?.Data.ID, .. team.ToIDArray()];
        Client.DataPack.Request(ModeName, "EnterRoom", args, reply =>
        {
            if (!HasEnded) SpawnOthers(reply[0].OptArray());
        }, showWaiting: false);
    }

    private void SpawnOthers(JArray players)
    {
        foreach (var json in players.Take(roomMaxPlayer).Select(player => player.AsObject()))
        {
            string id = json["PlayerID"].AsString();
            if (id == MinePlayer.PlayerId || OtherPlayer.ContainsKey(id)) continue;
            var like = new HeroInfo(json["HeroInfo"].AsObject());
            var team = json["Team"].OptArray();
            List<List<HeroInfo?>> teams = [.. Enumerable.Range(0, playerTeamMember).Select(slot => new List<HeroInfo?> { HeroLike(like, team.Opt(slot)) })];
            var player = OtherPlayer[id] = new FakeWorldBossPlayer(this, id, json["PlayerName"].OptString(), teams, isMine: false);
            CharacterManager.LoadPreloadPrefabs(teams.Select(one => one[0]?.Data.Data.Prefab).OfType<string>());
            player.TrySpawnNextTeam(fakeAlreadyInRoom: true);
        }
        uiInterface?.ShowOtherPlayersInfo([]);
        if (OtherPlayer.Count > 0) Client.Friend.FindPlayers(OtherPlayer.Count, [.. OtherPlayer.Keys], Completion.OnSuccess<List<PlayerInfo>>(ShowOthers));
    }

    /// <summary>The room only has their names. Their heads come from their cards.</summary>
    private void ShowOthers(List<PlayerInfo> cards)
    {
        if (HasEnded) return;
        uiInterface?.ShowOtherPlayersInfo([.. cards.Where(card => OtherPlayer.ContainsKey(card.PlayerID))
            .Select(card => new FakeWorldBossPlayerInfo(card, OtherPlayer[card.PlayerID].TeamInfosList))]);
    }

    private static HeroInfo? HeroLike(HeroInfo like, JToken id) =>
        id.IsNumber && new HeroInfo(id.AsInt(), like.Rank, like.Rating, like.Level, like.Level.Exp, 0, 0, 1, null) is { Data: not null } hero ? hero : null;

    private void OnCharacterDead(Type type, CharacterCom character, CharacterCom? murderer)
    {
        if (character is Hero hero)
        {
            if (hero.isControled) Hero.CurrentAliveLeader?.SetControled();
            MinePlayer.OnHeroDead();
        }
        else if (character is WorldBossOtherHero other) OtherPlayer.Values.FirstOrDefault(player => player.PlayerName == other.NickName)?.OnHeroDead();
    }

    public override void GameTimeUp()
    {
        EggsSpawner.Ins.StopSpawn();
        MinePlayer.ReportLeaving(evenIfDown: true);
        SendLeaveRoomMessage();
    }

    public override void GameTimeUpDelay() => Client.Game.GameTimeUp();

    public override void OnCloseGame()
    {
        if (IsClosed) return;
        IsClosed = true;
        MinePlayer.OnGameOver();
        // After a logout, and when the program ends, there is nobody to tell.
        if (!Client.Inited || !Client.DataPack.Exists()) return;
        MinePlayer.ReportLeaving(evenIfDown: false);
        SendLeaveRoomMessage();
    }

    private void SendLeaveRoomMessage() => Client.DataPack.AddPack(ModeName, "LeaveRoom", [worldBossInfo.ID], _ =>
    {
        if (Client.Config.IsLogEnable) Log.Info("离开房间成功");
    }, showWaiting: false);

    public override void OnDestroyed()
    {
        // Some ways out load the next scene without closing the map.
        OnCloseGame();
        CharacterAttack.extraAttackDistance = CharacterSkill.extraSkillUseDistance = 0;
        gameManager.gameStarted = false;
        gameManager.gameIsOver = true;
    }
}
