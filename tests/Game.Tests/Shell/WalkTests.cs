/*
 * Plays the client at random through its input, on a phone and on a television, and fails as soon
 * as an error is reported. Act does one random thing per step; after every hundredth step GoHome
 * must reach the main screen by tapping visible buttons, choosing the one with the lowest Detour.
 * Both add what they did to way, and Fail prints the end of it together with the current place.
 * The choices come from one seeded generator, so a seed and a number of steps describe a walk.
 */
namespace Tests.Shell;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>
/// A child with the phone: taps, swipes and keys without sense. Nothing may break, and visible buttons must lead home.
/// The variable WALK_STEPS makes the walk longer, WALK_SEED takes another way.
/// </summary>
[Collection("client")]
public sealed class WalkTests : IDisposable
{
    private const int MostTapsHome = 10;

    /// <summary>
    /// Escape stands here three times, so it is drawn in 3 of 10 key presses.
    /// </summary>
    private static readonly Key[] Keys = [Key.Escape, Key.Escape, Key.Escape, Key.Confirm, Key.Up, Key.Down, Key.Left, Key.Right, Key.Menu, Key.F1];

    /// <summary>
    /// The order is a ranking, since Detour uses the index as the cost: 取消 at 1 is preferred to 确定
    /// at 10.
    /// </summary>
    private static readonly string[] WordsHome =
        ["继续", "取消", "同意", "知道了", "踏入江湖", "进入游戏", "游客登录", "换区", "1区 青云直上", "关闭", "确定", "点击确认键继续", "点击任意位置继续"];

    private readonly Random random = new(Chance.Setting("WALK_SEED", 1));
    private readonly List<string> way = [];
    /// <summary>
    /// Set by the test, because the host needs to know whether it is a television. The test's using
    /// disposes it, so Dispose only restores the screen size.
    /// </summary>
    private GameHost game = null!;

    public void Dispose() => Screen.SetSize(1080, 1920);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Senseless_play_breaks_nothing_and_a_few_taps_lead_home(bool isTv)
    {
        using var host = game = new GameHost(settings => settings["TVMode"] = isTv);
        if (isTv) Screen.SetSize(1920, 1080);
        foreach (var button in new[] { "游客登录", "继续", "同意", "进入游戏", "跳过", "踏入江湖" }) game.Tap(button);
        game.Until(() => UI.Dialog.CurrentMenu != UIType.Menu_ChooseHero);
        // The first start goes through guest login and the choice of a hero. After the restart one
        // button is enough, and the walk begins with an existing player.
        game.Restart();
        game.Tap("进入游戏");
        game.Until(() => IsHome);
        for (int left = Chance.Setting("WALK_STEPS", 1000); left > 0; left--)
        {
            way.Add(Act());
            if (game.Errors.Any()) Fail(string.Join('\n', game.Errors));
            // Counting down, this holds at 901, 801 and so on to 1 for 1000 steps, so such a walk
            // also ends with a way home.
            if (left % 100 == 1) GoHome();
        }
    }

    private void Fail(string what) =>
        Assert.Fail($"{what}\n{Place}| {string.Join(", ", ShownElements.Texts)}\nThe way there: {string.Join(" > ", way.TakeLast(40))}");

    private string Act()
    {
        // Of 20 equally likely numbers one waits, three press a key, one swipes, one taps anywhere
        // and the other fourteen tap a visible button.
        switch (random.Next(20))
        {
            case 0:
                game.Play(random.NextSingle());
                return "wait";
            case 1 or 2 or 3:
                var key = Keys[random.Next(Keys.Length)];
                Input.FeedKey(key, true);
                game.Step();
                Input.FeedKey(key, false);
                game.Step();
                return key.ToString();
            case 4:
                var from = Anywhere();
                Press(from, Anywhere());
                return $"swipe from {from}";
            case 5:
                var at = Anywhere();
                Press(at, at);
                return $"tap at {at}";
            default:
                var buttons = Buttons();
                if (buttons.Count == 0)
                {
                    game.Step();
                    return "nothing to tap";
                }
                var (button, point) = buttons[random.Next(buttons.Count)];
                // The name is read before the tap, which may remove or move the button.
                var name = NameOf(button);
                Press(point, point);
                return name;
        }
    }

