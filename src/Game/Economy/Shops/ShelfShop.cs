namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;

/// <summary>A shop whose goods the server replaces at certain hours of the day. They are fetched when somebody wants to see them.</summary>
/// <param name="module">The server's module.</param>
public abstract class ShelfShop<TGoods>(string module, int id, IReadOnlyList<int> hours)
{
    private const float CheckInterval = 2;

    /// <summary>When the goods were last replaced by the hour; 0 until the server has said.</summary>
    private long lastTime;
    private bool isFetching;

    public int ID => id;

    /// <summary>New goods wait to be fetched.</summary>
    public NotifyMark NotifyMark { get; } = new();

    /// <summary>Null until they were fetched; replaced whole each time.</summary>
    public List<TGoods>? OnSaleItems { get; protected set; }

    /// <summary>While somebody listens, new goods are fetched at their hour.</summary>
    public event Action? OnAutoRefresh;

    protected virtual bool IsOpen => true;

    /// <summary>The player has what new goods cost.</summary>
    public abstract bool CanRefresh { get; }

    /// <param name="text">Rising hours, as in "9|21".</param>
    public static List<int> ParseHours(string text) => [.. text.Split('|').Select(hour => int.Parse(hour, CultureInfo.InvariantCulture))];

    public bool IsAutoRefresh()
    {
        if (lastTime <= 0) return true;
        var now = Client.System.NowTime;
        int struck = hours[^1] - 24;
        for (int i = 0; i < hours.Count && hours[i] <= now.Hour; i++) struck = hours[i];
        return lastTime < DateTimeExt.ToTimeStamp(now.Date.AddHours(struck));
    }

    /// <summary>The next hour; from 24 on it is tomorrow's.</summary>
    public int GetNextAutoRefreshTime()
    {
        int now = Client.System.NowTime.Hour;
        for (int i = 0; i < hours.Count; i++)
            if (hours[i] > now) return hours[i];
        return hours[0] + 24;
    }

    public void GetLastRefreshTime(Action<bool>? onDone) =>
        Client.DataPack.Request(module, "GetLastRefreshTime", [ID], reply => SetLastTime(reply[0].AsLong()), onDone);

    /// <param name="onDone">Whether the goods are there, and whether an hour has replaced them.</param>
    public void GetShopItem(Action<bool, bool>? onDone)
    {
        if (OnSaleItems is not null && !IsAutoRefresh())
        {
            onDone?.Invoke(true, false);
            return;
        }
        long before = lastTime;
        isFetching = true;
        Client.DataPack.Request(module, "GetShopItem", [ID], reply => SetLastTime(ReadShelf(reply)), ok =>
        {
            isFetching = false;
            onDone?.Invoke(ok, lastTime != before);
        });
    }

    /// <summary>Pays for new goods. The hours go on as they were.</summary>
    public void RefreshShopItem(Action<bool>? onDone)
    {
        if (CanRefresh) Client.DataPack.Request(module, "RefreshShopItem", [ID], TakeRefreshed, onDone);
        else onDone?.Invoke(false);
    }

    public void Update()
    {
        bool isDue = IsOpen && IsAutoRefresh();
        NotifyMark.ChangeNotify(isDue);
        if (!isDue || isFetching || OnAutoRefresh is null) return;
        GetShopItem((success, isNew) =>
        {
            if (success && isNew) OnAutoRefresh?.Invoke();
        });
    }

    /// <summary>The shop is gone: it checks nothing and lights no dot any more.</summary>
    public virtual void Stop()
    {
        Client.Timer.RemoveUpdateTimer(CheckInterval, Update);
        NotifyMark.Reset();
    }

    protected void Start(NotifyMark parent)
    {
        NotifyMark.SetParentNotify(parent);
        Client.Timer.AddUpdateTimer(CheckInterval, Update);
    }

    /// <summary>Takes the goods from the reply to "GetShopItem" and returns when they were last replaced.</summary>
    protected abstract long ReadShelf(Reply reply);

    /// <summary>Takes the balance and the goods from the reply to "RefreshShopItem".</summary>
    protected abstract void TakeRefreshed(Reply reply);

    private void SetLastTime(long time)
    {
        lastTime = time;
        NotifyMark.ChangeNotify(IsOpen && IsAutoRefresh());
    }
}
