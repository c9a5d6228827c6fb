namespace GameUI;

using Engine;

/// <summary>An area that can't be seen and hands on what the pointer does there; and taps without a pointer.</summary>
public class HelpOnClick : Graphic, IPointerClick, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    private const float RayLength = 1000;

    public Action? ActClick, ActPress, ActRelease, ActEnter, ActExit;

    public override Texture? Texture => null;
    protected override void Fill(UiMesh mesh) { }

    public void Clear() => ActClick = ActPress = ActRelease = ActEnter = ActExit = null;

    public void OnPointerClick(PointerEvent e) => ActClick?.Invoke();
    public void OnPointerDown(PointerEvent e) => ActPress?.Invoke();
    public void OnPointerUp(PointerEvent e) => ActRelease?.Invoke();
    public void OnPointerEnter(PointerEvent e) => ActEnter?.Invoke();
    public void OnPointerExit(PointerEvent e) => ActExit?.Invoke();

    /// <summary>Taps an element, or enters a building of the city.</summary>
    public static void SendOnClick(SceneObject? target)
    {
        if (!target.Exists())
        {
            Log.Error("The target of a click is missing");
            return;
        }
        UiInput.Click(target);
        int city = LayerNames.Find("13_MenuBGScene");
        if (target.Layer != city) return;
        // A building may stand behind another one, so it is asked itself before whatever lies in front.
        var entry = target.Get<BackGroundRayCast>();
        if (entry is null && Physics.Raycast(new Ray(target.Position with { Z = 0 }, System.Numerics.Vector3.UnitZ), RayLength, 1 << city, out var hit))
            entry = hit.Object.Get<BackGroundRayCast>();
        entry?.Enter();
    }

    public static void SendOnPress(SceneObject target) => Send<IPointerDown>(target, static (c, e) => c.OnPointerDown(e));
    public static void SendOnRelease(SceneObject target) => Send<IPointerUp>(target, static (c, e) => c.OnPointerUp(e));
    public static void SendEnter(SceneObject target) => Send<IPointerEnter>(target, static (c, e) => c.OnPointerEnter(e));
    public static void SendExit(SceneObject target) => Send<IPointerExit>(target, static (c, e) => c.OnPointerExit(e));

    private static void Send<T>(SceneObject target, Action<T, PointerEvent> call)
    {
        var e = new PointerEvent();
        foreach (var c in target.Components.ToArray())
            if (c is T handler && c.IsEnabled) call(handler, e);
    }
}
