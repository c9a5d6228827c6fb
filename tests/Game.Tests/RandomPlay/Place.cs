namespace Tests.RandomPlay;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>Where the player is, and what he can press there.</summary>
internal static class Place
{
    /// <summary>The topmost screen; a question counts as one, and a finger that shows the way doesn't.</summary>
    public static UIType Top =>
        NoticeTip.TipDatas.Count > 0 ? UIType.Tip_Notice
        : UI.Help.CurrentHelp is not (UIType.None or UIType.Help_FingerTip) ? UI.Help.CurrentHelp
        : UI.Load.CurrentLoad != UIType.None ? UI.Load.CurrentLoad
        : UI.Dialog.CurrentDialog != UIType.None ? UI.Dialog.CurrentDialog
        : UI.Dialog.CurrentMenu;

    public static bool IsHome => Top == UIType.Dialog_MainMenu_Main;

    public static bool IsFight =>
        Client.Inited && !LoadingBar.IsShowing
            && (Client.Game.MapInfo is not (null or CampaignInfo) || Top is UIType.Menu_AdventurePlay or UIType.Menu_FightBoss);

    /// <summary>Something is up that goes by itself.</summary>
    public static bool IsBusy => !UiInput.IsEnabled || WaitingTip.IsUp || Top is UIType.Load_LoadingBar or UIType.Load_LoadingCloud or UIType.Help_Sheild;

    /// <summary>What a player would take for a control, but for the menus and dialogs below the topmost.</summary>
    public static IEnumerable<SceneObject> Controls => ShownElements.All.Where(element => IsControl(element) && !IsBelowDialog(element));

    /// <summary>Where a control can be pressed. The darkness around a dialog has the dialog in its middle, so a corner is tried too.</summary>
    public static Vector2? Reach(SceneObject control)
    {
        if (ShownElements.Middle(control) is not { } middle) return null;
        if (Hits(middle)) return middle;
        Span<Vector3> corners = stackalloc Vector3[4];
        control.Rect!.GetCorners(corners);
        var corner = control.GetAbove<Canvas>()!.Camera!.WorldToScreen(Vector3.Lerp(corners[0], corners[2], 0.02f));
        return Hits(new(corner.X, corner.Y)) ? new(corner.X, corner.Y) : null;

        bool Hits(Vector2 point) => IsOnScreen(point) && ControlAt(point) == control;
    }

    private static bool IsBelowDialog(SceneObject element) =>
        element.GetAbove<ModDialog>() is not null && element.GetAbove<FocusRoot>()?.PriorityLevel < UI.Dialog.CurrentStack.DialogList.Count;

    private static SceneObject? ControlAt(Vector2 point)
    {
        var hit = UiInput.HitAt(point);
        while (hit is not null && !IsControl(hit)) hit = hit.Parent;
        return hit;
    }

    private static bool IsControl(SceneObject element) => element.Get<IPointerClick>() is not null || element.Get<IPointerDown>() is not null;

    private static bool IsOnScreen(Vector2 point) => point is { X: > 0, Y: > 0 } && point.X < Screen.Width && point.Y < Screen.Height;

    public static string Says(SceneObject control) => control.AllBelow<Text>().FirstOrDefault()?.Value ?? control.Name;

    public static string NameOf(SceneObject control) => $"{control.Parent?.Name}/{control.Name}";
}
