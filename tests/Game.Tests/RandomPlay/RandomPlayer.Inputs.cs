/*
 * Picks one random input after another for the player and feeds it to the game. MakeOuting calls
 * Act again and again; Act rolls for a pause, a key, a drag, the wheel, a text or a tap, and the
 * small methods at the end turn that into fed input and game steps. TapSomething and
 * ConfirmSomething choose through ByNovelty, which reads the press counts that Remember raises.
 * Each input passes through Count, which writes it into the way for the failure report.
 */
namespace Tests.RandomPlay;

using System.Numerics;
using Engine;
using GameUI;
using NorPlugin.Focus;

/// <summary>The inputs. Controls that he has seldom pressed draw him most, which leads him into every corner.</summary>
internal sealed partial class RandomPlayer
{
    private static readonly Key[] Arrows = [Key.Up, Key.Down, Key.Left, Key.Right];
    /// <summary>
    /// Enum.GetValues sorts by value, so the range leaves out the member with the lowest one.
    /// </summary>
    private static readonly Key[] AllKeys = Enum.GetValues<Key>()[1..];

    /// <summary>
    /// Each is awkward in its own way: a number too big even for ulong, an unclosed colour tag,
    /// format signs and quotes, a surrogate pair, a line break, 300 characters.
    /// </summary>
    private static readonly string[] Words =
        ["云中君", "青云", "1", "0", "-1", "900001", "99999999999999999999", " ", "<color=#ff0000>红", "{0}%s\\\"'", "😀", "a\nb", new('长', 300)];

    private static readonly string[] WordsToFight = ["挑战", "开始战斗", "抢夺", "迎战"];

    /// <summary>
    /// Counted by KindOf, not by control. StartAgain leaves it as it is, so novelty outlasts a new
    /// login.
    /// </summary>
    private readonly Dictionary<string, int> presses = [];

    private void Act()
    {
        // While a text field is being edited, two of three turns go to typing; the rest fall
        // through to the ordinary roll.
        if (InputField.Focused is { IsEditing: true } && !OneIn(3))
        {
            Type();
            if (OneIn(2)) Strike(Key.Confirm);
            return;
        }
        if (Place.IsBusy && OneIn(2)) Wait(0.5f);
        // A case whose condition fails hands the roll on to the next that fits: a 2 waits up to 29
        // seconds in a fight, but under one second elsewhere. Without a television, 25 to 99 all
        // tap something, so 75 in 100; with one, only 85 to 99 do. Waits don't raise the input
        // count, so a turn may add nothing to it.
        switch (random.Next(100))
        {
            case 0 when OneIn(6): PassTime(); break;
            case < 4 when Place.IsFight: Wait(random.Next(30)); break;
            case < 1: Wait(random.Next(4)); break;
            case < 8: Wait(random.NextSingle()); break;
            case < 11: Strike(AllKeys[random.Next(AllKeys.Length)]); break;
            case < 13: Strike(Key.Escape); break;
            case < 19: Drag(); break;
            case < 21: TurnWheel(); break;
            case < 25: Tap(Anywhere(), "anywhere"); break;
            case < 45 when isTv: Strike(Arrows[random.Next(Arrows.Length)]); break;
            case < 50 when isTv: Strike(Key.Confirm); break;
            case < 85 when isTv: ConfirmSomething(); break;
            default: TapSomething(); break;
        }
    }

    private void TapSomething()
    {
        // Buildings join only at home, because the city that holds their signs is asked for
        // without a null check.
        var buildings = Place.IsHome ? BackGroundMovement.instance!.AllBelow<CitySign>().Select(sign => sign.Host) : [];
        foreach (var control in ByNovelty(Place.Controls.Concat(buildings)))
        {
            // What can't be reached is passed over before Remember, so it keeps its novelty for
            // another time.
            if ((control.Get<CitySign>() is { } sign ? ScrollTo(sign) : Place.Reach(control)) is not { } point) continue;
            Tap(point, Remember(control), seconds: OneIn(15) ? 1 : 0);
            // Mostly he looks at what he has done; now and then he is quicker than the screen.
            if (!OneIn(3)) Wait(0.2f);
            return;
        }
        Wait(0.5f);
    }

    private static Vector2? ScrollTo(CitySign sign)
    {
        // The city has to move first, for the point is read from where the sign then stands.
        BackGroundMovement.instance!.SetPositionByTarget(sign.Host, instant: true);
        return ShownElements.Reach(sign.sign.Host);
    }

