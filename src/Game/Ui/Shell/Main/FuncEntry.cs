namespace GameUI;

using Engine;
using GameClient;

/// <summary>An entry for a function by its name, as long as the function has no entry class of its own.</summary>
public class FuncEntry : FunctionName
{
    public string func = "";
    public Text? txtDescription;

    public override SystemFunc? GetSystemFunc() => Client.FuncMgr.GetFunc(func);
    public override NotifyMark? GetNotifyMark() => null;

    protected override void OnCreated()
    {
        base.OnCreated();
        txtDescription.SetText(GetSystemFunc()?.Description ?? "");
    }

    public void Show() => TextTip.Show("功能暂未开放");
}

/// <summary>A click says that the function isn't there yet.</summary>
public class FuncNotOpenTip : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => TextTip.Show("功能暂未开放");
}
