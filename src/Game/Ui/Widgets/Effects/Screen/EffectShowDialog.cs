namespace GameUI;

using Engine;

/// <summary>Plays one effect over the whole screen, which takes no taps meanwhile, and goes away by itself.</summary>
public class EffectShowDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/EffectShowDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EffectShowDialog, [UIItemName.DIALOG_BACKGROUND_NOCLICK_Trans, ITEM_NAME]);

    public SceneObject Pos;
    public Action? OnEffectFinsh;
    [State] private SceneObject? EffGameObj;

    public static EffectShowDialog? Instance => Newest.Of<EffectShowDialog>();

    /// <summary>Does nothing, and calls nobody back, while another effect is shown.</summary>
    public static void Show(SceneObject? effect, float time, Action? onDone)
    {
        if (UI.Dialog.CurrentDialog != UIType.Dialog_EffectShowDialog)
            UI.Dialog.ShowUI<EffectShowDialog>(ThisInfo, dialog => dialog.SetData(effect, onDone, time));
    }

    /// <summary>A step back opens it without an effect; it goes at once.</summary>
    public override void SetData()
    {
        base.SetData();
        if (!this.IsDelayed(nameof(CloseEffect))) this.Delay(CloseEffect, 0);
    }

    public void SetData(SceneObject? effect, Action? onDone, float time)
    {
        OnEffectFinsh = onDone;
        if (EffGameObj.Exists()) EffGameObj.Destroy();
        EffGameObj = effect is null ? null : UI.Ins.CopyGameObject(Pos, effect);
        if (EffGameObj is not null) EffGameObj.Active = true;
        this.CancelDelay(nameof(CloseEffect));
        this.Delay(CloseEffect, effect is null ? 0 : time);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // What opened over it has outlived the effect.
        if (!this.IsDelayed(nameof(CloseEffect))) this.Delay(CloseEffect, 0);
    }

    public void CloseEffect()
    {
        EffGameObj.SetShown(false);
        var done = OnEffectFinsh;
        OnEffectFinsh = null;
        UI.Dialog.CloseIfOnTop(UIType.Dialog_EffectShowDialog);
        done?.Invoke();
    }
}
