namespace Desktop;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>Plays as somebody new who does what a finger shows him, ends the windows that come by themselves, and nothing else.</summary>
internal static class Beginner
{
    /// <summary>Seconds of play in which something has to show him on: a whole fight.</summary>
    private const float Patience = 150;

    private const float ReadingSeconds = 1.5f, LookSeconds = 0.5f;

    private static readonly string[] WaysOn = ["确定", "点击任意位置继续", "点击确认键继续", "跳过", "知道了", "butOK"];

    /// <param name="level">Where he has learnt enough.</param>
    /// <param name="pictures">How the pictures begin that are taken of each new hint; null for none.</param>
    /// <exception cref="TimeoutException">Nobody leads him on.</exception>
    public static IEnumerator Follow(int level, string? pictures, Action<string> save, string place)
    {
        HashSet<string> told = [];
        double since = Clock.RealTime;
        while (Client.Me.Level.Level < level)
        {
            if (Clock.RealTime - since > Patience)
                throw new TimeoutException($"{place}: nobody leads a beginner on. On the screen: {string.Join(", ", ShownElements.Texts.Take(60))}");
            if (Shown is not null)
            {
                yield return PlayScript.Wait(ReadingSeconds);
                if (pictures is not null && Shown is not null && told.Add(HelpFingerTip.Ins!.speaker.txtContent.Value))
                {
                    save($"{pictures}-{told.Count:00}.png");
                    yield return null;
                }
            }
            if ((Shown is { } control ? ShownElements.Middle(control) : WayOn()) is { } point)
            {
                since = Clock.RealTime;
                // On television the focus is there already.
                yield return Client.Config.IsTVMode ? PlayScript.Strike(Key.Confirm) : Tap(point);
            }
            yield return PlayScript.Wait(LookSeconds);
        }
    }

    private static SceneObject? Shown => HelpFingerTip.Ins?.Target;

    private static Vector2? WayOn() => WaysOn.Select(ShownElements.Reach).FirstOrDefault(static point => point is not null);

    private static IEnumerator Tap(Vector2 point)
    {
        Input.FeedPointer(point, true);
        yield return null;
        Input.FeedPointer(point, false);
        yield return null;
    }
}
