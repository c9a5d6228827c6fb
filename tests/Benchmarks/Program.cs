using System.Diagnostics;
using Benchmarks;

// The renderer needs a screen; where there is none, a virtual one does.
if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY") + Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")))
{
    using var again = Process.Start("xvfb-run", ["-a", "-s", "-screen 0 1920x1920x24", "dotnet", typeof(IBenchmark).Assembly.Location, .. args]);
    again.WaitForExit();
    return again.ExitCode;
}

// Benchmarks [part of a name]. Each class that implements IBenchmark is one; it prints ratios measured side by side.
foreach (var type in typeof(IBenchmark).Assembly.GetTypes().Where(t => t.IsClass && t.IsAssignableTo(typeof(IBenchmark))).OrderBy(t => t.Name))
    if (args.Length == 0 || type.Name.Contains(args[0], StringComparison.OrdinalIgnoreCase))
        ((IBenchmark)Activator.CreateInstance(type)!).Run();
return Environment.ExitCode;
