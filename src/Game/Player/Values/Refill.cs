namespace GameClient;

/// <summary>The purchase of a value that also comes back by itself.</summary>
internal static class Refill
{
    /// <param name="boughtToday">The counter of the day's purchases.</param>
    /// <param name="setValue">Takes the new value, and since when it grows.</param>
    public static void Buy(string module, string action, string boughtToday, Action<long, long> setValue, EventEnum bought, Action<bool>? onDone) =>
        Client.DataPack.Request(module, action, null, reply =>
        {
            Client.System.DailyValue[boughtToday] = reply[0].AsInt();
            Client.Me.Gem.SetAmount(reply[1].AsInt(), null);
            setValue(reply[2].AsLong(), reply[3].AsLong());
            Client.EventMgr.SendEvent(bought);
        }, onDone);
}
