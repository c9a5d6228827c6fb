using System.Numerics;
using Engine;

/// <summary>Hangs the weather of a place, such as snow, on the camera of the march as soon as there is one.</summary>
public class SnowController : Singleton<SnowController>
{
    public SceneObject snow;

    protected override void OnFrame()
    {
        if (!GameModeCampaignCamera.Ins.Exists()) return;
        var weather = Templates.CopyInto(snow, GameModeCampaignCamera.Ins.Host);
        weather.LocalPosition = Vector3.Zero;
        weather.LocalRotation = Quaternion.Identity;
        weather.LocalScale = Vector3.One;
        IsEnabled = false;
    }
}
