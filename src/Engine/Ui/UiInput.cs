namespace Engine;

using System.Numerics;

public enum PointerLook { Arrow, Hand, Caret }

/// <summary>Finds what the pointer is on and tells the elements. Runs once per frame, before any first run or frame step.</summary>
public static class UiInput
{
    /// <summary>Pixels that a press may wander before it is a drag.</summary>
    private static float DragThreshold => 12 * Screen.Height / 1920f;

    /// <summary>A press so soon after a click, at its place, is the same double click.</summary>
    private const double DoubleClickSeconds = 0.4;

    /// <summary>While the pointer rests, what has moved below it is looked for only this often.</summary>
    private const double RestSeconds = 0.1;

    private static readonly List<Canvas> canvases = [];
    private static readonly List<SceneObject> hovered = [];
    private static PointerEvent? press;
    private static SceneObject? downTarget, clickTarget, pressHit, lastClicked;
    private static Vector2 lastClickPlace;
    private static double lastClickTime = double.NegativeInfinity;
    private static Vector2 lastLookPlace;
    private static double lastLookTime = double.NegativeInfinity;

    /// <summary>Off: no element hears of the pointer.</summary>
    public static bool IsEnabled { get => !isDisabled; set => isDisabled = !value; }
    private static bool isDisabled;

    public static SceneObject? Selected { get; private set; }

    /// <summary>What the mouse pointer should look like where it is.</summary>
    public static PointerLook Look { get; private set; }

    public static void Select(SceneObject? o)
    {
        if (ReferenceEquals(o, Selected)) return;
        var old = Selected;
        Selected = o;
        if (old.Exists()) Send<ISelectable>(old, static (s, _) => s.OnDeselected(), null!);
        if (o.Exists()) Send<ISelectable>(o, static (s, _) => s.OnSelected(), null!);
    }

    /// <summary>Whether any element that takes hits is under a point of the screen.</summary>
    public static bool IsOverUi(Vector2 pixel) => HitAt(pixel) is not null;

    /// <summary>A press there would be the second half of a double click. Whoever means another one waits for its end.</summary>
    public static bool IsDoubleClick(Vector2 pixel) =>
        Clock.RealTime - lastClickTime < DoubleClickSeconds && Vector2.Distance(pixel, lastClickPlace) < DragThreshold;

    internal static void Dispatch()
    {
        Input.NextFrame();
        if (isDisabled)
        {
            LetGo();
            Hover(null);
            return;
        }
        bool isResting = Input.Pointer == lastLookPlace && press is null && !Input.IsPointerPressed && Input.Wheel == Vector2.Zero;
        if (isResting && Clock.RealTime - lastLookTime < RestSeconds) return;
        lastLookPlace = Input.Pointer;
        lastLookTime = Clock.RealTime;
        var hit = HitAt(Input.Pointer);
        Hover(hit);
        if (Input.Wheel != Vector2.Zero && hit is not null && Willing<IWheel>(hit, Input.Wheel) is { } wheel)
            Send<IWheel>(wheel, static (h, e) => h.OnWheel(e), new PointerEvent { Position = Input.Pointer, Hit = hit, Wheel = Input.Wheel });
        if (Input.IsPointerPressed) Press(hit);
        if (press is not null) Move(hit);
        if (Input.IsPointerReleased && press is not null) Release(hit);
    }

    /// <summary>Ends a press without a click. Whoever is held must hear that it is over.</summary>
    internal static void LetGo()
    {
        if (press is not null) Release(null);
    }

    private static void Press(SceneObject? hit)
    {
        press = new PointerEvent
        {
            Position = Input.Pointer,
            PressPosition = Input.Pointer,
            Hit = hit,
            Camera = hit?.GetAbove<Canvas>()?.Camera,
        };
        downTarget = clickTarget = null;
        pressHit = hit;
        if (hit is null)
        {
            Select(null);
            return;
        }
        downTarget = NearestHandler<IPointerDown>(hit);
        clickTarget = NearestHandler<IPointerClick>(hit);
        // The second half of a double click isn't meant for what the first has brought under the pointer.
        bool takesBoth = ReferenceEquals(clickTarget, lastClicked) && clickTarget?.Get<Button>() is not { once: true };
        if (!takesBoth && IsDoubleClick(Input.Pointer)) clickTarget = null;
        press.Pressed = downTarget ?? clickTarget;
        press.Dragged = NearestHandler<IDrag>(hit);
        for (var o = press.Dragged; o is not null; o = o.Parent) o.Get<ScrollView>()?.Stop();
        Select(NearestHandler<ISelectable>(hit));
        if (downTarget is not null) Send<IPointerDown>(downTarget, static (h, e) => h.OnPointerDown(e), press);
        downTarget ??= NearestHandler<IPointerUp>(hit);
    }

