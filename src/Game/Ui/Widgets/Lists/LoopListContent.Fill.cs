/*
 * Lays out the list's content and fills it with entries. After setData has InitRect measure the
 * content, StartFill runs SetList, which sets up the headings and then places one entry per round
 * through PlaceNext and TakeEntry. Between its pauses the list may be refilled or cleared, so each
 * run keeps the value of fills it began with and stops once the field differs. Progress lives in
 * itemIdx, which lets a fill that hiding interrupted go on where it was. Recycling waits for
 * isBone, set once the entries stand.
 */
using System.Collections;
using System.Numerics;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>Where rows stand, and how entries come up over several frames.</summary>
public partial class LoopListContent
{
    private void InitRect()
    {
        // Rounds up, so a part-filled line counts: 10 rows of data with a rowCount of 3 make 4
        // lines, and lastRow is 3.
        int count = (GetDataLength() + rowCount - 1) / rowCount;
        lastRow = count - 1;
        float lines = 0;
        foreach (var line in splitLines)
            if (line.isShow) lines += IsVertical ? line.height : line.width;
        if (IsVertical)
        {
            anchors = new(0.5f, 1);
            // Centres the columns on the anchor: three of width 100 stand at -100, 0 and 100.
            initPos = new(cellWidth * (1 - rowCount) * 0.5f, offset, 0);
        }
        else
        {
            anchors = new(0, 0.5f);
            initPos = new(offset, cellHeight * (rowCount - 1) * 0.5f, 0);
        }
        Anchor(content);
        if (panel is not null) SetPivotInPlace(panel, anchors);
        content.SizeOffset = IsVertical
            ? new(cellWidth * rowCount, cellHeight * count + lines)
            : new(cellWidth * count + lines, cellHeight * rowCount);
    }

    private void Anchor(UiRect rect)
    {
        rect.ExtentX = rect.ExtentY = Extent.Fixed;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = anchors;
    }

    /// <summary>The viewport turns and scales about another point now, but it must not move.</summary>
    private static void SetPivotInPlace(UiRect rect, Vector2 pivot)
    {
        var shift = (pivot - rect.Pivot) * rect.SizeOffset;
        bool isArranged = rect.IsArranged;
        rect.Pivot = pivot;
        // An element that its parent arranges stays in place by itself.
        if (!isArranged) rect.AnchoredPosition += shift;
    }

    /// <summary>Where an entry stands; the headings before it have made it move on.</summary>
    private Vector3 PlaceOf(int row, int column)
    {
        var place = initPos + (IsVertical ? new Vector3(column * cellWidth, -row * cellHeight, 0) : new Vector3(row * cellWidth, -column * cellHeight, 0));
        foreach (var line in splitLines)
        {
            // Compares the place as already moved by earlier headings, so splitLines must be in
            // list order and each pos must include the headings before it. With cells of 100 and a
            // heading of height 40 at y -200, row 1 stays at -100 and row 2 goes from -200 to
            // -240.
            if (!line.isShow || Along(place) < Along(line.pos)) continue;
            if (IsVertical) place.Y -= line.height;
            else place.X += line.width;
        }
        return place;
    }

    /// <summary>
    /// Raising fills first makes a run that is still waiting give up when it wakes.
    /// </summary>
    private void StartFill() => this.StartRoutine(SetList(++fills));

    private IEnumerator SetList(int number)
    {
        scrollView?.Stop();
        Host.LocalPosition = Vector3.Zero;
        if (IsIEnumerator) yield return null;

        // A list inside a dialog waits until the dialog stands still.
        while (effectDialog.Exists() && !isShow && effectDialog.IsPlaying) yield return null;

        if (number == fills && splitLines.Length > 0) yield return MakeSplitLines(number);

        while (number == fills && itemIdx < itemN && dataList is { Count: > 0 })
        {
            if (PlaceNext() is { } problem)
            {
                Log.Error(problem);
                yield break;
            }
            // Wider lists wait less per entry, down to a limit: with the default values, six
            // columns give 0.02 / 4 = 0.005 seconds.
            if (IsIEnumerator) yield return Wait.Seconds(eachTime / MathF.Min(rowCount, maxSpeedCount));
            // A long fill would move the focus when the player is already under way.
            if (IsIEnumerator && number == fills) TakeFocusOnce();
        }

        if (number == fills) Tell(static entry => entry.OnStopedList());
        if (number != fills) yield break;
        // Recycled lines begin at row 1 because row 0 is in fItem. A resumed fill that had already
        // set isBone keeps its rows, since recycling may have changed them.
        if (!isBone) rows = [.. Enumerable.Range(1, itemList.Count / rowCount)];
        isBone = true;
        if (IsIEnumerator) yield return null;
        if (number != fills) yield break;
        isFilling = false;
        // Cleared before the call, because the callback may call setData and store a new OnDone
        // that must survive.
        var done = OnDone;
        OnDone = null;
        done?.Invoke();
        TakeFocusOnce();
    }

