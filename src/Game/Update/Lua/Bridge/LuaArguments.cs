/*
 * Converts script values into arguments for game methods and picks the overload they suit best.
 * Invoke has Fit price each candidate, Fit adds up the costs that TryConvert gives for the single
 * values, and the cheapest method is called. Convert is the form for one value and throws where
 * TryConvert answers false. A script function becomes a delegate through Callback, and what the
 * function answers goes back through Convert.
 */
using System.Linq.Expressions;
using System.Reflection;

/// <summary>Makes of the values of a script what a member of the game takes, and chooses among methods of one name.</summary>
internal sealed class LuaArguments
{
    /// <summary>
    /// Marks a method or a number type as unusable. The search in Invoke starts at this cost, so
    /// only a lower total can win.
    /// </summary>
    private const int NoFit = 1000;

    /// <summary>
    /// Maker compiles an expression, so its factory is kept for each delegate type. The factory
    /// itself makes a new delegate at each conversion.
    /// </summary>
    private readonly Dictionary<Type, Func<LuaFunction, Delegate>> callbacks = [];

    /// <summary>Answers the result, then what the method wrote into its parameters.</summary>
    public object?[] Invoke(MethodBase[] methods, object? target, ReadOnlySpan<object?> values, string name)
    {
        (MethodBase? Method, object?[] Arguments, int Cost) best = (null, [], NoFit);
        // On equal cost the earlier method stays. For the value 3, an int parameter costs 0, a
        // long 1 and a double 2, so the int overload wins.
        foreach (var method in methods)
            if (Fit(method.GetParameters(), values, out var arguments) is var cost && cost < best.Cost) best = (method, arguments, cost);
        if (best.Method is not { } chosen) throw new LuaException($"{name} doesn't take these arguments");
        var result = chosen is ConstructorInfo constructor ? constructor.Invoke(best.Arguments) : HotFix.Call(chosen, target, best.Arguments);
        // By-ref parameters are read from the argument array after the call, in the order of
        // declaration. A method with a bool result and one out parameter answers two values.
        return [result, .. best.Arguments.Where((_, i) => chosen.GetParameters()[i].ParameterType.IsByRef)];
    }

    /// <summary>How badly the values fit. Those that a parameter doesn't need may be left out.</summary>
    private int Fit(ParameterInfo[] parameters, ReadOnlySpan<object?> values, out object?[] arguments)
    {
        arguments = new object?[parameters.Length];
        var cost = 0;
        for (int i = 0; i < parameters.Length; i++)
        {
            var type = parameters[i].ParameterType;
            // The last parameter gathers the remaining values, unless exactly one value stands
            // there and already is such an array; that one is passed on as it is.
            if (i == parameters.Length - 1 && parameters[i].IsDefined(typeof(ParamArrayAttribute), false)
                && !(values.Length == i + 1 && type.IsInstanceOfType(values[i])))
            {
                // With no values left the array is empty. For (string, params int[]) and the
                // values "a", 1, 2 it has length 2.
                var rest = Array.CreateInstance(type.GetElementType()!, Math.Max(0, values.Length - i));
                for (int j = 0; j < rest.Length; j++)
                {
                    if (!TryConvert(values[i + j], type.GetElementType()!, out var item, out var price)) return NoFit;
                    rest.SetValue(item, j);
                    // One more for each gathered value, so that a method which names its
                    // parameters one by one beats this one at equal prices.
                    cost += price + 1;
                }
                arguments[i] = rest;
                return cost;
            }
            if (i < values.Length)
            {
                // A by-ref type such as int& is converted as int. If the value is missing
                // altogether, the slot stays null.
                if (!TryConvert(values[i], type.IsByRef ? type.GetElementType()! : type, out arguments[i], out var price)) return NoFit;
                cost += price;
            }
            else if (parameters[i].HasDefaultValue) arguments[i] = parameters[i].DefaultValue;
            else if (!type.IsByRef) return NoFit;
        }
        // Too many values rule the method out. A params method has already returned above, since
        // it takes any number.
        return values.Length > parameters.Length ? NoFit : cost;
    }