    private Vector2 Anywhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));

    private void Press(Vector2 from, Vector2 to)
    {
        Input.FeedPointer(from, true);
        game.Step();
        // A swipe keeps the finger down at its end point for a step before lifting it. A tap has
        // equal points, so the finger is already up here and the last step changes nothing.
        Input.FeedPointer(to, from != to);
        game.Step();
        Input.FeedPointer(to, false);
        game.Step();
    }

    /// <summary>What a player would take for a button and can reach.</summary>
    private static List<(SceneObject Button, Vector2 Point)> Buttons() =>
    [
        .. from element in ShownElements.All
           where element.Get<IPointerClick>() is not null
           let point = ShownElements.Reach(element) ?? ReachCorner(element)
           where point is { X: > 0, Y: > 0 } p && p.X < Screen.Width && p.Y < Screen.Height
           select (element, point.Value),
    ];

    /// <summary>The darkness around a dialog closes it, and has the dialog in its middle.</summary>
    private static Vector2? ReachCorner(SceneObject element)
    {
        // The point lies 2% of the way from the first corner to the third, just inside the edge.
        // It counts only if a hit there finds this very element and nothing lying over it.
        Span<Vector3> corners = stackalloc Vector3[4];
        element.Rect!.GetCorners(corners);
        var seen = element.GetAbove<Canvas>()!.Camera!.WorldToScreen(Vector3.Lerp(corners[0], corners[2], 0.02f));
        var point = new Vector2(seen.X, seen.Y);
        return UiInput.HitAt(point) == element ? point : null;
    }

    private static string Says(SceneObject button) => button.AllBelow<Text>().FirstOrDefault()?.Value ?? button.Name;

    private static string NameOf(SceneObject o) => $"{o.Parent?.Name}/{o.Name}";

    private static string Place => $"{UI.Dialog.CurrentStack} {UI.Load.CurrentLoad} ";

    private static bool IsHome =>
        UI.Dialog is { CurrentMenu: UIType.Dialog_MainMenu_Main, CurrentDialog: UIType.None } && UI.Load.CurrentLoad == UIType.None
            && NoticeTip.TipDatas.Count == 0;

    /// <summary>
    /// Waiting for a button uses up a round of the loop just as a tap does, so the limit also ends
    /// a walk that only waits.
    /// </summary>
    private void GoHome()
    {
        var tried = new HashSet<string>();
        game.Play(3);
        for (int tap = 0; !IsHome; tap++)
        {
            if (tap == MostTapsHome) Fail($"No way home in {MostTapsHome} taps");
            game.Until(() => UiInput.IsEnabled);
            var buttons = Buttons();
            if (buttons.Count == 0)
            {
                // A curtain or a mask goes by itself.
                game.Until(() => IsHome || Buttons().Count > 0);
                continue;
            }
            // What led nowhere isn't tried again, unless for another server: one may be under repair.
            var place = Place + Client.Network.NowServer?.ID;
            // No Detour exceeds 300, so adding 1000 puts a tried button behind all untried ones
            // without excluding it. The key includes the place, so the same words count as new on
            // another screen.
            var (button, point) = buttons.MinBy(b => Detour(b.Button) + (tried.Contains(place + Says(b.Button)) ? 1000 : 0));
            tried.Add(place + Says(button));
            way.Add("home by " + NameOf(button));
            Press(point, point);
            game.Play(3);
        }
    }

    /// <summary>A player who wants home closes what is open, declines what he is asked, and otherwise goes where a word promises the game.</summary>
    private static int Detour(SceneObject button)
    {
        // A button may hold several texts; the best ranked known word counts, and -1 means that
        // there is none.
        int word = button.AllBelow<Text>().Select(text => Array.IndexOf(WordsHome, text.Value)).Where(i => i >= 0).DefaultIfEmpty(-1).Min();
        // In a notice known words cost 0 to 12. Other buttons cost less the later they stand among
        // their siblings, for example 98 at index 2.
        if (button.GetAbove<NoticeTip>() is not null) return word >= 0 ? word : 100 - button.SiblingIndex;
        // Outside a notice known words cost 100 to 112, ahead of a close button at 200, the way to
        // the main menu at 201 and everything else at 300.
        if (word >= 0) return 100 + word;
        if (button.Get<DialogCloseButton>() is not null) return 200;
        return button.Get<MainButton>() is { type: UIType.Dialog_MainMenu_Main } ? 201 : 300;
    }
}
