namespace GameUI;

using GameClient;

/// <summary>For developers: a menu with a large picture, and the parts that its panels are usually made of.</summary>
public class GalleryStage : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_GalleryStage, "UI/Gallery/GalleryStage");

    public ChestBar chests;
    public RewardRow rewards;
    public ValueTable values, growth;
    public BeforeAfter levels;
    public LoopListContent board;

    public override void SetData()
    {
        chests.Show(9, [(3, true), (7, false), (15, false), (30, false)], index => TextTip.Show($"第{index + 1}个宝箱"));
        rewards.Show(Gallery.Rewards(8));
        values.Show([("攻击", "48620"), ("生命", "392150"), ("护甲", "12840"), ("暴击", "24.5%"), ("命中", "96.0%"), ("吸血", "8.0%")]);
        levels.Show([("生命", "818", "893"), ("护甲", "106", "106")]);
        growth.Show([("生命", "5860", "7420"), ("攻击", "742", "936")]);
        board.setData([.. Gallery.Ranks()]);
    }

    public void Clear() => board.setData([]);

    public void ShowDialog() => UI.Dialog.ShowUI<GalleryDialog>(GalleryDialog.ThisInfo);
}

/// <summary>For developers: a dialog that takes its size from its content.</summary>
public class GalleryDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Gallery, [UIItemName.DIALOG_BACKGROUND, "UI/Gallery/GalleryDialog"]);
}
