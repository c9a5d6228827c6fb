namespace Engine;

using System.Reflection;

/// <summary>
/// Something that happens to an element: a click, a change. Templates bind it to operations by name; code adds handlers.
/// Copies take over what the template bound, not what code added.
/// </summary>
public abstract class UiEventBase
{
    internal List<Binding>? bindings;

    /// <summary>Whether anybody does something when it happens.</summary>
    public bool IsHeard => bindings is { Count: > 0 } || HasHandlers;

    private protected abstract bool HasHandlers { get; }

    internal sealed class Binding(Component target, MethodInfo operation, object? argument, bool takesValue)
    {
        internal Component Target => target;
        internal MethodInfo Operation => operation;
        internal object? Argument => argument;
        internal bool TakesValue => takesValue;

        private Delegate? call;

        internal void Invoke(object? value)
        {
            if (!Target.Exists()) return;
            if (Operation.GetParameters().Length == 0 && Operation.ReturnType == typeof(void))
                ((Action)(call ??= Operation.CreateDelegate<Action>(Target)))();
            else Operation.Invoke(Target, Operation.GetParameters().Length == 0 ? null : [TakesValue ? value : Argument]);
        }
    }

    internal void CopyBindings(UiEventBase from, Func<Component, Component> map)
    {
        bindings = from.bindings?.ConvertAll(b => new Binding(map(b.Target), b.Operation, b.Argument, b.TakesValue));
    }

    private protected void CallBindings(object? value)
    {
        if (bindings is null) return;
        foreach (var binding in bindings)
        {
            try { binding.Invoke(value); }
            catch (Exception e) { Log.Exception((e as TargetInvocationException)?.InnerException ?? e, binding.Target); }
        }
    }
}

public sealed class UiEvent : UiEventBase
{
    private Action? handlers;
    private protected override bool HasHandlers => handlers is not null;

    public void Add(Action handler) => handlers += handler;
    public void Remove(Action handler) => handlers -= handler;
    /// <summary>Forgets every handler that code added.</summary>
    public void Clear() => handlers = null;
    /// <summary>Replaces every handler that code added.</summary>
    public void Set(Action? handler) => handlers = handler;

    public void Invoke()
    {
        // A handler that a bound operation sets counts from the next time on.
        var present = handlers;
        CallBindings(null);
        Handlers.Call(present);
    }
}

public sealed class UiEvent<T> : UiEventBase
{
    private Action<T>? handlers;
    private protected override bool HasHandlers => handlers is not null;

    public void Add(Action<T> handler) => handlers += handler;
    public void Remove(Action<T> handler) => handlers -= handler;
    public void Clear() => handlers = null;
    public void Set(Action<T>? handler) => handlers = handler;

    public void Invoke(T value)
    {
        var present = handlers;
        if (bindings is not null) CallBindings(value);
        Handlers.Call(present, value);
    }
}
