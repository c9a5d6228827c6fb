namespace GameUI;

using Engine;
using GameClient;

/// <summary>Announces newly opened functions one after another.</summary>
public class NewFuncTipDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_NewFuncTip, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/NewFuncTipDialog"])
    {
        Turn = NewsTurn.Function,
    };
    private static List<SystemFunc>? showNewFuncList;

    public Text labName, labDescribe;
    public Image sprIcon;
    [Own] public UIEffectDialog? uiEffect;
    [State] private bool isPlayEffect;

    /// <summary>The functions to announce. Callers add theirs and then call <see cref="Show"/>.</summary>
    public static List<SystemFunc> ShowNewFuncList => showNewFuncList ??= [];

    public static void Show() => UI.Dialog.ShowUI<NewFuncTipDialog>(ThisInfo);

    protected override void OnDisabled() => isPlayEffect = false;

    public override void SetData()
    {
        if (ShowNewFuncList.FirstOrDefault() is not { } func)
        {
            // Opened again by a step back, when all had been told.
            UI.Dialog.AfterChange(UI.Dialog.CloseUI);
            return;
        }
        if (isPlayEffect && uiEffect.Exists()) uiEffect.PlayUIAnimation(UIEffectDialog.UIAnimationType.OpenDialog);
        isPlayEffect = true;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Show_Func_Tip);
        labName.Value = func.DisplayName + "已解锁！";
        // The second sentence tells when it opens.
        labDescribe.Value = func.Description.Split('。')[0];
        sprIcon.Sprite = AtlasManager.GetSprite(func.Icon);
    }

    /// <summary>The next function, or the end.</summary>
    public void CloseButton()
    {
        if (ShowNewFuncList.Count > 1)
        {
            ShowNewFuncList.RemoveAt(0);
            SetData();
        }
        else UI.Dialog.CloseUI();
    }

    // However the dialog goes, what it showed has been told.
    public override void HideUI()
    {
        if (ShowNewFuncList.Count > 0) ShowNewFuncList.RemoveAt(0);
        base.HideUI();
    }
}
