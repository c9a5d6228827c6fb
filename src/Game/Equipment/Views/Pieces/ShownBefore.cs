namespace GameUI;

using System.Runtime.CompilerServices;

/// <summary>What a dialog showed at each step of the way back: one that lies below another is released and comes back empty.</summary>
internal sealed class ShownBefore<T> where T : class
{
    private readonly ConditionalWeakTable<UIStack, T> steps = [];

    public void Keep(T shown) => steps.AddOrUpdate(UI.Dialog.CurrentStack, shown);

    /// <summary>Null closes the dialog, since it has nothing to say.</summary>
    public T? Recall()
    {
        if (steps.TryGetValue(UI.Dialog.CurrentStack, out var shown)) return shown;
        UI.Dialog.AfterChange(UI.Dialog.CloseUI);
        return null;
    }
}
