namespace GameUI;

using Engine;
using NorPlugin.UI;

public static class Posters
{
    /// <summary>Hides the place until its picture has come.</summary>
    /// <param name="current">Asked again then, since the place may show something else by now.</param>
    /// <param name="loading">Stands in for it until then.</param>
    public static void ShowWhenLoaded(this RawImage place, Func<DownloadTexture> current, SceneObject? loading = null)
    {
        Draw();
        current().LoadAsync(Draw);

        void Draw()
        {
            if (!place.Exists()) return;
            place.Show(current().Pic);
            place.SetShown(current().Pic is not null);
            loading.SetShown(current().Pic is null);
        }
    }
}
