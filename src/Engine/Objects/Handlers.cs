/*
 * Invokes the listeners of a delegate one at a time, each inside its own try, so an exception is
 * logged with that listener's target and the next one still runs; null means nobody listens.
 */
namespace Engine;

/// <summary>Calls everybody who listens to something, also when one of them fails.</summary>
internal static class Handlers
{
    internal static void Call(Action? handlers)
    {
        if (handlers is null) return;
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { handler(); }
            catch (Exception e) { Log.Exception(e, handler.Target); }
        }
    }

    internal static void Call<T>(Action<T>? handlers, T value)
    {
        if (handlers is null) return;
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { handler(value); }
            catch (Exception e) { Log.Exception(e, handler.Target); }
        }
    }
}
