namespace GameUI;

using GameClient;

/// <summary>The way from the main screen to the live streams.</summary>
public class AnchorName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => null;
    public override NotifyMark? GetNotifyMark() => null;
    public void Show() => Client.Anchor.ShowAnchor();
}
