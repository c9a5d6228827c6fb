namespace GameUI;

using Engine;
using GameClient;

/// <summary>An artifact's values at one moment.</summary>
public class ArtifactPropInfo(ArtifactInfo info)
{
    public ArtifactData Data { get; } = info.Data;
    public readonly int lv = info.Level, hp = (int)info.Attr.Life, at = (int)info.Attr.Attack, df = (int)info.Attr.Armor;
}

/// <summary>What a breach has brought, or that it has failed.</summary>
public class ArtifactResultDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArtifactResult, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Artifact/ArtifactResultDialog"]);

    public Text txtTitle;
    public RawImage rawPicture;

    /// <summary>The splendour of a success.</summary>
    public SceneObject goSuccessEffect;
    public ArtifactValueGroup lvGroup, hpGroup, atGroup, matGroup, dfGroup, mdfGroup;

    /// <param name="newInfo">Null after a failure.</param>
    public static void Show(ArtifactPropInfo oldInfo, ArtifactPropInfo? newInfo) =>
        UI.Dialog.ShowWith<ArtifactResultDialog>(ThisInfo, dialog => dialog.SetData(oldInfo, newInfo));

    public void SetData(ArtifactPropInfo oldInfo, ArtifactPropInfo? newInfo)
    {
        txtTitle.Value = newInfo is null ? "突破失败" : "突破成功";
        goSuccessEffect.Active = newInfo is not null;
        rawPicture.ShowArtifact(oldInfo.Data);
        UIGrey.SetGreyMaterail(rawPicture, newInfo is null);
        lvGroup.Show(oldInfo.lv, newInfo?.lv);
        hpGroup.Show(oldInfo.hp, newInfo?.hp);
        atGroup.Show(oldInfo.at, newInfo?.at);
        matGroup.Show(oldInfo.at, newInfo?.at);
        dfGroup.Show(oldInfo.df, newInfo?.df);
        mdfGroup.Show(oldInfo.df, newInfo?.df);
    }
}

/// <summary>A value that counts up to what it has become.</summary>
[UiElement]
public class ArtifactValueGroup : Component
{
    private const int Frames = 30;

    public Text txtOld, successNew;

    /// <summary>The arrow and the new value.</summary>
    public SceneObject successGroup;
    [State] private int nowValue, newValue, step;

    /// <param name="newVal">Null when it stays as it is.</param>
    public void Show(int oldVal, int? newVal)
    {
        successGroup.Active = newVal is not null;
        nowValue = oldVal;
        newValue = newVal ?? oldVal;
        step = (newValue - oldVal) / Frames + 1;
        txtOld.Value = successNew.Value = $"{oldVal}";
    }

    protected override void OnFrame()
    {
        if (nowValue >= newValue) return;
        nowValue = Math.Min(newValue, nowValue + step);
        successNew.Value = $"{nowValue}";
    }
}
