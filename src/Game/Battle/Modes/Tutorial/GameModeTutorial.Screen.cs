/*
 * Gives the script its hold on camera and picture. The four angle methods feed fixed values
 * through SetView into the follow camera, AnimateCamera lets a clip take that camera over until
 * StopAnimateCamera, and the rest passes calls on to shaking, fading, tinting and full-screen
 * dialogs. No state is kept here: what is set stays on the camera until the next call.
 */
namespace Game;

using System.Numerics;
using Engine;
using GameUI;

/// <summary>What a script does to camera and picture.</summary>
public partial class GameModeTutorial
{
    private static readonly Color Dusk = new(0.5f, 0.38f, 0.64f);

    public void SetCameraAngle() => SetView(8.8f, 41.22f, -42.63f, damping: 2, (8.73f, -1.2f));
    /// <summary>
    /// Gives no place, so distance and forward shift stay as the view before has left them.
    /// </summary>
    public void SeDefaulttCameraAngle() => SetView(7.1f, 36, -51.9f, damping: 2, null);
    public void SetMoveCameraAngle() => SetView(8.94f, 31, -30, damping: 2, (9.7f, 2.98f));
    public void SetPlayCameraAngle() => SetView(10, 41.22f, -27.05f, damping: 4, (8.73f, 1.88f));

    private static void SetView(float height, float pitch, float yaw, float damping, (float Distance, float Forward)? place)
    {
        var camera = BrsCamera.Instance;
        camera.Height = height;
        camera.RotOffset = new Vector3(pitch, yaw, 0);
        camera.MinFallowDis = 0.2f;
        // Position and turning get the same damping, so neither lags behind the other.
        camera.PositionDamping = camera.RotationDamping = damping;
        if (place is { } given) (camera.Distance, camera.Forward) = given;
    }

    /// <summary>Moves the camera along a clip of that path, and tells for how many seconds.</summary>
    public float AnimateCamera(string anim)
    {
        // A missing player or clip gives 0 seconds, so a caller that waits for the result goes on
        // at once.
        if (BrsCamera.Instance.Get<MotionPlayer>() is not { } player || UResources.Load<MotionClip>(anim) is not { } clip) return 0;
        BrsCamera.Instance.Cam.IsEnabled = player.IsEnabled = true;
        // The path doubles as the name under which the clip is added and then played.
        player.Add(clip, anim);
        return player.Play(anim);
    }

    public void StopAnimateCamera()
    {
        // Only the player is switched off; the camera stays on. The background music stops in
        // either case, even when the camera is gone.
        if (BrsCamera.Instance.Exists()) BrsCamera.Instance.Get<MotionPlayer>()?.IsEnabled = false;
        AudioController.Instance?.StopBGM();
    }

    /// <param name="amount">Has no effect: every axis shakes alike.</param>
    public void CameraShake(int count, Vector3 amount, Vector3 rot, float dis, float speed, float decay) =>
        Engine.CameraShake.Shake(count, Vector3.One, rot, dis, speed, decay, inGameTime: false);

    public void FadeOut(float time) => GameLuaInterface.FadeOut(time);
    public void FadeIn(float time) => GameLuaInterface.FadeIn(time);
    /// <summary>
    /// The tint holds for 95% of the time and then clears to white: with 2 seconds, it starts to
    /// fade after 1.9.
    /// </summary>
    public void ScreenColorMulti(float time) => BrsScreenColorMultiHolder.ins.StartAnim(time, new Gradient((0, Dusk), (0.95f, Dusk), (1, Color.White)), -1);
    public void ShowBlackScreen() => BlackScreen_Tutorial.Show();
    public void HideBlackScreen() => BlackScreen_Tutorial.Close();

    /// <summary>The poem brings its own voice and music.</summary>
    public void ShowPoem() => AdventurePoemDialog.Show();
}
