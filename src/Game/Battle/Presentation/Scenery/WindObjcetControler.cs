using System.Numerics;
using Engine;

/// <summary>A gust, written into a material as "_Wind" along a curve for each of its four numbers.</summary>
public class WindObjcetControler : Component
{
    /// <summary>Left out, that of the renderer on its object.</summary>
    public Material? ChangeMaterial;
    public float _Time = 1;
    public Curve _PosX = new(), _PosY = new(), _PosZ = new(), _PosW = new();

    [State] private float _timer;
    [State] private bool isPlaying;

    protected override void OnStarted()
    {
        ChangeMaterial ??= this.Get<Renderer>()?.Material;
        if (ChangeMaterial is null) Log.Error("Null Change Material");
    }

    public void Play()
    {
        _timer = 0;
        isPlaying = true;
    }

    protected override void OnFrame()
    {
        if (!isPlaying) return;
        float t = _timer / _Time;
        ChangeMaterial?.Set("_Wind", new Vector4(_PosX.At(t), _PosY.At(t), _PosZ.At(t), _PosW.At(t)));
        _timer += Clock.Delta;
    }
}
