namespace Engine;

/// <summary>
/// Changes the whole picture of the camera on its object, after the world and before the interface; several follow each other
/// in the order of their components. What it does is its material: derived classes keep the values up to date each frame.
/// </summary>
/// <remarks>
/// Shaders and their values: "luminance" (_Saturation, _R, _G, _B), "multiply" and "add" (_Color), "negative" (_M),
/// "radialBlur" (_CenterX, _CenterY, _Strength), "explode" (center: x, y, amplitude, range; Power), "pinch" (_RPQ, _Center),
/// "waves" (_Wave0 to _Wave3: x, y, radius, strength; _Color0 to _Color3). Places are shares of the screen from its lower left.
/// </remarks>
public abstract class ImageEffect : Component
{
    [State] private Material? made;

    /// <summary>The name of its shader.</summary>
    protected abstract string Shader { get; }

    public Material EffectMaterial => made ??= new Material(Shader);
}
