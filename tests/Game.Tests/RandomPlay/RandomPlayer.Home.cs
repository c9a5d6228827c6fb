/*
 * Brings the random player from whatever screen he is on back to the main screen, or fails if
 * there is no way. GoHome waits until the screen is at rest, checks it and then makes one move per
 * round: PressWayOut picks the control with the lowest cost, or on television Escape is struck now
 * and then. Detour gives the cost, and the tries counted so far raise it. On television
 * ChooseByKeys walks the focus to the chosen control, and CheckFocus first makes sure that there
 * is a focus to start from.
 */
namespace Tests.RandomPlay;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>The way back to the main screen: upright by taps on what can be seen, on television by keys alone.</summary>
internal sealed partial class RandomPlayer
{
    private const int MostTriesAtOnePlace = 40, MostTries = 300, MostArrows = 30;

    /// <summary>Seconds after which a screen has come to rest, and after which a show without controls has ended.</summary>
    private const float Rest = 1, LongestShow = 30;

    /// <summary>
    /// The order matters: the position of a word is its cost in Detour, so earlier words are
    /// pressed first.
    /// </summary>
    private static readonly string[] WordsHome =
    [
        "继续", "同意", "知道了", "跳过", "踏入江湖", "进入游戏", "游客登录", "换区", "1区 青云直上", "关闭", "返回", "收下", "确定", "认输", "逃跑", "退出", "退出战斗", "离开",
        "点击确认键继续", "点击任意位置继续", "取消",
    ];

    private static readonly string[] NamesHome = ["btnBack", "btnQuit", "QuitButton", "btnPause"];

    private void GoHome()
    {
        // Holds two counts: rounds spent at a place, and, under the place followed by a control's
        // words, how often that was pressed there.
        Dictionary<string, int> tries = [];
        way.Add("(home)");
        for (int left = MostTries; ; left--)
        {
            if (World.IsQuitting) StartAgain();
            game.Until(() => !Place.IsBusy, step: CoarseFrame);
            if (isTv) CheckFocus();
            Check();
            if (Place.IsHome) break;
            // Stack depth and notice text belong to the place, so the same screen under another
            // notice starts with fresh counts.
            var place = $"{UI.Dialog.DialogStack.Count} {Place.Top} {NoticeTip.TipDatas.FirstOrDefault()?.Content}";
            int earlier = tries.GetValueOrDefault(place);
            tries[place] = earlier + 1;
            Assert.False(left == 0 || earlier == MostTriesAtOnePlace, "No way home");
            // On television rounds 0, 4, 8 and so on at a place strike Escape, and those between
            // choose a control.
            if (isTv && earlier % 4 == 0) Strike(Key.Escape);
            else PressWayOut(place, tries);
            // The first four rounds at a place go quickly. After that a whole second is left for
            // whatever is slow to react.
            Wait(earlier < 4 ? FocusInputListener.PointerDownDelay : Rest);
        }
        tally.WaysHome++;
        // By way of the login screens he may have become somebody else.
        if (Client.Me.Level < level) StartAgain();
    }

    /// <summary>What led nowhere is tried again only after all else.</summary>
    private void PressWayOut(string place, Dictionary<string, int> tries)
    {
        var controls = isTv
            ? FocusManager.Ins.CurrentFocusItems?.Where(item => item.Exists() && item.IsActive).Select(item => item.Host) ?? []
            : Place.Controls.Where(control => Place.Reach(control) is not null);
        // Each earlier press adds 150. A word of cost 0 pressed twice stands at 300, still before
        // an unknown control at 400, and after the third press at 450 behind it. With no control
        // at all the round passes without a press.
        if (controls.MinBy(control => Detour(control) + 150 * tries.GetValueOrDefault(place + Place.Says(control))) is not { } best) return;
        tries[place + Place.Says(best)] = tries.GetValueOrDefault(place + Place.Says(best)) + 1;
        if (isTv) ChooseByKeys(best.Get<FocusItem>()!);
        else Tap(Place.Reach(best)!.Value, Place.NameOf(best));
    }

    private static int Detour(SceneObject control)
    {
        // Asked before the words, so a close button costs 50 even if its label is listed.
        if (control.Get<DialogCloseButton>() is not null || NamesHome.Contains(control.Name)) return 50;
        if (control.Get<MainButton>() is { type: UIType.Dialog_MainMenu_Main }) return 0;
        return Array.IndexOf(WordsHome, Place.Says(control)) is >= 0 and var word ? word : 400;
    }

    /// <summary>
    /// Gives up without a press when the wanted item or the focus is gone, or after 30 arrows.
    /// GoHome then simply goes into its next round.
    /// </summary>
    private void ChooseByKeys(FocusItem wanted)
    {
        // Up, down, left, right: the index is shared with Arrows, so both must keep the same
        // order.
        Vector3[] directions = [Vector3.UnitY, -Vector3.UnitY, -Vector3.UnitX, Vector3.UnitX];
        Dictionary<(FocusItem, int), int> tries = [];
        for (int left = MostArrows; left > 0 && wanted.Exists() && FocusManager.Ins.CurrentFocusItem is { } at && at.Exists(); left--)
        {
            if (at == wanted)
            {
                way.Add($"(at {Place.NameOf(at.Host)} {Place.Says(at.Host)})");
                Strike(Key.Confirm);
                return;
            }
            var towards = wanted.GetFocusPos(ignorePos: true) - at.GetFocusPos(ignorePos: true);
            // The arrow least used from this item comes first, and among equals the one that
            // points most towards the goal. An arrow that led nowhere thus gives way to the other
            // three before it is struck again.
            int arrow = Enumerable.Range(0, Arrows.Length).MinBy(i => (tries.GetValueOrDefault((at, i)), -Vector3.Dot(directions[i], towards)));
            tries[(at, arrow)] = tries.GetValueOrDefault((at, arrow)) + 1;
            Strike(Arrows[arrow]);
        }
    }

    /// <summary>A screen at rest has a focus, and has it on top, not on something that it covers.</summary>
    private void CheckFocus()
    {
        // While the game is busy a frame counts only 0.01, so the limit of 30 seconds in a fight
        // and 5 elsewhere applies almost wholly to time at rest.
        for (float waited = 0; !HasFocus && !World.IsQuitting; waited += Place.IsBusy ? 0.01f : CoarseFrame)
        {
            Assert.True(waited < (Place.IsFight ? LongestShow : 5 * Rest), $"The focus is on {FocusManager.Ins.CurrentFocusItem?.EncodeString ?? "nothing"}");
            Wait(CoarseFrame);
        }
    }

    /// <summary>
    /// With dialogs open, the priority of the item's root must reach their number: under two
    /// dialogs a focus of priority 1 is covered. An item without a root fails as well, since
    /// comparing null gives false.
    /// </summary>
    private static bool HasFocus =>
        FocusManager.Ins is { CurrentFocusItem: { } item } focus && item.Exists() && item.Host.ActiveInTree && focus.LastFocusItems?.Contains(item) == true
        && (UI.Dialog.CurrentDialog == UIType.None || item.Root?.PriorityLevel >= UI.Dialog.CurrentStack.DialogList.Count);
}
