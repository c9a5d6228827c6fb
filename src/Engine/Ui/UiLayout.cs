namespace Engine;

/// <summary>Arranges the groups that asked for it, outer ones first, as soon as somebody wants to know a place or size.</summary>
internal static class UiLayout
{
    private static readonly List<LayoutGroup> waiting = [];
    private static bool working;

    internal static void Ask(LayoutGroup group)
    {
        if (group.isWaiting || !group.Host.IsLive) return;
        group.isWaiting = true;
        waiting.Add(group);
    }

    internal static void Resolve(SceneObject asker)
    {
        if (waiting.Count == 0 || working || !asker.IsLive) return;
        working = true;
        // Arranging an outer group can resize inner ones; a layout that never settles stops after some rounds.
        for (int round = 0; waiting.Count > 0 && round < 64; round++)
        {
            int first = 0;
            for (int i = 1; i < waiting.Count; i++)
                if (waiting[i].Host.Depth < waiting[first].Host.Depth) first = i;
            int depth = waiting[first].Host.Depth;
            for (int i = waiting.Count - 1; i >= 0; i--)
            {
                var group = waiting[i];
                if (group.Host.Depth != depth) continue;
                waiting.RemoveAt(i);
                group.isWaiting = false;
                if (!group.Exists() || !group.Host.IsLive) continue;
                try { group.Arrange(); }
                catch (Exception e) { Log.Exception(e, group); }
            }
        }
        foreach (var group in waiting) group.isWaiting = false;
        waiting.Clear();
        working = false;
    }
}
