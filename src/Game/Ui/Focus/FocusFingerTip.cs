namespace GameUI;

using System.Numerics;
using Engine;
using NorPlugin.Focus;

/// <summary>The mark on the focused element.</summary>
public class FocusFingerTip : FocusUI
{
    private const float Speed = 15;

    public const string ITEM_NAME = "UI/Focus/FocusFingerTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Focus_FingerTip, [ITEM_NAME]);

    public SceneObject traContent;
    private FocusItem? _item;

    public static void Show(FocusItem item) => UI.Focus.ShowUI<FocusFingerTip>(ThisInfo, mark => mark.SetData(item));

    public void SetData(FocusItem item)
    {
        Host.Active = true;
        _item = item;
    }

    protected override void OnFrame()
    {
        if (!_item.Exists() || !_item.Host.ActiveInTree)
        {
            UI.Focus.CloseUI();
            return;
        }
        // The first time it jumps there, later it glides.
        var target = _item.GetFocusPos(ignorePos: false);
        float share = _item.UseLerpEffect ? MathF.Min(1, Speed * Clock.RealDelta) : 1;
        _item.UseLerpEffect = true;
        traContent.Position = Vector3.Lerp(traContent.Position, target, share) with { Z = 0 };
    }
}
