/*
 * Finds controls that look pressable but wouldn't answer, in portrait and in the TV layout.
 * TryScreen opens a screen, examines it, then clicks through its toggles and examines each page
 * again. For each control that Controls yields, Try asks UiInput what lies at its middle, and
 * Fault judges whether that hit serves the control. The controls themselves are not clicked there,
 * so examining one can't disturb the next. Faults gather in dead and are asserted at the end,
 * together with a lower bound on the controls examined.
 */
namespace Tests.EveryScreen;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class PressableTests : IDisposable
{
    /// <summary>What is larger is a ground that closes a dialog or swallows clicks.</summary>
    private const float LargestControl = 1080 * 400;

    private const int ArtPage = 31001;

    private readonly List<string> dead = [];
    private int tapped;

    public void Dispose() => Screen.SetSize(1080, 1920);

    /// <summary>A button without a handler, or with a picture over it, looks like one and does nothing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whatever_looks_like_a_button_answers_a_tap_on_its_middle(bool isTv)
    {
        if (isTv) Screen.SetSize(1920, 1080);
        using var game = new GameHost(settings => settings["TVMode"] = isTv);
        game.Begin(60, LocalServer.Population.Lively);
        game.Login();
        foreach (var screen in BaseUIInfo.ScreenClasses.Where(IsOfTheGame)) TryScreen(game, screen, null);

        // These are empty without their caller.
        TryScreen(game, typeof(ItemInfoTipDialog), () => ItemInfoTipDialog.Show(Client.Item.Item(ArtPage)));
        // First throws when no hero wears anything, so the player that Begin sets up needs at
        // least one piece of equipment on a hero.
        TryScreen(game, typeof(EquipInfoTipDialog), () => EquipInfoTipDialog.Show(Client.Me.UnSortMyHeros.SelectMany(static hero => hero.Equips).OfType<EquipInfo>().First(), null));
        TryScreen(game, typeof(ChatPlayerInfoDialog), () => ChatPlayerInfoDialog.Show(Client.Me, null));
        Assert.True(dead.Count == 0, string.Join('\n', dead.Distinct()));
        Assert.InRange(tapped, 2000, int.MaxValue);
    }

    private static bool IsOfTheGame(Type screen) =>
        !screen.IsAssignableTo(typeof(LoadUI)) && screen != typeof(LogoTip) && screen != typeof(Gallery) && screen != typeof(GalleryStage);

    private void TryScreen(GameHost game, Type screen, Action? open)
    {
        var info = BaseUIInfo.Of(screen)!;
        var layer = UI.LayerOf(screen);
        if (!UI.Dialog.IsOnTop(MainUI.ThisInfo.Type)) MainUI.Show();
        if (open is null) layer.ShowUI<BaseUI>(info);
        else open();
        game.Play(1, step: 0.1f);
        Try(screen.Name);
        // The toggles are copied before the first click, because a click can rebuild the tree.
        // Each is checked again on its turn and skipped if it has gone, is hidden or is already
        // on.
        foreach (var page in Parts().SelectMany(static part => part.AllBelow<Toggle>()).ToArray())
        {
            if (!page.Exists() || !page.Host.ActiveInTree || page.IsOn) continue;
            UiInput.Click(page.Host);
            game.Play(0.3f, step: 0.1f);
            Try($"{screen.Name}, {Name(page.Host)}");
        }
        foreach (var used in (UIModule[])[UI.Load, UI.Help, UI.Tip, UI.Dialog]) used.ClearUI();
        game.Step();

        // Looked up afresh on each call, so parts that a page has loaded meanwhile are included.
        // Names with no loaded part are dropped.
        IEnumerable<SceneObject> Parts() => info.ItemNames.Select(layer.GetBaseItem).OfType<BaseItem>().Select(static part => part.Host);

        void Try(string place)
        {
            game.WaitForAnswers();
            // A tip could cover the dialog and make its controls look dead. On other layers it
            // stays, as it may be the very screen under test.
            if (layer == UI.Dialog) UI.Tip.ClearUI();
            // It may have led elsewhere, or closed itself.
            if (layer == UI.Dialog && !UI.Dialog.IsOnTop(info.Type)) return;
            foreach (var control in Parts().SelectMany(Controls))
            {
                // These can't be tapped at their middle, so they are neither faults nor part of
                // the count.
                if (IsCutOff(control) || ShownElements.Middle(control) is not { } middle || !IsOnScreen(middle)) continue;
                tapped++;
                if (Fault(control, UiInput.HitAt(middle)) is { } fault) dead.Add($"{place}: {Name(control)} {fault}");
            }
        }
    }

