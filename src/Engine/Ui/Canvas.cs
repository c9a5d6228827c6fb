namespace Engine;

using System.Numerics;

/// <summary>
/// A plane of interface elements. The outermost canvas stands in front of the interface camera and is as large as the screen
/// in design pixels; canvases inside it only give their elements an order of their own.
/// </summary>
[UiElement]
public sealed class Canvas : Component
{
    private static List<Canvas>? all;

    /// <summary>Higher is drawn later and hit first. Counts for an inner canvas only when <see cref="overridesSorting"/> is set.</summary>
    public int sortingOrder;
    public int sortingLayer;
    public bool overridesSorting;
    public bool takesPointer = true;

    /// <summary>The design size. The side that fits tighter decides, so that the design is always seen whole.</summary>
    public Vector2 designSize = new(1080, 1920);

    [Own] public Camera? camera;

    public static IReadOnlyList<Canvas> All => Enabled;
    internal static List<Canvas> Enabled => all ??= [];

    /// <summary>World units per design pixel of the outermost canvas.</summary>
    public float Factor { get; private set; } = 1;

    public Canvas? Outer => Host.Parent?.GetAbove<Canvas>();
    public bool IsRoot => Outer is null;

    /// <summary>Drawn and hit at a place of its own; any other inner canvas is part of the one around it.</summary>
    public bool OwnsOrder => overridesSorting || IsRoot;

    public Canvas Root
    {
        get
        {
            var at = this;
            while (at.Outer is { } outer) at = outer;
            return at;
        }
    }

    /// <summary>The camera that shows this canvas.</summary>
    public Camera? Camera => camera.Exists() ? camera : Outer?.Camera ?? UiCamera;

    /// <summary>The camera of the interface, found by its tag.</summary>
    public static Camera? UiCamera => Engine.Camera.Find("UICamera");

    public int Order => OwnsOrder ? sortingOrder : Outer!.Order;
    public int SortingLayer => OwnsOrder ? sortingLayer : Outer!.SortingLayer;

    protected internal override void OnCreated() => Host.AddRect();

    protected internal override void OnEnabled()
    {
        (all ??= []).Add(this);
        Fit();
        Screen.Resized += Fit;
    }

    protected internal override void OnDisabled()
    {
        all?.Remove(this);
        Screen.Resized -= Fit;
    }

    /// <summary>Takes the size of the screen. Done by itself when the window changes.</summary>
    public void Fit()
    {
        if (!IsRoot || Camera is not { orthographic: true } cam) return;
        float high = cam.orthographicSize * 2, wide = high * cam.Aspect;
        Factor = MathF.Min(high / designSize.Y, wide / designSize.X);
        Host.LocalScale = new Vector3(Factor);
        var rect = Host.Rect!;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
        rect.SizeOffset = new Vector2(wide, high) / Factor;
    }
}

/// <summary>Fades, disables or hides from the pointer everything below it.</summary>
[UiElement]
public sealed class CanvasGroup : Component
{
    public float alpha = 1;
    public bool interactable = true;
    public bool blocksPointer = true;
    public bool ignoresParents;
}
