/*
 * Lets the player choose which artifacts another one eats, and shows what that brings and costs.
 * SetData gets an intensifier for the target and lists the food; a tap on a cell goes through
 * Toggle to the intensifier, which holds the picks, and UpdateData redraws from it. BtnIntensifier
 * checks and asks where needed, and DoIntensifier sends the request, then refreshes the board
 * beneath and closes.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets an artifact eat others.</summary>
public class ArtifactIntensifierDialog : DialogUI
{
    /// <summary>Artifacts of this grade and better aren't eaten without a question.</summary>
    private const int PreciousGrade = 2;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArtifactIntensifier,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Artifact/ArtifactIntensifierDialog"]);

    public static ArtifactIntensifierDialog? instance => Newest.Of<ArtifactIntensifierDialog>();

    public RawImage rawPicture;
    public LoopListContent scrollContent;
    public Slider sliCurrent, sliAfter;
    public Text txtProgress, txtLevel, txtCost;
    public SceneObject goEmpty;

    private ArtifactInfo? currentArtifact;
    private ArtifactIntensifier? intensifier;

    public static void Show(ArtifactInfo currentArtifact) =>
        UI.Dialog.ShowWith<ArtifactIntensifierDialog>(ThisInfo, dialog => dialog.currentArtifact = currentArtifact);

    public override void SetData()
    {
        currentArtifact ??= Client.Me.Artifact;
        if (currentArtifact is null) return;
        intensifier = currentArtifact.GetIntensifier();
        rawPicture.ShowArtifact(currentArtifact.Data);
        // Materials come first, then the lowest grades with the least experience. The target and
        // the main one are left out, so neither can be eaten from here.
        var food = Client.Artifact.GetInfoSortByMat(false).FindAll(info => info != currentArtifact && !info.IsMain);
        goEmpty.Active = food.Count == 0;
        scrollContent.setData([.. food]);
        UpdateData();
    }

    public void UpdateData()
    {
        if (currentArtifact is not { Level: var level } || intensifier is null) return;
        // Adds up the picks without a cap: 80 of 100 with picks worth 50 reads 130/100, while
        // TotalGold counts only what fits.
        var after = level.NowLevelExp + CanGetExp();
        txtProgress.Value = $"{after}/{level.NowLevelMaxExp}";
        txtLevel.Value = $"{level}";
        txtCost.Value = $"x{intensifier.TotalGold}";
        sliCurrent.Value = level.Share(level.NowLevelExp);
        sliAfter.Value = level.Share(after);
    }

    public int CanGetExp() => intensifier?.MatList.Sum(mat => mat.ExpConvert) ?? 0;
    public bool IsUsing(ArtifactInfo item) => intensifier?.MatList.Contains(item) == true;

    /// <summary>The last one that is taken may overfill the level.</summary>
    public void Toggle(ArtifactInfo item)
    {
        if (intensifier is null) return;
        if (IsUsing(item)) ShowIntensifyTip(intensifier.RemoveMat(item));
        else if (intensifier.NowLevel.IsMaxExp) TextTip.Show("可容纳经验值已满");
        else ShowIntensifyTip(intensifier.AddMat(item));
        UpdateData();
    }

    /// <summary>
    /// OK has no case, so a pick that went well passes without a message.
    /// </summary>
    public static void ShowIntensifyTip(ArtifactIntensifyState state)
    {
        switch (state)
        {
            case ArtifactIntensifyState.TargetIsMat: TextTip.Show("铸造目标是材料"); break;
            case ArtifactIntensifyState.AlreadyMaxLevel: TextTip.Show("神器已强化至满级，无法继续铸造"); break;
            case ArtifactIntensifyState.NoMat: TextTip.Show("尚未添加任何洗炼材料"); break;
            case ArtifactIntensifyState.MatAlreadyUse: TextTip.Show("材料已经在使用了"); break;
            case ArtifactIntensifyState.MatNotUsed: TextTip.Show("材料不在使用列表"); break;
            case ArtifactIntensifyState.MatCanNotUse: TextTip.Show("不能用铸造目标作为材料"); break;
            case ArtifactIntensifyState.ExpFull: TextTip.Show("当前神器需要突破后才能继续铸造"); break;
            case ArtifactIntensifyState.NoGold: UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？"); break;
            case ArtifactIntensifyState.Fail: TextTip.Show("未知错误"); break;
        }
    }

    public void BtnIntensifier()
    {
        if (currentArtifact is null || intensifier is null) return;
        // For a full level GetIntensifyState would answer AlreadyMaxLevel; testing it here first
        // tells the player that a breach is needed.
        var state = currentArtifact.Level.IsMaxExp ? ArtifactIntensifyState.ExpFull : intensifier.GetIntensifyState();
        // Smaller grades are better, so grades up to 2 raise the question. Materials never do,
        // whatever their grade.
        if (state != ArtifactIntensifyState.OK) ShowIntensifyTip(state);
        else if (intensifier.MatList.Exists(mat => mat.Data is { IsMat: false, Grade.Grade: <= PreciousGrade }))
            NoticeTip.Warn(new("铸造材料中包含高品质神器，是否确定？", DoIntensifier));
        else DoIntensifier();
    }

    public void DoIntensifier() => intensifier?.Intensify(state =>
    {
        if (state != ArtifactIntensifyState.OK) return;
        // The board doesn't listen for Artifact_Intensify, so it has to be told here, or it would
        // go on showing the old level and the eaten copies.
        ArtifactBoard.instance?.SetData();
        CloseIfOnTop();
    });
}

/// <summary>An artifact that can be eaten. A tap picks it, or puts it back.</summary>
public class ArtifactBoardEatItem : ArtifactCell
{
    protected override bool IsChosen => ArtifactIntensifierDialog.instance?.IsUsing(info) == true;

    public override void OnPointerClick(PointerEvent e)
    {
        ArtifactIntensifierDialog.instance?.Toggle(info);
        // Toggle redraws the totals but not the list, so the cell has to renew its own mark.
        RefreshData();
    }
}