    private static void Move(SceneObject? hit)
    {
        var e = press!;
        e.Hit = hit;
        e.Delta = Input.Pointer - e.Position;
        e.Position = Input.Pointer;
        if (!e.Dragged.Exists()) return;
        float way = Vector2.Distance(e.Position, e.PressPosition);
        if (!e.IsDragging && way > DragThreshold)
        {
            // A list that scrolls the other way leaves the drag to those around it. When nobody wants it, a slip is still a tap.
            var willing = pressHit.Exists() ? Willing<IDrag>(pressHit, e.Position - e.PressPosition) : null;
            if (willing is null && way < DragThreshold * 4) return;
            e.Dragged = willing ?? e.Dragged;
            e.IsDragging = true;
            Send<IDragBegin>(e.Dragged, static (h, ev) => h.OnDragBegin(ev), e);
        }
        if (e.IsDragging && e.Delta != Vector2.Zero) Send<IDrag>(e.Dragged, static (h, ev) => h.OnDrag(ev), e);
    }

    private static void Release(SceneObject? hit)
    {
        var e = press!;
        press = null;
        if (downTarget.Exists()) Send<IPointerUp>(downTarget, static (h, ev) => h.OnPointerUp(ev), e);
        if (!e.IsDragging && clickTarget.Exists() && hit is not null && ReferenceEquals(NearestHandler<IPointerClick>(hit), clickTarget))
        {
            lastClicked = clickTarget;
            lastClickPlace = e.Position;
            lastClickTime = Clock.RealTime;
            Send<IPointerClick>(clickTarget, static (h, ev) => h.OnPointerClick(ev), e);
        }
        if (!e.IsDragging) return;
        if (hit is not null && NearestHandler<IDrop>(hit) is { } drop) Send<IDrop>(drop, static (h, ev) => h.OnDrop(ev), e);
        if (e.Dragged.Exists()) Send<IDragEnd>(e.Dragged, static (h, ev) => h.OnDragEnd(ev), e);
    }

    private static PointerLook LookOver(SceneObject? hit)
    {
        // Larger ones are grounds that close a dialog or swallow clicks.
        const float LargestControl = 1080 * 400;
        if (hit is null || Button.IsBlocked(hit)) return PointerLook.Arrow;
        if (hit.GetAbove<InputField>() is { Interactable: true }) return PointerLook.Caret;
        return NearestHandler<IPointerClick>(hit) is { Rect: { } rect } control && rect.Width * rect.Height < LargestControl
            && control.Get<Button>() is not { Interactable: false } ? PointerLook.Hand : PointerLook.Arrow;
    }

    private static void Hover(SceneObject? hit)
    {
        Look = LookOver(hit);
        for (int i = hovered.Count - 1; i >= 0; i--)
        {
            var o = hovered[i];
            if (o.Exists() && hit is not null && hit.IsWithin(o)) continue;
            hovered.RemoveAt(i);
            if (o.Exists()) Send<IPointerExit>(o, static (h, e) => h.OnPointerExit(e), press ?? new PointerEvent { Position = Input.Pointer });
        }
        for (var o = hit; o is not null; o = o.Parent)
        {
            if (hovered.Contains(o)) continue;
            hovered.Add(o);
            Send<IPointerEnter>(o, static (h, e) => h.OnPointerEnter(e), press ?? new PointerEvent { Position = Input.Pointer, Hit = hit });
        }
    }

    private static SceneObject? NearestHandler<T>(SceneObject from) where T : class
    {
        for (SceneObject? o = from; o is not null; o = o.Parent)
            foreach (var c in o.components)
                if (c is T && c.IsEnabled && c.Exists() && c is not ISometimesDeaf { IsDeaf: true }) return o;
        return null;
    }

    /// <summary>Who hears of a click on an element: itself or the nearest around it; null where nobody does.</summary>
    public static SceneObject? ClickTaker(SceneObject element) => NearestHandler<IPointerClick>(element);

