namespace GameUI;

using Engine;
using GameClient;

/// <summary>Tells of a hero or an enemy while his icon is held. The icon closes it again.</summary>
public class HeroInfoTipDialog : DialogUI
{
    /// <summary>How far the box may go to either side in the world, upright and on television, so that it stays on the screen.</summary>
    private const float Margin = 0.21f, TvMargin = 1.15f;

    /// <summary>Above this height in the world there is no room over the icon, and the box hangs below it.</summary>
    private const float High = 0.2f;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroInfoTip, ["UI/Dialog/Misc/HeroInfoTipDialog"]);

    public Image sprIcon, sprFrame, sprCareer;
    public Text labDescribe, labLevel, labName, txtTag;
    public SceneObject pos, above, below, box;

    public static void Show(EnemyDef ShowTipEnemyDef, SceneObject ShowTipInfoPos) =>
        UI.Dialog.ShowUI<HeroInfoTipDialog>(ThisInfo, tip => tip.SetData(ShowTipEnemyDef, ShowTipInfoPos));

    /// <summary>Leaves alone whatever else has come up since.</summary>
    public static void Close() => UI.Dialog.AfterChange(() =>
    {
        if (UI.Dialog.CurrentDialog == ThisInfo.Type) UI.Dialog.CloseUI();
    });

    public void SetData(EnemyDef _data, SceneObject _pos)
    {
        if (_data.HeroData?.Data is not { } row) return;
        var limit = Client.Config.IsTVMode ? TvMargin : Margin;
        pos.Position = _pos.Position with { X = Math.Clamp(_pos.Position.X, -limit, limit) };
        box.SetParentAndResetArgs(_pos.Position.Y > High ? below : above);
        var icon = _data.GetIcon();
        sprIcon.Show(icon.Content);
        sprFrame.Show(icon.Frame);
        sprCareer.Show(row.Career?.Icon);
        labLevel.Value = $"Lv.{icon.Level}";
        labDescribe.Value = row.Story;
        labName.Value = row.Name + icon.RatingSuffix;
        txtTag.Value = _data.BossTag;
    }
}
