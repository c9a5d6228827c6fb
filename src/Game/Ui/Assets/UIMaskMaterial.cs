/*
 * Switches an element's Mask on and off, adding one only when it is first needed.
 */
namespace NorPlugin.UI;

using Engine;

/// <summary>Lets an element cut off what lies below it.</summary>
public static class UIMaskMaterial
{
    public static void SetUIMaskMaterail(Graphic? graphic, bool setMat)
    {
        if (!graphic.Exists()) return;
        if (setMat) graphic.Host.GetOrAdd<Mask>().IsEnabled = true;
        else if (graphic.Get<Mask>() is { } mask) mask.IsEnabled = false;
    }

    /// <summary>
    /// A switched-off Mask stays on the element, so its presence alone proves nothing.
    /// </summary>
    public static bool HasMaterail(Graphic? graphic) => graphic.Exists() && graphic.Get<Mask>() is { IsEnabled: true };
}