    /// <summary>Spares him the arrows to an element of the group that has the focus.</summary>
    private void ConfirmSomething()
    {
        // Without a focus group the list is empty, and Confirm goes to whatever has the focus
        // already.
        var items = FocusManager.Ins.CurrentFocusItems?.Where(item => item.Exists() && item.IsActive).Select(item => item.Host) ?? [];
        if (ByNovelty(items).FirstOrDefault() is { } chosen)
        {
            FocusManager.Ins.Focus(chosen.Get<FocusItem>());
            way.Add("(to " + Remember(chosen) + ")");
        }
        Strike(Key.Confirm);
        Wait(FocusInputListener.PointerDownDelay);
        if (OneIn(10)) CheckFocus();
    }

    /// <summary>
    /// The smallest product comes first. A kind never pressed draws from 0 to 1, one pressed three
    /// times from 0 to 16, so the new one mostly wins but not surely. OrderBy works out each key
    /// once, so the random numbers can't upset the sorting.
    /// </summary>
    private IEnumerable<SceneObject> ByNovelty(IEnumerable<SceneObject> controls) =>
        controls.OrderBy(control => random.NextDouble() * Math.Pow(1 + presses.GetValueOrDefault(KindOf(control)), 2) * Reluctance(control));

    /// <summary>
    /// A factor below 1 draws him on, one above holds him off: a fight button pressed seven times
    /// still has 64 * 0.02 = 1.28, about like a new control.
    /// </summary>
    private static double Reluctance(SceneObject control) =>
        WordsToFight.Contains(Place.Says(control)) ? 0.02
        : Place.Says(control) is "注销" or "账号" ? 50
        : control.Get<DialogCloseButton>() is not null || control.Get<MainButton>() is not null || NamesHome.Contains(control.Name) ? 20
        : 1;

    /// <summary>The rows of a list are one kind, or a long list would keep him for ever.</summary>
    private static string KindOf(SceneObject control) =>
        string.Concat($"{Place.Top} {Place.NameOf(control)} {(Place.Says(control) is { Length: <= 4 } word ? word : "")}".Where(c => !char.IsAsciiDigit(c)));

    /// <summary>
    /// Must run before the tap, since the kind contains Place.Top and the tap may change the
    /// screen. As an argument of Tap it does.
    /// </summary>
    private string Remember(SceneObject control)
    {
        presses[KindOf(control)] = presses.GetValueOrDefault(KindOf(control)) + 1;
        return $"{Place.NameOf(control)} {Place.Says(control)}";
    }

    private void Drag()
    {
        var (from, to) = (Somewhere(), Somewhere());
        Count("drags", $"drag {from} to {to}");
        Point(from, true);
        Point(Vector2.Lerp(from, to, 0.5f), true);
        Point(to, true);
        // The other hand isn't idle.
        if (OneIn(10)) Strike(OneIn(2) ? Key.Escape : Key.Confirm);
        Point(to, false);
    }

    private void TurnWheel()
    {
        var at = Somewhere();
        Count("wheel turns", $"wheel at {at}");
        // Only fed here; the step inside Point plays the frame that sees both wheel and pointer.
        Input.FeedWheel(new(0, random.Next(-20, 10)));
        Point(at, false);
    }

    private void Type()
    {
        var word = Words[random.Next(Words.Length)];
        // Cut to 20 characters for the report only; the game gets the whole word. Min keeps the
        // range valid for shorter ones.
        Count("texts", $"type {word[..Math.Min(word.Length, 20)]}");
        Input.FeedText(word);
        game.Step();
    }

    private void Tap(Vector2 point, string what, float seconds = 0)
    {
        Count("taps", $"{(seconds > 0 ? "hold" : "tap")} {what}");
        Point(point, true);
        // With 0 seconds no frame is added: press and release are still two frames, as each Point
        // makes a step.
        Wait(seconds);
        Point(point, false);
    }

    private void Strike(Key key)
    {
        Count("keys", key.ToString());
        game.Press(key);
    }

    private void Point(Vector2 point, bool isHeld)
    {
        Input.FeedPointer(point, isHeld);
        game.Step();
    }

    private void Count(string kind, string what)
    {
        way.Add(what);
        // The way records everything, but inputs on the way to a starting point don't bring Play
        // nearer to its count.
        if (!isSenseless) return;
        inputs++;
        tally.CountInput(kind);
    }

    private Vector2 Anywhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));

    /// <summary>As often on a control as not.</summary>
    private Vector2 Somewhere() =>
        (OneIn(2) ? Place.Controls.OrderBy(_ => random.Next()).Select(Place.Reach).FirstOrDefault(point => point is not null) : null) ?? Anywhere();
}
