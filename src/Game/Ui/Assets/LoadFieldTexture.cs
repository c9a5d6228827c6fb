namespace NorPlugin.UI;

using Engine;

/// <summary>Shows a large picture by its path, so that a patch can replace it.</summary>
public class LoadFieldTexture : Component
{
    public string Path = "";

    protected override void OnCreated() => this.Get<RawImage>()?.Show(UResources.Load<Texture>(Path));
}