    private void TakeFocusOnce()
    {
        if (!takesFocus || hasTakenFocus || FirstFocusItem is null) return;
        hasTakenFocus = true;
        // Who has turned the page stays on its tab: the next key mustn't press what came with the page.
        if (FocusManager.Ins.CurrentFocusItem is not { FirstFocus: true } tab || !tab.Exists() || tab.Get<Toggle>() is null) FocusFirst();
    }

    /// <summary>Brings up the next entry; the answer is what went wrong.</summary>
    private string? PlaceNext()
    {
        int k = itemIdx, row = k / rowCount, column = k % rowCount;
        if (TakeEntry() is not { } entry) return $"The list entry UI/Item/{kind} is missing";

        // The last group of entries jumps to the list's real end. With 100 rows of data, 3 columns
        // and an itemN of 22, k = 21 gives row 7, which becomes lastRow 33 and index 99. A list of
        // a single line uses only fItem.
        bool isFirstRow = row == 0, isLastRow = !isFirstRow && row == (itemN - 1) / rowCount;
        if (isLastRow) row = lastRow;
        (isFirstRow ? fItem : isLastRow ? lItem : itemList).Add(entry);
        entry.Host.LocalScale = Vector3.One;
        entry.Host.LocalPosition = PlaceOf(row, column);
        if (!entry.Host.IsLive) World.Enter(entry.Host, Host);
        else entry.Host.Active = true;
        if (k == 0 && IsIEnumerator) Host.LocalPosition = Vector3.Zero;
        // Advanced before the entry gets its data: an entry that answers with setData resets
        // itemIdx to 0, and a later increment would skip the new first entry.
        itemIdx++;
        int index = Math.Min(row * rowCount + column, dataList!.Count - 1);
        entry.OnSetItemData(index, dataList[index]);
        return null;
    }

    /// <summary>
    /// Prefers a pooled entry of the current kind, dropping destroyed ones, and copies the template
    /// only when none is left. Null means that the template or its entry component wasn't found.
    /// </summary>
    private BaseLoopListItem? TakeEntry()
    {
        if (disableList.TryGetValue(kind, out var pool))
            while (pool.Count > 0)
            {
                var pooled = pool[0];
                pool.RemoveAt(0);
                if (!pooled.Exists()) continue;
                pooled.SetEffect(IsIEnumerator);
                return pooled;
            }

        if (UResources.Load<SceneObject>("UI/Item/" + kind) is not { } template) return null;
        var copy = Templates.Copy(template);
        copy.Active = true;
        if (copy.Get<BaseLoopListItem>() is not { } entry) return null;
        Anchor(copy.AddRect());
        // Told before its first activation, so that an unanimated list shows it at once.
        entry.SetEffect(IsIEnumerator);
        return entry;
    }

    /// <summary>
    /// Whether this list put up the waiting tip, so that HideMask closes only its own.
    /// </summary>
    [State] private bool hasMask;

    private IEnumerator MakeSplitLines(int number)
    {
        RemoveSplitLines();
        hasMask = true;
        WaitingTip.Show("资源加载中...");
        for (int i = 0; i < splitLines.Length; i++)
        {
            var line = splitLines[i];
            if (!line.isShow) continue;
            var template = UResources.Load<SceneObject>("UI/Item/" + line.obj);
            for (int tries = 1; template is null; tries++)
            {
                // With a CheckResMaxTime of 3 it waits three times and gives up on the fourth try,
                // or at once when the download is complete. Raising fills then also ends the
                // SetList that waits for this routine.
                if (UpdateManager.Ins.IsResDownloadComplete || tries > Client.Update.CheckResMaxTime)
                {
                    fills++;
                    HideMask();
                    UI.Dialog.UIBackTo([new UIStack(UIType.Dialog_MainMenu_Main)]);
                    yield break;
                }
                yield return Wait.Seconds(Client.Update.CheckResInterval);
                if (number != fills) yield break;
                template = UResources.Load<SceneObject>("UI/Item/" + line.obj);
            }
            var copy = Templates.Copy(template);
            if (copy.Rect is not null) Anchor(copy.Rect);
            World.Enter(copy, Host);
            copy.LocalScale = Vector3.One;
            copy.LocalPosition = line.pos;
            if (line.data.Length > 0) copy.Get<BaseLoopListItem>()?.OnSetItemData(i, line.data);
            splitLineList.Add(copy);
        }
        HideMask();
        yield return null;
    }

    private void HideMask()
    {
        if (hasMask) WaitingTip.Close();
        hasMask = false;
    }

    private void RemoveSplitLines()
    {
        foreach (var line in splitLineList)
            if (line.Exists()) line.Destroy();
        splitLineList.Clear();
    }
}
