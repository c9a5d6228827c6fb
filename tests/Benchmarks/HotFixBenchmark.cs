namespace Benchmarks;

using System.Runtime.CompilerServices;
using Benchmarks.Replaceable;

/// <summary>What it costs an operation to offer its replacement by a script while there is none.</summary>
internal class HotFixBenchmark : IBenchmark
{
    private const int Calls = 20_000_000;

    private readonly Shelf shelf = new();
    private readonly int price = 3;

    [MethodImpl(MethodImplOptions.NoInlining)]
    private int Plain(int count) => price + count;

    public void Run()
    {
        const int turns = 15;
        double[] longer = new double[turns];
        // The first turns only let the compiler settle.
        for (int turn = -5; turn < turns; turn++)
        {
            var difference = Measure.Time(SumOffered) - Measure.Time(SumPlain);
            if (turn >= 0) longer[turn] = difference * 1e6 / Calls;
        }
        Array.Sort(longer);
        Console.WriteLine($"hot fix: an operation that can be replaced takes {longer[turns / 2]:0.00} ns longer");
    }

    // Each call waits for the one before.
    private void SumOffered()
    {
        var sum = 0;
        for (int i = 0; i < Calls; i++) sum = shelf.Price(sum);
    }

    private void SumPlain()
    {
        var sum = 0;
        for (int i = 0; i < Calls; i++) sum = Plain(sum);
    }
}
