using System.Reflection;
using Engine;

/// <summary>What a script has put in an operation's place. One that fails leaves the operation as it was written.</summary>
[ClosedToScripts]
public sealed class Replacement
{
    private readonly LuaFunction function;
    private readonly ParameterInfo[] parameters;
    private object?[] written = [];
    private bool isRunning, isOwnCall;

    internal Replacement(MethodInfo operation, FieldInfo place, LuaFunction function)
    {
        Operation = operation;
        Place = place;
        this.function = function;
        parameters = operation.GetParameters();
    }

    internal MethodInfo Operation { get; }
    internal FieldInfo Place { get; }

    /// <summary>What the operation returns after a call that was answered.</summary>
    public object? Answer { get; private set; }

    /// <summary>What it then writes into the parameter at that place, which is <c>ref</c> or <c>out</c>.</summary>
    public object? Written(int parameter) => written[parameter];

    public bool Answers() => AnswersList([]);
    public bool Answers(object? first) => AnswersList([first]);
    public bool Answers(object? first, object? second) => AnswersList([first, second]);
    public bool Answers(object? first, object? second, object? third) => AnswersList([first, second, third]);
    public bool Answers(object? first, object? second, object? third, object? fourth) => AnswersList([first, second, third, fourth]);

    /// <summary>The operation's first question at each call, with the object that it belongs to. False lets it run as it was written.</summary>
    public bool AnswersList(object?[] arguments)
    {
        bool isWritten = isRunning || isOwnCall;
        isOwnCall = false;
        if (isWritten) return false;
        bool isFirst = function.Runtime.IsIdle;
        isRunning = true;
        try
        {
            TakeIn(function.Runtime.Call(function, arguments), arguments);
            return true;
        }
        catch (LuaException e)
        {
            Log.Exception(e, $"{Operation.DeclaringType!.Name}.{Operation.Name}");
            // It would take its time again at every call. Within another script the time may have been that one's.
            if (e.IsOverdue && isFirst) HotFix.Drop(Operation);
            return false;
        }
        finally
        {
            isRunning = false;
        }
    }

    /// <summary>The function answers the result, then what belongs into the parameters. Those that it leaves out stay as they are.</summary>
    private void TakeIn(object?[] answers, object?[] arguments)
    {
        Answer = Operation.ReturnType == typeof(void) ? null : function.Runtime.Convert(LuaRuntime.First(answers), Operation.ReturnType);
        int next = 1;
        object?[] values = [.. arguments.AsSpan(Operation.IsStatic ? 0 : 1)];
        foreach (var parameter in parameters)
            if (parameter.ParameterType.IsByRef && !parameter.IsIn && next < answers.Length)
                values[parameter.Position] = function.Runtime.Convert(answers[next++], parameter.ParameterType.GetElementType()!);
        written = values;
    }

    /// <summary>For a call from the replacement itself: that one runs as written, but what it leads to is replaced again.</summary>
    internal object? CallWritten(MethodBase method, object? target, object?[]? arguments)
    {
        if (!isRunning) return method.Invoke(target, arguments);
        isRunning = false;
        isOwnCall = true;
        try
        {
            return method.Invoke(target, arguments);
        }
        finally
        {
            isRunning = true;
            isOwnCall = false;
        }
    }
}
