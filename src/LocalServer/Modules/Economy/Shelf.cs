namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>
/// What one shop shows one player. It is filled anew only when he asks for the goods, so that the place he names in a purchase
/// means what he saw there.
/// </summary>
internal sealed class Shelf
{
    public sealed class Place
    {
        /// <summary>A row of the shop's table of goods.</summary>
        public int Goods { get; set; }
        public int Bought { get; set; }
    }

    public List<Place> Places { get; set; } = [];

    /// <summary>When an hour of the shop last filled it; 0 for never.</summary>
    public long Time { get; set; }

    /// <summary>Fills it if one of the hours has struck since.</summary>
    public void Restock(long now, int[] hours, Func<IEnumerable<Row>> draw)
    {
        if (Time >= hours.Max(hour => Calendar.Next(now, hour) - Calendar.Day)) return;
        Fill(draw());
        Time = now;
    }

    public void Fill(IEnumerable<Row> goods) => Places = [.. goods.OrderBy(row => row.Id).Select(row => new Place { Goods = row.Id })];
}
