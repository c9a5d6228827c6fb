/*
 * Draws one chapter's levels as markers joined by stones, and takes the player from a marker to a
 * fight or a sweep. Show stores the chapter, and ShowLevels reads everything else afresh from it,
 * so each event or return to the board only has to call that method. A tapped marker opens a
 * preview whose two buttons run Challenge or Sweep, each testing the level again before it goes
 * on.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>The levels of a chapter, on their way up a mountain.</summary>
public class TrialsLevelBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_TrialsLevel, "UI/Dialog/Trial/TrialsLevelBoard", hasBorder: false);

    /// <summary>Where the stepping stones lie between two levels, as shares of the way.</summary>
    private static readonly float[] StoneShares = [0.38f, 0.5f, 0.62f];

    public Text txtTitle, labFightTimes;
    public TrialsLevelItem[] item;
    public Image bg, stone;
    public SceneObject stones, rays;

    private TrialChapter? data;

    /// <summary>The marker of the highest level that the player is up to.</summary>
    [State] private SceneObject? highest;

    public static void Show(TrialChapter chapter)
    {
        // ShowWith is used only when Uncover returns false. Both get SetChapter, so the board is
        // given the chosen chapter either way.
        if (!UI.Dialog.Uncover<TrialsLevelBoard>(ThisInfo, SetChapter)) UI.Dialog.ShowWith<TrialsLevelBoard>(ThisInfo, SetChapter);

        void SetChapter(TrialsLevelBoard board) => board.data = chapter;
    }

    /// <summary>
    /// A sweep uses up plays, a new day renews them, and a higher player level can move the highest
    /// marker.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(ShowLevels, EventEnum.Game_Trial_Sweep, EventEnum.System_OverDay, EventEnum.Player_LevelUp);

    public override void ResumeUI()
    {
        base.ResumeUI();
        ShowLevels();
    }

    /// <summary>
    /// Only here is the focus led to the highest marker; the events and ResumeUI redraw the levels
    /// and leave the focus alone.
    /// </summary>
    public override void SetData()
    {
        ShowLevels();
        if (highest is not null) UI.Focus.LeadTo(highest);
    }

    private void ShowLevels()
    {
        // With no chapter stored the first one is shown, and with no chapters at all the board
        // stays as it is.
        if ((data ?? Client.Trial.GetAllChapters().FirstOrDefault()) is not { } chapter) return;
        var levels = chapter.Trials.Values;
        txtTitle.Value = chapter.Name;
        labFightTimes.Value = $"今日剩余：{chapter.RemainPlayTimes}/{chapter.PlayLimit} 次";
        bg.Sprite = AtlasManager.GetSpriteNotAtlas(chapter.BgImage.AtlasName, chapter.BgImage.SpriteName);
        foreach (var (index, marker) in item.Index())
        {
            marker.Host.Active = index < levels.Count;
            if (marker.Host.Active) marker.DirectlySetData(levels[index], PlaceOf(chapter, index));
        }
        // The count less one is the index of the last level within reach, provided those levels
        // come first: three give item[2]. With none, Max keeps the index at 0.
        highest = item[Math.Max(0, levels.Count(static level => level.Unlocked && level.Data.EnterLevel <= Client.Me.Level.NowLevel) - 1)].Host;
        rays.LocalPosition = highest.LocalPosition;
        // The first level has no way leading to it, so stones begin with the second; four levels
        // give 3 × 3 = 9 stones.
        stones.ShowCopies(stone, levels.Skip(1).SelectMany(level => StoneShares.Select(share => (level, share))), (image, step) =>
        {
            var index = step.level.Data.Index;
            // A share of 0.38 between (0, 0) and (100, 50) puts the stone at (38, 19). It is grey
            // while the level it leads to is locked.
            image.Host.LocalPosition = new Vector3(Vector2.Lerp(PlaceOf(chapter, index - 1), PlaceOf(chapter, index), step.share), 0);
            image.IsGrey = !step.level.Unlocked;
        });
    }

    /// <summary>On television the way that winds upwards leads from left to right, and rises gently.</summary>
    private static Vector2 PlaceOf(TrialChapter chapter, int index)
    {
        // Path needs an entry for each level shown, since the index is used unchecked.
        var place = chapter.Path[index];
        // The height becomes the width: (100, 200) turns into (200 × 1.4, 200 × 0.2 + 100 × 0.5) =
        // (280, 90). Markers and stones both pass through here, so they stay aligned.
        return Client.Config.IsTVMode ? new(place.Y * 1.4f, place.Y * 0.2f + place.X * 0.5f) : place;
    }
}

/// <summary>The marker of a level. A tap shows what it brings, with the choice to fight or to sweep it.</summary>
public class TrialsLevelItem : Component
{
    internal const string BusyWithBoss = "等与大妖挑战结束再来试炼挑战吧";

    public Text labTitle, txtLevel;
    public Image imgIcon, imgFrame;

    [State] private TrialInfo info;

    public void DirectlySetData(TrialInfo level, Vector2 position)
    {
        info = level;
        Host.LocalPosition = new Vector3(position, 0);
        labTitle.Value = level.Data.MapName;
        imgIcon.Show(level.Data.Icon);
        imgIcon.IsGrey = imgFrame.IsGrey = !level.Unlocked;
        var needed = level.Data.EnterLevel;
        txtLevel.Value = Client.Me.Level.NowLevel < needed ? $"<color=red>Lv.{needed}</color>" : $"<color=green>Lv.{needed}</color>";
    }

    public void BtnEnterTrial()
    {
        var level = info;
        // The amount is 0 because the preview only names what can be had, not how much.
        GetItemPreviewDialog.Show($"{level.Data.MapName}  Lv.{level.Data.EnterLevel}", level.Data.DropItems.ConvertAll(drop => new ItemAmount(drop.Item, 0)),
            () => Challenge(level), "可获得以下物品", "挑战", () => Sweep(level), "扫荡");
    }

    private static void Challenge(TrialInfo level)
    {
        var state = level.GetEnterState();
        if (state == CampaignEnterState.RequireLevel) TextTip.Show($"需要侠士等级达到 {UIData.StrColorRed}{level.Data.EnterLevel}{UIData.StrColorEnd} 级");
        else if (state != CampaignEnterState.CanEnter) CampaignEnterMsg.ShowEnterState(state);
        else if (Client.Campaign.IsBusyWithBoss) TextTip.Show(BusyWithBoss);
        else
        {
            // The level is stored before the board opens, as Show is told only the kind of fight
            // and not which level.
            UIInfo.battleLevel = level;
            FightPrepareBoard.Show(FightPrepareClass.Trials);
        }
    }

    /// <summary>
    /// The order decides which message appears: entry to the level, then the sweep function itself,
    /// then an earlier win. A locked function that depends on VIP offers the way to DiamondDialog
    /// instead of a plain tip.
    /// </summary>
    private static void Sweep(TrialInfo level)
    {
        var state = level.GetEnterState();
        if (state != CampaignEnterState.CanEnter) CampaignEnterMsg.ShowEnterState(state);
        else if (Client.Trial.GetSweepFunc() is { Unlocked: false } func)
        {
            if (func.IsVIPFunc) NoticeTip.Show(new(func.Description, 2, "前往提升", "取消", DiamondDialog.Show));
            else TextTip.Show(func.Description);
        }
        else if (level.IsWin) UseSweepDialog.Show(level);
        else TextTip.Show("需要首先通关此关卡");
    }
}