    /// <summary>The nearest handler that can do something with a move in this direction.</summary>
    private static SceneObject? Willing<T>(SceneObject from, Vector2 direction) where T : class
    {
        for (var o = NearestHandler<T>(from); o is not null; o = o.Parent is null ? null : NearestHandler<T>(o.Parent))
            if (o.Get<ScrollView>() is not { IsEnabled: true } view || view.Wants(direction)) return o;
        return null;
    }

    /// <summary>Tells every enabled component of an object that listens for this.</summary>
    private static void Send<T>(SceneObject o, Action<T, PointerEvent> call, PointerEvent e) where T : class
    {
        for (int i = 0; i < o.components.Count; i++)
        {
            var c = o.components[i];
            if (c is not T handler || !c.IsEnabled || !c.Exists()) continue;
            try { call(handler, e); }
            catch (Exception x) { Log.Exception(x, c); }
        }
    }

    /// <summary>A click on an object without a pointer: keys and tests use it.</summary>
    public static void Click(SceneObject o)
    {
        var e = new PointerEvent { Hit = o, Pressed = o, Camera = o.GetAbove<Canvas>()?.Camera };
        if (e.Camera is { } camera && o.Rect is not null) e.Position = e.PressPosition = camera.WorldToScreen(o.Middle()).AsVector2();
        Send<IPointerClick>(o, static (h, ev) => h.OnPointerClick(ev), e);
    }

    /// <summary>The topmost element that takes hits under a point of the screen.</summary>
    public static SceneObject? HitAt(Vector2 pixel)
    {
        canvases.Clear();
        foreach (var canvas in Canvas.Enabled)
            if (canvas.takesPointer && canvas.OwnsOrder) canvases.Add(canvas);
        // Later canvases of one order lie above earlier ones, as they are drawn.
        canvases.Sort(static (a, b) => CanvasOrder.Compare(b, a));
        foreach (var canvas in canvases)
        {
            if (canvas.Camera is not { } camera) continue;
            var world = camera.ScreenToUi(pixel);
            if (IsOpen(canvas.Host, world, out bool takes) && HitBelow(canvas.Host, canvas, world, pixel, camera, takes) is { } hit) return hit;
        }
        return null;
    }

    /// <summary>What stands above an inner canvas counts for it too: masks, and groups that let the pointer through.</summary>
    private static bool IsOpen(SceneObject o, Vector3 world, out bool takes)
    {
        takes = true;
        bool isDecided = false;
        for (var at = o.Parent; at is not null; at = at.Parent)
        {
            if (at.Get<Mask>() is { IsEnabled: true } mask && !mask.Contains(world)) return false;
            if (isDecided || at.Get<CanvasGroup>() is not { IsEnabled: true } group) continue;
            takes &= group.blocksPointer;
            isDecided = group.ignoresParents;
        }
        return true;
    }

    private static SceneObject? HitBelow(SceneObject o, Canvas canvas, Vector3 world, Vector2 pixel, Camera camera, bool takes)
    {
        if (!o.Active || o.Rect is null) return null;
        Graphic? graphic = null;
        bool isOpen = true;
        foreach (var c in o.components)
        {
            switch (c)
            {
                case Graphic g: graphic ??= g; break;
                case Canvas inner when inner != canvas && (inner.overridesSorting || !inner.IsEnabled): return null;
                case CanvasGroup { IsEnabled: true } group: takes = group.blocksPointer && (takes || group.ignoresParents); break;
                case Mask { IsEnabled: true } mask: isOpen = mask.Contains(world); break;
            }
        }
        for (int i = isOpen ? o.children.Count - 1 : -1; i >= 0; i--)
            if (HitBelow(o.children[i], canvas, world, pixel, camera, takes) is { } hit) return hit;
        if (!takes || graphic is not { takesPointer: true, IsEnabled: true } || !o.Rect.Contains(world)) return null;
        foreach (var c in o.components)
            if (c is IHitFilter filter && c.IsEnabled && !filter.IsHit(pixel, camera)) return null;
        return o;
    }

    internal static void Reset()
    {
        press = null;
        downTarget = clickTarget = pressHit = lastClicked = Selected = null;
        lastClickTime = lastLookTime = double.NegativeInfinity;
        Look = PointerLook.Arrow;
        hovered.Clear();
        canvases.Clear();
        isDisabled = false;
        Input.Reset();
    }
}
