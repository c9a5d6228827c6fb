namespace GameUI;

using Engine;

/// <summary>Stands in a scene and tells the loading bar that the scene is ready.</summary>
public class EndLoading : Component
{
    protected override void OnStarted()
    {
        Resources.ReleaseUnused();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        LoadingBar.IsLoaded = true;
    }
}
