namespace GameUI;

using NorPlugin.Focus;

/// <summary>A talk: nothing may interrupt it, neither a question nor the back key.</summary>
public abstract class TalkUI : HelpUI
{
    public override void ShowUI()
    {
        base.ShowUI();
        NoticeTip.Close();
        FocusManager.Ins.BackEnable = false;
    }

    public override void HideUI()
    {
        base.HideUI();
        FocusManager.Ins.BackEnable = true;
    }

    public override void HideUI(BaseUI other)
    {
        base.HideUI(other);
        FocusManager.Ins.BackEnable = true;
    }
}
