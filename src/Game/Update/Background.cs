using Engine;
using NorPlugin.Pack;

/// <summary>Work that would hold up the frame. It runs beside it; the result comes to the main thread at the start of a frame.</summary>
internal static class Background
{
    /// <param name="work">Touches nothing that the main thread may change meanwhile, and writes no log.</param>
    /// <param name="onDone">Gets the result, or what the work raised.</param>
    public static void Run<T>(Func<T> work, Action<T?, Exception?> onDone)
    {
        Traffic.Begin();
        Task.Run(() =>
        {
            T? result = default;
            Exception? failure = null;
            try
            {
                result = work();
            }
            catch (Exception e)
            {
                failure = e;
            }
            World.OnMainThread(() => onDone(result, failure));
            Interlocked.Decrement(ref Traffic.Running);
        });
    }
}
