using Engine;

/// <summary>
/// Callbacks of a named type over functions of scripts, for types whose parameters and result are objects. Where an
/// operation takes a callback, a script can also just pass its function.
/// </summary>
public static class LuaDelegate
{
    public interface ICreateDelegate
    {
        Delegate CreateDelegate(LuaFunction luaFunction);
    }

    private static Dictionary<Type, ICreateDelegate>? mapBind;

    public static Delegate? Create(Type? deletype, LuaFunction? luaFunc)
    {
        if (deletype is null || luaFunc is null)
        {
            Log.Error($"LuaDelegate.Create: {(deletype is null ? "deletype" : "luaFunc")} == null!");
            return null;
        }
        mapBind ??= [];
        if (!mapBind.TryGetValue(deletype, out var binder))
        {
            if (Bind(deletype) is not { } made) return null;
            mapBind[deletype] = binder = made;
        }
        var callback = binder.CreateDelegate(luaFunc);
        return callback.GetType() == deletype ? callback : ChangeType(deletype, callback);
    }

    private static ICreateDelegate? Bind(Type deletype)
    {
        var signature = deletype.GetMethod("Invoke")!;
        var (result, types) = (signature.ReturnType, signature.GetParameters().Select(p => p.ParameterType).ToArray());
        var isAction = result == typeof(void);
        var problem = types.Any(t => t.IsValueType) ? "参数包含值类型:"
            : !isAction && result.IsValueType ? "返回值是值类型:"
            : types.Length > 4 ? "还没有支持这么多参数的委托:" : null;
        if (problem is not null)
        {
            Log.Error(problem + deletype.FullName);
            return null;
        }
        if (!isAction) types = [result, .. types];
        Type[] binders = isAction
            ? [typeof(Bind_Action), typeof(Bind_Action<>), typeof(Bind_Action<,>), typeof(Bind_Action<,,>), typeof(Bind_Action<,,,>)]
            : [typeof(void), typeof(Bind_Func<>), typeof(Bind_Func<,>), typeof(Bind_Func<,,>), typeof(Bind_Func<,,,>), typeof(Bind_Func<,,,,>)];
        var binder = binders[types.Length];
        return (ICreateDelegate)Activator.CreateInstance(types.Length > 0 ? binder.MakeGenericType(types) : binder)!;
    }

    /// <summary>A callback of another type over the same function.</summary>
    public static Delegate ChangeType(Type targetType, Delegate dele) => Delegate.CreateDelegate(targetType, dele.Target, dele.Method);

    public sealed class Bind_Action : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => () => { f.Call(); };
    }

    public sealed class Bind_Action<T1> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a) => { f.Call(a); };
    }

    public sealed class Bind_Action<T1, T2> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a, T2 b) => { f.Call(a, b); };
    }

    public sealed class Bind_Action<T1, T2, T3> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a, T2 b, T3 c) => { f.Call(a, b, c); };
    }

    public sealed class Bind_Action<T1, T2, T3, T4> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a, T2 b, T3 c, T4 d) => { f.Call(a, b, c, d); };
    }

    private static T? As<T>(LuaFunction f, object? result) => (T?)f.Runtime.Convert(result, typeof(T));

    public sealed class Bind_Func<T> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => () => As<T>(f, f.Call());
    }

    public sealed class Bind_Func<T, T1> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a) => As<T>(f, f.Call(a));
    }

    public sealed class Bind_Func<T, T1, T2> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a, T2 b) => As<T>(f, f.Call(a, b));
    }

    public sealed class Bind_Func<T, T1, T2, T3> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a, T2 b, T3 c) => As<T>(f, f.Call(a, b, c));
    }

    public sealed class Bind_Func<T, T1, T2, T3, T4> : ICreateDelegate
    {
        public Delegate CreateDelegate(LuaFunction f) => (T1 a, T2 b, T3 c, T4 d) => As<T>(f, f.Call(a, b, c, d));
    }
}
