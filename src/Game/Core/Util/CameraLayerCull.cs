namespace BrsUtility;

using Engine;

/// <summary>Lets the camera on its object see the things of some layers only from near.</summary>
public class CameraLayerCull : Singleton<CameraLayerCull>
{
    [Record]
    public class LayerCullData
    {
        public int Layer, Distance;
    }

    private static float less;

    /// <summary>All distances are multiplied with it; lower on weak devices.</summary>
    public static float Bias { get => 1 - less; set => less = 1 - value; }

    public LayerCullData[] LayerCull = [];

    protected override void OnStarted() => SetData();

    public void SetData()
    {
        if (this.Get<Camera>() is not { } camera) return;
        camera.layerDistances = new float[32];
        foreach (var entry in LayerCull) camera.layerDistances[entry.Layer] = Bias * entry.Distance;
    }
}
