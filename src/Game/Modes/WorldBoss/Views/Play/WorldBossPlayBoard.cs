/*
 * Shows the running boss fight and is the IWorldBossUI through which the room reports to the
 * player. It registers itself in GameModeBase.gameUIInterface, where the room looks it up.
 * ShowBossHP hands over the damage record, which OnFrame then polls for health, floor and damage,
 * while time comes from UIInterface. Waits, other players and eggs are pushed in by calls. The
 * shown... fields remember what was last drawn, so labels are rewritten only on a change.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The board of the boss's room. The heroes always fight by themselves here.</summary>
public class WorldBossPlayBoard : DialogUI, IWorldBossUI, IEggsShower
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossPlayBoard";
    private const float bossHpInterval2 = 0.2f, TrailSeconds = 0.1f;
    private const int WarningSeconds = 20;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_WorldBossPlay, [ITEM_NAME], 0) { IsNotCloseClear = true };

    public Text TimeLabel, labBossName, labDamageLv, labNowDamage, labWaitingTime;
    public SceneObject TimeOutTip, goHeroIcons, goBuffs, goEggs;
    public Slider BossHPProgressFore, BossHPProgressMid;
    public Image sprHpFG, sprHpBG, sprBossIcon;

    /// <summary>The floors take them in turn.</summary>
    public Color[] bossHpColor;
    public WorldBossBuffIcon buffIcon;
    public BuffList myBuffList;
    public SkillButton skiArtifact;
    public AdventureHeroItem[] figthHeroItems;
    public WorldBossOtherPlayerItem[] otherPlayers;
    public WorldBossBuyLifeDialog buyLife;

    /// <summary>Hidden while he waits.</summary>
    public SceneObject[] goDiedDisable;

    /// <summary>
    /// Null until ShowBossHP is called; the health bars stay untouched until then.
    /// </summary>
    [State] private FakeWorldBossDamageInfo? damageInfo;
    /// <summary>
    /// The first is the speed that Smoothing.Damp carries from one frame to the next, so it must
    /// not be reset between calls. The second counts the seconds since the last poll of the damage
    /// record.
    /// </summary>
    [State] private float nowSpeed, bossHptimer;
    [State] private int shownTime, shownFloor;
    [State] private long shownDamage;

    public static void Show()
    {
        UI.Dialog.ShowUI<WorldBossPlayBoard>(ThisInfo);
        AudioController.Instance?.PlayBGM(AudioName.Music_WorldBoss, true);
    }

    protected override void OnCreated() => GameModeBase.gameUIInterface = this;

    protected override void OnEnabled()
    {
        GameModeBase.gameUIInterface = this;
        // No real time, floor or damage is expected to be -1, so the next update redraws all
        // three.
        shownTime = -1;
        shownFloor = -1;
        shownDamage = -1;
        // Starting with a full interval makes the first frame poll at once instead of after 0.2
        // seconds.
        bossHptimer = bossHpInterval2;
    }

    /// <summary>Not when it is hidden: the fight goes on while he buys gems, and must find its board as he left it.</summary>
    protected override void OnDestroyed()
    {
        // Another UI may have registered since; its entry must not be wiped.
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
    }

    public override void SetData()
    {
        goBuffs.ShowCopies(buffIcon, Client.WorldBoss.GetBuffList(), (icon, buff) => icon.SetData(buff));
        myBuffList.RefreshBuffList();
    }

    protected override void OnFrame()
    {
        UpdateTime();
        UpdateBossHPBar();
    }

    private void UpdateTime()
    {
        int left = Math.Max(0, UIInterface.CurrentTime());
        // Without a room nothing is drawn and shownTime keeps its value, so the time is drawn as
        // soon as a room runs.
        if (left == shownTime || GameModeFakeWorldBoss.Ins is null) return;
        shownTime = left;
        TimeLabel.Value = CommonUtil.GetSimpleFormatTime(left);
        // The tip appears at 20 seconds left and stays on down to 0.
        TimeOutTip.Active = left <= WarningSeconds;
    }

    private void UpdateBossHPBar()
    {
        if (damageInfo is null) return;
        // Runs each frame, before the interval check, so the middle bar glides after the front
        // bar, which jumps at most once per 0.2 seconds. Moving it below the check would make the
        // trail stutter.
        BossHPProgressMid.Value = Smoothing.Damp(BossHPProgressMid.Value, BossHPProgressFore.Value, ref nowSpeed, TrailSeconds, Clock.Delta);
        bossHptimer += Clock.Delta;
        if (bossHptimer < bossHpInterval2) return;
        bossHptimer = 0;
        BossHPProgressFore.Value = damageInfo.T;
        if (damageInfo.MinePlayerDamage != shownDamage)
        {
            shownDamage = damageInfo.MinePlayerDamage;
            labNowDamage.Value = CommonUtil.Grouped(shownDamage);
        }
        if (damageInfo.Floor == shownFloor) return;
        shownFloor = damageInfo.Floor;
        labDamageLv.Value = $"Lv.{shownFloor}";
        // The back bar wears the colour of the next floor, which then becomes the front one. With
        // three colours, floor 4 has colour 1 in front and 2 behind; floor 5 has 2 in front and 0
        // behind. The array must not be empty.
        sprHpFG.Color = bossHpColor[shownFloor % bossHpColor.Length];
        sprHpBG.Color = bossHpColor[(shownFloor + 1) % bossHpColor.Length];
    }

    public void ShowBossHP(EnemyDef boss, FakeWorldBossDamageInfo damage)
    {
        damageInfo = damage;
        labBossName.Value = boss.HeroData!.Data.Name;
        sprBossIcon.Show(boss.HeroData.Data.Icon.Content);
        // Needs a running room whose MinePlayer is already set. The assignment replaces any
        // earlier OnHeroSpawn handler.
        GameModeFakeWorldBoss.Ins!.MinePlayer.OnHeroSpawn = OnHeroSpawn;
    }

    private void OnHeroSpawn()
    {
        // The player object keeps this delegate after the board is destroyed, so a late spawn has
        // to be ignored.
        if (!this.Exists()) return;
        goHeroIcons.Active = true;
        var heroes = GameModeFakeWorldBoss.Ins!.MinePlayer.CurrentHeros;
        // Cards beyond the number of current heroes receive null.
        foreach (var (index, card) in figthHeroItems.Index()) card.SetFightData(heroes.ElementAtOrDefault(index)?.info);
    }

    public void ShowOtherPlayersInfo(List<FakeWorldBossPlayerInfo> players)
    {
        foreach (var (index, item) in otherPlayers.Index()) item.SetInfo(players.ElementAtOrDefault(index));
    }

    public void ShowWaitingTime(int seconds)
    {
        SetWaiting(labWaitingTime.Host, true);
        UpdateWaitingTime(seconds);
    }

    public void ShowTeamWaitingTime(int seconds)
    {
        // Activating the host runs the dialog's OnEnabled, which sets the price and may start an
        // automatic purchase before the seconds are written.
        SetWaiting(buyLife.Host, true);
        UpdateTeamWaitingTime(seconds);
    }

    public void UpdateWaitingTime(int seconds) => labWaitingTime.Value = $"{seconds}";
    public void UpdateTeamWaitingTime(int seconds) => buyLife.ShowTime(seconds);
    public void CloseWaitingTime() => SetWaiting(labWaitingTime.Host, false);
    public void CloseTeamWaitingTime() => SetWaiting(buyLife.Host, false);

    /// <summary>
    /// Both waits switch the same controls, so closing either one brings them back. To pass from
    /// one wait to the other, close the first before showing the second.
    /// </summary>
    private void SetWaiting(SceneObject sign, bool isWaiting)
    {
        foreach (var control in goDiedDisable) control.Active = !isWaiting;
        sign.Active = isWaiting;
    }

    public void InitArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) => skiArtifact.ShowArtifact(skillInfo, artifactInfo);

    /// <summary>In front of the ring, where nobody stands, while there is a team to use it.</summary>
    public void ShowNewEggs(WorldBossEgg egg)
    {
        // An egg is dropped silently when the board is destroyed, its egg area is hidden or no
        // room runs.
        if (!this.Exists() || !goEggs.ActiveInTree || GameModeFakeWorldBoss.Ins is not { } room) return;
        if (Client.Config.IsLogEnable) Log.Info("掉落" + egg.SkillData.Name);
        // The place is a share of the egg area: 44 to 50 percent of its width and 32 to 36 percent
        // of its height. MinePlayer receives the egg after it has been tapped and its name shown.
        EggItem.ShowDropItem(egg, goEggs, new(Dice.Range(0.44f, 0.5f), Dice.Range(0.32f, 0.36f)), room.MinePlayer);
    }
}

/// <summary>A pill with how many there are, the one at work included.</summary>
[UiElement]
public class WorldBossBuffIcon : Component
{
    public Image sprIcon, sprLight;
    public Text labAmount;

    [State] private BossBuff? buff;

    public void SetData(BossBuff? pill)
    {
        // Unsubscribing first lets the same pill be set again, as OnEnabled does, without the
        // handler being added twice.
        buff?.OnAmountChange -= OnAmountChange;
        buff = pill;
        if (buff is null) return;
        sprIcon.Show(buff.Icon.Content);
        buff.OnAmountChange += OnAmountChange;
        OnAmountChange();
    }

    /// <summary>A menu that covered the fight is gone; pills may have been taken meanwhile.</summary>
    protected override void OnEnabled() => SetData(buff);
    /// <summary>
    /// The pill outlives the icon's showing, so a hidden icon stops listening; OnEnabled subscribes
    /// again and redraws the amount.
    /// </summary>
    protected override void OnDisabled() => buff?.OnAmountChange -= OnAmountChange;

    private void OnAmountChange()
    {
        // The active pill is not part of NowAmount: two in stock and one at work show 3. With none
        // in stock and one at work it shows 1 and keeps its colour.
        int amount = buff!.NowAmount + (buff.IsActive ? 1 : 0);
        labAmount.Value = $"{amount}";
        sprLight.Host.Active = buff.IsActive;
        UIGrey.SetGreyMaterail(sprIcon, amount < 1);
    }
}
