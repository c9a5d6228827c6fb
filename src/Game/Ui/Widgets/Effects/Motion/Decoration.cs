using System.Numerics;
using Engine;

/// <summary>Turns an object to the camera of the background, upright, and again when it has lost its last child.</summary>
public class LookAtCamera : Component
{
    public SceneObject bkCamera;

    [State] private int iChilCount;

    protected override void OnEnabled() => Turn();

    protected override void OnFrame()
    {
        int count = Host.Children.Count;
        if (count == 0 && iChilCount != 0) Turn();
        iChilCount = count;
    }

    private void Turn() => Host.LookAt(bkCamera.Position with { Y = Host.Position.Y });
}

/// <summary>Another picture each time.</summary>
public class ChooseBGRandom : Component
{
    public List<Texture> image = [];
    public RawImage BG;

    protected override void OnEnabled()
    {
        if (image.Count > 0) BG.Show(image[Dice.Range(0, image.Count)]);
    }
}

/// <summary>Turns an object about its own axes.</summary>
public class RotationAnimation : Component
{
    /// <summary>Degrees a second.</summary>
    public Vector3 animationSpeed;

    protected override void OnFrame() => Host.LocalRotation *= Angles3.ToRotation(animationSpeed * Clock.Delta);
}
