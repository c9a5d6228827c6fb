namespace Engine;

/// <summary>What the program can tell of the device it runs on.</summary>
public static class Device
{
    /// <summary>The language of its system, such as "zh-CN"; empty when the system doesn't say.</summary>
    public static string Language =>
        new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable)
            .FirstOrDefault(l => !string.IsNullOrEmpty(l))?.Split('.')[0].Replace('_', '-') ?? "";
}
