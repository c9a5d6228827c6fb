/*
 * Shows the player's artifacts as a strip with one of them in detail, and starts what can be done
 * with it. Taps on the strip, events and SetData all lead to UpdateInfo, which settles
 * currentArtifact and redraws the rest from it. The locks in `locked` are slots of that one
 * artifact and live only in the board until a draw sends them. The buttons check what can be
 * refused here, then open another dialog or send a request.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The player's artifacts. The chosen one can be made the main one, fed or breached, and given other talents.</summary>
public class ArtifactBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_Artifact, [UIItemName.MENU_BACKGROUND_NOCLICK, "UI/Dialog/Artifact/ArtifactBoard"], 0);

    public static ArtifactBoard? instance => Newest.Of<ArtifactBoard>();

    public Text txtArtifactName, txtGrade, txtBattlePoint, txtLevel, txtNowExp, txtTaltentLockNum, txtStory, txtBtnIntensifier, txtEndTime;
    public ValueTable attributes;
    public Slider sliNowExp;
    public Image imgArtifactRating;
    public RawImage rawArtifactPicture;
    public LoopListContent contentMyArtifacts;
    public ArtifactSkillItem skillItem;

    /// <summary>By slot.</summary>
    public ArtifactTalentItem[] talentItems;

    /// <summary>The mark of the main one; all that tells of an artifact; and what stands there when the player has only materials.</summary>
    public SceneObject goActiveTag, goEmpty;
    public SceneObject[] goArtifact;

    /// <summary>The slots that keep their talents at the next draw.</summary>
    private readonly HashSet<int> locked = [];

    /// <summary>
    /// Null until UpdateInfo has run, and afterwards while the player has nothing but materials.
    /// </summary>
    [State] public ArtifactInfo? currentArtifact { get; private set; }

    private static List<ArtifactInfo> Listed => Client.Artifact.GetInfoSortByLevel(0).FindAll(info => !info.Data.IsMat);

    public static void Show()
    {
        if (Client.Artifact.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<ArtifactBoard>(ThisInfo);
    }

    /// <summary>
    /// Redraws the same artifact after a change made through a request, so the buttons below
    /// needn't refresh the board themselves.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(() => UpdateInfo(currentArtifact),
        EventEnum.Artifact_SetMain, EventEnum.Artifact_Breach, EventEnum.Artifact_ResetSkill, EventEnum.Artifact_ExchangeSkill, EventEnum.Hero_BuyTalentLock);

    public override void HideUI()
    {
        base.HideUI();
        // Runs for whichever artifact is the main one on closing, which need not be the one looked
        // at.
        Client.Me.Artifact?.SyncBattlePower(null);
    }

    public override void SetData()
    {
        contentMyArtifacts.setData([.. Listed]);
        UpdateInfo(currentArtifact);
    }

    /// <param name="info">Null for the first of the list.</param>
    public void UpdateInfo(ArtifactInfo? info)
    {
        // The list has the main one in front, so that is what the board opens with unless it is a
        // material.
        info ??= Listed.FirstOrDefault();
        // Slots mean something else on another artifact, so its locks are dropped. The comparison
        // has to come before currentArtifact is overwritten; a redraw of the same artifact keeps
        // them.
        if (info != currentArtifact) locked.Clear();
        currentArtifact = info;
        goEmpty.Active = info is null;
        foreach (var part in goArtifact) part.Active = info is not null;
        if (info is null) return;
        UpdateBaseInfo(info);
        skillItem.SetInfo(info);
        UpdateLockInfo();
        // Comes after currentArtifact is set, because the cells of the strip read it to tell
        // whether they are chosen.
        contentMyArtifacts.RefreshItemData();
    }

    private void UpdateBaseInfo(ArtifactInfo info)
    {
        var (data, level) = (info.Data, info.Level);
        txtArtifactName.Value = data.Name;
        txtStory.Value = data.Description;
        txtGrade.Value = data.Grade.Name;
        imgArtifactRating.Show(data.Grade.Icon);
        rawArtifactPicture.ShowArtifact(data);
        txtBattlePoint.Value = $"{info.GetBattlePoint()}";
        txtLevel.Value = $"Lv.{level}";
        txtNowExp.Value = $"{level.NowLevelExp}/{level.NowLevelMaxExp}";
        sliNowExp.Value = level.Share(level.NowLevelExp);
        attributes.Show(info.AttrRows());
        goActiveTag.Active = info.IsMain;
        // Follows the same test as BtnIntensify: a full level has to be breached before it can be
        // fed again.
        txtBtnIntensifier.Value = level.IsMaxExp ? "突破" : "吞噬";
        txtEndTime.Host.Active = data.TimeType != TimeType.Always;
        // An artifact without an end also has to stop the countdown that may still run for the one
        // shown before.
        if (txtEndTime.Host.Active)
            txtEndTime.CountDown(() => info.EndTime - Client.System.NowTimeStamp, left => $"剩余{CommonUtil.GetSimpleFormatTime((int)left)}", OnExpired);
        else txtEndTime.StopCountDown();
    }

    private void OnExpired() => Client.Artifact.Check(success =>
    {
        // The board may have been closed while the server was answering.
        if (!success || !this.Exists()) return;
        // The expired copy is no longer owned; with null, SetData goes back to the first of the
        // list.
        currentArtifact = null;
        SetData();
    });

    public void UpdateLockInfo()
    {
        if (currentArtifact is null) return;
        // Comes first because the slots and the number left are both drawn from `locked`: with 5
        // locks owned and 2 in use the text reads x3.
        TalentOffers.OpenUnpaidLocks(locked);
        foreach (var item in talentItems) item.SetInfo(currentArtifact, locked.Contains(item.slotIndex));
        txtTaltentLockNum.Value = $"x{Client.Me.TalentLock.Amount - locked.Count}";
    }

    /// <summary>
    /// Gives slot numbers in ascending order, not the IDs of the talents in them.
    /// </summary>
    public int[] LockTalentIDs() => [.. locked.Order()];

    /// <summary>The talents that a draw would replace.</summary>
    public List<ArtifactSkillData> UnlockTalents() => currentArtifact is not { } info ? []
        : [.. info.Skills.Where((_, slot) => info.IsSkillUnlock(slot) && !locked.Contains(slot)).OfType<ArtifactSkillData>()];

    public void ToggleLock(int slot)
    {
        // Without an artifact the comparison with true fails as well, so the lines below have one.
        if (currentArtifact?.IsSkillUnlock(slot) != true) TextTip.Show("未解锁该天赋，不可使用天赋锁");
        else if (!locked.Remove(slot) && TalentOffers.CheckFreeLock(locked.Count)) locked.Add(slot);
        UpdateLockInfo();
    }

    public void BtnSetMain()
    {
        if (currentArtifact is { IsMain: true }) TextTip.Show("当前神器已激活");
        else currentArtifact?.SetMain(null);
    }

    public void BtnIntensify()
    {
        // An artifact that isn't full is fed, a full one is breached, and a full one on the last
        // level can only be told so.
        if (currentArtifact is not { } info) return;
        if (!info.Level.IsMaxExp) ArtifactIntensifierDialog.Show(info);
        else if (info.Level.IsLastLevel) ArtifactIntensifierDialog.ShowIntensifyTip(ArtifactIntensifyState.AlreadyMaxLevel);
        else ArtifactBreachDialog.Show(info);
    }

    public void BtnResetSkill()
    {
        if (currentArtifact is not { } info) return;
        // One array serves the check, the price and the request, so the draw keeps the slots the
        // price was worked out for, even if the locks change while the question is open.
        var kept = LockTalentIDs();
        switch (info.GetResetSkillStatus(kept))
        {
            case ArtifactResetSkillStatus.IsMat: TextTip.Show("材料神器无法洗炼"); break;
            case ArtifactResetSkillStatus.AllLocked: TextTip.Show("天赋已加锁无法洗炼"); break;
            case ArtifactResetSkillStatus.NoGold: UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？"); break;
            case ArtifactResetSkillStatus.NoLock: NoticeTip.Show(new("天赋锁不足，是否购买天赋锁？", BuyTalentLockDialog.Show)); break;
            default:
                ResetTalentNoticeDialog.Show(UnlockTalents(), info.GetResetCount(kept) * info.ResetSkillCost,
                    () => info.ResetSkill(kept, _ => UI.Dialog.CloseIfOnTop(UIType.Dialog_ResetTalentNotice)));
                break;
        }
    }

    public void BtnDiscardedTalents()
    {
        if (currentArtifact is { } info) info.GetReuseSkill(success =>
        {
            if (success && this.Exists()) DiscardedTalentDialog.Show(info);
        });
    }

    public void BtnShowBuyTalentLock() => BuyTalentLockDialog.Show();

    public void BtnShowRule()
    {
        if (Client.Artifact.GetFunc() is { } func) CommonRuleDialog.Show(func);
    }
}

/// <summary>An artifact of the board's strip. A tap looks at it.</summary>
public class ArtifactBoardSelectItem : ArtifactCell
{
    protected override bool IsChosen => ArtifactBoard.instance?.currentArtifact == info;

    /// <summary>
    /// UpdateInfo also refreshes the strip, which moves the mark from the old cell to this one.
    /// </summary>
    public override void OnPointerClick(PointerEvent e) => ArtifactBoard.instance?.UpdateInfo(info);
}

/// <summary>The main screen's entry to the artifacts.</summary>
public class ArtifactName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Artifact.GetFunc();
    public override NotifyMark? GetNotifyMark() => null;

    /// <summary>
    /// Materials count here too, so a player who has only those gets the board with its empty view.
    /// Without any artifact, a way to get one is shown instead.
    /// </summary>
    public void Show()
    {
        if (Client.Artifact.GetInfoSortByLevel(0).Count > 0) ArtifactBoard.Show();
        else Shortages.Tell(Client.Item.FindItemByType(ItemType.RewardArtifact)?.GetWayInfo.DroppedRewardBoxs.FirstOrDefault(), "当前未获得神器");
    }
}
