namespace Tests.Payment;

using GameClient;
using NorPlugin.Native;

/// <summary>The desktop's device, but for the operations that a test answers in its place.</summary>
public sealed class TestDevice
{
    private readonly Dictionary<string, Func<object[], object?>> answers = [];

    /// <summary>For <see cref="GameHost"/>: takes the device's place before the client asks it anything.</summary>
    public void Connect(Client client) => NativeLayer.Use(name => new Part(this, DesktopDevice.Open(name)));

    public TestDevice On(string operation, Func<object[], object?> answer)
    {
        answers[operation] = answer;
        return this;
    }

    /// <summary>Offers these features besides those of a desktop.</summary>
    public TestDevice Support(params string[] features) => On("IsSupport", args => features.Contains((string)args[0]) || (string)args[0] == "Order");

    private sealed class Part(TestDevice device, INativeObject original) : INativeObject
    {
        public object? Call(string operation, params object[] args)
        {
            if (device.answers.TryGetValue(operation, out var answer)) return answer(args);
            return original.Call(operation, args) is var result && result is INativeObject made ? new Part(device, made) : result;
        }
    }
}
