namespace GameUI;

using Engine;
using NorPlugin.Focus;

/// <summary>Bringing an entry of the back stack up again, and the canvases of its depths.</summary>
public sealed partial class ModDialog
{
    private const int OrdersPerDepth = 100, CityGroup = 1;

    private readonly Queue<Action> afterChange = new();
    private int changes;

    /// <summary>
    /// Runs an action when the layer has finished opening or closing, at once when it is idle. What answers a closing
    /// dialog by opening or closing others belongs here.
    /// </summary>
    public void AfterChange(Action action)
    {
        if (changes == 0) action();
        else afterChange.Enqueue(action);
    }

    private Change BeginChange()
    {
        changes++;
        return new Change(this);
    }

    private readonly ref struct Change(ModDialog layer)
    {
        public void Dispose()
        {
            if (--layer.changes > 0) return;
            FocusManager.Ins.Regroup();
            while (layer.afterChange.TryDequeue(out var action))
            {
                try
                {
                    action();
                }
                catch (Exception e)
                {
                    Log.Exception(e, layer);
                }
            }
        }
    }

    private void HideAll(List<UIType> types)
    {
        foreach (var type in types) GetBaseUI<DialogUI>(type)?.HideUI();
    }

    /// <param name="isStep">A step back puts every screen on the canvas of its depth and reports the top one; a longer way leaves those that
    /// still exist where they are.</param>
    private void Restore(UIStack left, UIStack target, bool isStep)
    {
        var types = target.GetTypeList();
        for (int i = 0; i < types.Count; i++)
        {
            int depth = i;
            bool isTop = i == types.Count - 1;
            if (GetBaseUI<DialogUI>(types[i]) is { } screen)
            {
                if (isStep) screen.Host.SetParentAndResetArgs(GetLayer(depth));
                BringBack(screen, isTop, isStep);
            }
            else if (BaseUIInfo.Get(types[i]) is { } info)
                base.ShowUI<BaseUI>(info, shown =>
                {
                    target.Arguments.GetValueOrDefault(info.Type)?.Invoke(shown);
                    shown.Host.SetParentAndResetArgs(GetLayer(depth));
                    BringBack(shown, isTop, report: true);
                });
            else continue;
            SendEnterDialog(types[i]);
        }

        void BringBack(BaseUI screen, bool isTop, bool report)
        {
            if (!isTop)
            {
                screen.PauseUI();
                return;
            }
            screen.ResumeUI();
            if (report) OnBack?.Invoke(left, target);
        }
    }

    public void PauseItem(IReadOnlyList<string> names, SceneObject parent) =>
        ForEach(names, "Pause", (item, index) => Gather(item, index, parent, item.PauseItem));

    public void ResumeItem(IReadOnlyList<string> names, SceneObject parent) =>
        ForEach(names, "Resume", (item, index) => Gather(item, index, parent, item.ResumItem));

    private static void Gather(BaseItem item, int index, SceneObject parent, Action<Action?> change)
    {
        change(null);
        item.Host.SetParent(parent);
        item.Host.SiblingIndex = index;
    }

    /// <summary>The canvas of a depth: 0 holds the menu, k its k-th dialog. Made when first needed and kept.</summary>
    public SceneObject GetLayer(int index)
    {
        while (dialogLaysers.Count <= index)
        {
            int depth = dialogLaysers.Count;
            var layer = new SceneObject(depth.ToString()) { Layer = Host.Layer };
            layer.AddRect().Stretch();
            var canvas = layer.Add<Canvas>();
            canvas.overridesSorting = true;
            canvas.sortingLayer = this.GetAbove<Canvas>()?.SortingLayer ?? 0;
            canvas.sortingOrder = depth * OrdersPerDepth;
            // With a remote control, the arrows go from the main screen into the city behind it, but not out of a dialog.
            var root = layer.Add<FocusRoot>();
            root.PriorityLevel = depth;
            root.RootLayer = depth == 0 ? CityGroup : 0;
            World.Enter(layer, Host);
            layer.SiblingIndex = depth;
            dialogLaysers.Add(layer);
        }
        return dialogLaysers[index];
    }
}
