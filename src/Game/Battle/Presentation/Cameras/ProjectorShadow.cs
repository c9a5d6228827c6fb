namespace Shadow;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>
/// Stays over the character whose surroundings matter most. The shadows themselves are the sun's, drawn by the camera; at the lowest
/// quality it does without them.
/// </summary>
public class ProjectorShadow : Component
{
    [Own] public Camera MainCamera;
    public Vector3 Offset;

    [State] public SceneObject? Target;

    public static ProjectorShadow? Ins => Newest.Of<ProjectorShadow>();

    public void SetTarget(SceneObject? target) => Target = target;

    protected override void OnFrame()
    {
        MainCamera.drawsShadows = Client.System.EffectLevel > (int)EffectLevel.Low;
        if (Target.Exists()) Host.Position = Target.Position + Offset;
        else Target = Client.Game.Mode switch
        {
            GameMode.Campaign or GameMode.Trial => BrsCamera.Instance?.Target,
            GameMode.Conquest => GameModeConquestCamera.Ins?.target,
            GameMode.Arena => GameModeArenaCamera.Ins?.target,
            _ => null,
        };
    }
}
