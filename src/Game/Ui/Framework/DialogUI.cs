/*
 * Passes a dialog's show, hide, pause and resume on to the dialog layer by the part names in Info,
 * which must therefore be set before any of these calls.
 */
namespace GameUI;

using Engine;

/// <summary>A menu or dialog; see <see cref="ModDialog"/>.</summary>
public abstract class DialogUI : BaseUI
{
    public override void ShowUI() => UI.Dialog.ShowItem(Info.ItemNames);

    /// <inheritdoc cref="ModDialog.CloseIfOnTop"/>
    public void CloseIfOnTop() => UI.Dialog.CloseIfOnTop(Info.Type);

    public override void HideUI()
    {
        UI.Dialog.HideItem(Info.ItemNames);
        if (!Info.IsNotCloseClear) UI.Dialog.ClearUI(Info);
    }

    public override void PauseUI()
    {
        base.PauseUI();
        UI.Dialog.PauseItem(Info.ItemNames, Host.Parent!);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        UI.Dialog.ResumeItem(Info.ItemNames, Host.Parent!);
    }

    public override void OnShow<T>(IReadOnlyList<BaseItem> parts, Action<T>? onDone)
    {
        base.OnShow(parts, onDone);
        // A screen may have closed itself while it was filled.
        if (State == StateEnum.Hide) return;
        for (int i = 0; i < parts.Count; i++)
        {
            // Screens share parts, so one may still hang under another screen's parent and has to
            // be brought here.
            parts[i].Host.SetParentAndResetArgs(Host.Parent!);
            // Counted up from 0 so that siblings follow the list: three parts get 0, 1 and 2.
            parts[i].Host.SiblingIndex = i;
        }
    }
}
