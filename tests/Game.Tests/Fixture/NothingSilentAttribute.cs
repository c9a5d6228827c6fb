[assembly: Tests.NothingSilent]

namespace Tests;

using System.Collections.Concurrent;
using System.Reflection;
using Xunit.Sdk;

/// <summary>Fails every test in which client, server or fixture have logged an error that it didn't announce with <see cref="GameHost.Expect"/>.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class NothingSilentAttribute : BeforeAfterTestAttribute
{
    private static readonly ConcurrentQueue<GameHost> Hosts = new();

    internal static void Watch(GameHost host) => Hosts.Enqueue(host);

    public override void After(MethodInfo methodUnderTest)
    {
        List<string> errors = [];
        while (Hosts.TryDequeue(out var host))
        {
            host.Conclude();
            errors.AddRange(host.UnexpectedErrors);
        }
        if (errors.Count > 0) Assert.Fail($"{errors.Count} errors that the test doesn't expect:\n{string.Join('\n', errors.Distinct().Take(5))}");
    }
}