    /// <summary>
    /// The size is in square units of the layout: 300 by 120 gives 36,000 and is examined, while a
    /// ground of 1080 by 1920 gives 2,073,600 and isn't.
    /// </summary>
    private static IEnumerable<SceneObject> Controls(SceneObject part) =>
        part.AllBelow<Component>().Where(static c => c.IsEnabled && (c is IPointerClick and not AudioButton and not EmptyButton || IsButtonPicture(c)))
            .Select(static c => c.Host).Distinct().Where(static o => o.Rect is { } rect && rect.Width * rect.Height is > 0 and < LargestControl && IsVisible(o));

    /// <summary>One that lets the pointer through is an ornament.</summary>
    private static bool IsButtonPicture(Component c) =>
        c is Image { takesPointer: true, Sprite.Name: { } name } && name.StartsWith("btn-", StringComparison.Ordinal);

    /// <summary>
    /// One CanvasGroup at zero, on the object or anywhere above it, hides it. A faint one still
    /// counts as visible.
    /// </summary>
    private static bool IsVisible(SceneObject o) => !Upwards(o).Any(static at => at.Get<CanvasGroup>() is { alpha: <= 0 });

    private static bool IsOnScreen(Vector2 point) => point.X > 0 && point.Y > 0 && point.X < Screen.Width && point.Y < Screen.Height;

    /// <summary>Scrolled out of its list.</summary>
    private static bool IsCutOff(SceneObject o)
    {
        // Only the middle decides, so a half-covered row is still examined if its middle shows.
        // Skip(1) leaves out a mask on the object itself.
        var middle = o.Middle();
        return Upwards(o).Skip(1).Any(at => at.Get<Mask>() is { IsEnabled: true } && !at.Rect!.Contains(middle));
    }

    /// <summary>
    /// Climbs from the hit to the nearest object with an enabled click handler. That one may be the
    /// control, lie above or below it in the tree, or share its place.
    /// </summary>
    private static string? Fault(SceneObject control, SceneObject? hit)
    {
        var taker = hit is null ? null : Upwards(hit).FirstOrDefault(static at => Handlers(at).Any());
        if (taker is null) return "reaches nobody";
        if (!Upwards(taker).Contains(control) && !Upwards(control).Contains(taker) && !IsSamePlace(taker, control)) return $"lies under {Name(taker)}";
        // A ground that contains the control passes the check before, so size has to catch it: a
        // button picture without a handler on a 1080 by 1920 ground ends here.
        if (taker.Rect!.Width * taker.Rect.Height >= LargestControl) return $"reaches only the ground, {Name(taker)}";
        return Handlers(taker).Any(static c => c is not EmptyButton and not Button { click.IsHeard: false }) ? null : $"is swallowed by {Name(taker)}";
    }

    /// <summary>
    /// AudioButton is left out because a sound alone is no answer to a tap.
    /// </summary>
    private static IEnumerable<Component> Handlers(SceneObject o) => o.Components.Where(static c => c is IPointerClick and not AudioButton && c.IsEnabled);

    /// <summary>Such as a sheet of glass over a card, which answers in its place.</summary>
    private static bool IsSamePlace(SceneObject one, SceneObject other) =>
        ShownElements.Middle(one) is { } here && ShownElements.Middle(other) is { } there && Vector2.Distance(here, there) < 10;

    /// <summary>
    /// Begins with the object itself and ends at the root.
    /// </summary>
    private static IEnumerable<SceneObject> Upwards(SceneObject o)
    {
        for (SceneObject? at = o; at is not null; at = at.Parent) yield return at;
    }

    private static string Name(SceneObject o) =>
        $"{o.Parent?.Name}/{o.Name}{(o.AllBelow<Text>().FirstOrDefault() is { } text ? $" ({text.Value})" : "")}";
}
