namespace Benchmarks.Replaceable;

using System.Runtime.CompilerServices;

/// <summary>The build offers its operation to scripts, as it does those of the game.</summary>
internal class Shelf
{
    private readonly int price = 3;

    [MethodImpl(MethodImplOptions.NoInlining)]
    public int Price(int count) => price + count;
}
