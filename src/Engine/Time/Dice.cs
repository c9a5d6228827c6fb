namespace Engine;

/// <summary>The shared random generator. Whole numbers leave the upper bound out, real numbers include it.</summary>
public static class Dice
{
    private static Random? shared;
    private static Random Source => shared ??= new Random();

    public static void Seed(int seed)
    {
        shared = new Random(seed);
        Whim.Seed(seed);
    }

    public static int Range(int from, int below) => below <= from ? from : Source.Next(from, below);
    public static float Range(float from, float to) => from + (to - from) * Unit;

    /// <summary>From 0 to 1, both possible.</summary>
    public static float Unit => Source.Next(0, 0x1000001) / (float)0x1000000;
}

/// <summary>Chance for what happens beside a running fight, on screens and by the clock. Drawn from <see cref="Dice"/>, it would change that fight.</summary>
public static class Whim
{
    private static Random source = new();

    internal static void Seed(int seed) => source = new Random(seed);

    public static int Range(int from, int below) => below <= from ? from : source.Next(from, below);
    public static float Range(float from, float to) => from + (to - from) * source.NextSingle();
}
