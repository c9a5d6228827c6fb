namespace Tests;

using System.Globalization;

/// <summary>For tests that play by chance: the environment can give them another seed or more rounds.</summary>
public static class Chance
{
    public static int Setting(string name, int otherwise) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out var value) ? value : otherwise;
}