    public object? Convert(object? value, Type type) =>
        TryConvert(value, type, out var converted, out _) ? converted : throw new LuaException($"{value ?? "nil"} is no {type.Name}");

    /// <param name="cost">0 for what a script would write for this type, more for what merely can be used.</param>
    public bool TryConvert(object? value, Type type, out object? converted, out int cost)
    {
        converted = value;
        cost = 0;
        // A value for int? is judged as an int; null keeps the nullable type, so the next line can
        // accept it.
        type = Nullable.GetUnderlyingType(type) is { } inner && value is not null ? inner : type;
        if (value is null) return !type.IsValueType || Nullable.GetUnderlyingType(type) is not null;
        if (value is long or double && type != typeof(object)) return TryNumber(value, type, out converted, out cost);
        if (value is LuaFunction function && type.IsSubclassOf(typeof(Delegate)))
        {
            converted = Callback(type, function);
            return true;
        }
        // The value is replaced too, so that the check below sees the type itself and not the
        // reference.
        if (value is ClassReference reference && type == typeof(Type)) converted = value = reference.Type;
        // Whoever gets a type may make an object of it.
        if (value is Type named && !ScriptAccess.IsOpen(named) && named != typeof(string)) return false;
        // A string parameter takes "a" at cost 0 as well, so between char and string the earlier
        // overload wins.
        if (value is string { Length: 1 } letter && type == typeof(char))
        {
            converted = letter[0];
            return true;
        }
        // A base class or interface costs 1 and object 4, so the more specific overload is
        // preferred.
        cost = type == value.GetType() ? 0 : type == typeof(object) ? 4 : 1;
        return type.IsInstanceOfType(value);
    }

    private static bool TryNumber(object value, Type type, out object? converted, out int cost)
    {
        converted = null;
        var isWhole = value is long || value is double number && number == Math.Floor(number);
        cost = Type.GetTypeCode(type) switch
        {
            TypeCode.Double or TypeCode.Single or TypeCode.Decimal => isWhole ? 2 : 0,
            TypeCode.Int32 or TypeCode.Int64 when !type.IsEnum => type == typeof(int) ? 0 : 1,
            >= TypeCode.SByte and <= TypeCode.UInt64 => 3,
            _ => NoFit,
        };
        if (cost == NoFit || (!isWhole && cost > 0)) return false;
        try
        {
            // A number too large for the type, such as 300 for a byte, overflows here; the answer
            // is then false and Fit drops that overload.
            converted = type.IsEnum ? Enum.ToObject(type, System.Convert.ToInt64(value)) : System.Convert.ChangeType(value, type);
            return true;
        }
        catch (OverflowException)
        {
            return false;
        }
    }

    /// <summary>A callback of the game's own kind that calls a function of a script.</summary>
    private Delegate Callback(Type type, LuaFunction function)
    {
        if (!callbacks.TryGetValue(type, out var make)) callbacks[type] = make = Maker(type);
        return make(function);
    }

    private Func<LuaFunction, Delegate> Maker(Type type)
    {
        var (signature, function) = (type.GetMethod("Invoke")!, Expression.Parameter(typeof(LuaFunction)));
        var result = signature.ReturnType;
        var parameters = signature.GetParameters().Select(p => Expression.Parameter(p.ParameterType)).ToArray();
        // Runs at each call of the delegate, while the expression around it is built only once for
        // the type.
        Func<LuaFunction, object?[], object?> call = (target, values) =>
        {
            var answer = target.Call(values);
            if (result == typeof(void)) return null;
            // No answer becomes the default, such as 0 or false, because the cast that follows
            // cannot unbox null into a plain value type.
            return answer is null && result.IsValueType ? Activator.CreateInstance(result) : Convert(answer, result);
        };
        Expression body = Expression.Invoke(Expression.Constant(call), function,
            Expression.NewArrayInit(typeof(object), parameters.Select(p => Expression.Convert(p, typeof(object)))));
        if (result != typeof(void)) body = Expression.Convert(body, result);
        // The outer lambda takes the script function and returns the inner one, a delegate of the
        // wanted type that holds on to that function.
        return Expression.Lambda<Func<LuaFunction, Delegate>>(Expression.Lambda(type, body, parameters), function).Compile();
    }
}
