namespace NorPlugin.UI;

using Engine;

/// <summary>Takes the colour out of what isn't available. A remote control passes over grey elements.</summary>
public static class UIGrey
{
    public static Material UI_Default_Grey_Mat => Material.Grey;

    public static bool IsGrey(Graphic graphic) => graphic.IsGrey;

    /// <param name="originMaterial">What the graphic shows when it isn't grey; null for the ordinary look.</param>
    public static void SetGreyMaterail(Graphic? graphic, bool grey, Material? originMaterial = null)
    {
        if (graphic.Exists()) graphic.Material = grey ? Material.Grey : originMaterial;
    }

    public static void SetGreyMaterailAll(SceneObject? o, bool grey, Material? originMaterial = null)
    {
        if (!o.Exists()) return;
        foreach (var graphic in o.AllBelow<Graphic>(hiddenToo: true)) SetGreyMaterail(graphic, grey, originMaterial);
    }

    public static void SetGreyMaterailAll(Graphic? graphic, bool grey, Material? originMaterial = null) =>
        SetGreyMaterailAll(graphic?.Host, grey, originMaterial);
}

public class Grey : Component
{
    protected override void OnStarted() => UIGrey.SetGreyMaterail(this.Get<Graphic>(), true);
}

/// <summary>Greys everything below it too.</summary>
public class GreyAll : Component
{
    protected override void OnStarted() => UIGrey.SetGreyMaterailAll(Host, true);
}
