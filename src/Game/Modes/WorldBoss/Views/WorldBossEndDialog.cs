namespace GameUI;

/// <summary>Says that the field has closed, and how its rewards come.</summary>
public class WorldBossEndDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossEndDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_WorldBossEnd, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME]);

    public static void Show() => UI.Dialog.ShowUI<WorldBossEndDialog>(ThisInfo);
}
