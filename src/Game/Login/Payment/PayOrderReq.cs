namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>An order that the server has made, until it is known whether it was paid.</summary>
public class PayOrderReq(PayOrderData data, string cpOrderID, int count, float price, JObject ext)
{
    public PayOrderData Data { get; } = data;

    /// <summary>The server's name for it.</summary>
    public string CpOrderID { get; } = cpOrderID;
    public int Count { get; } = count;
    public float Price { get; } = price;

    /// <summary>For the platform, from the server.</summary>
    public JObject Ext { get; } = ext;

    /// <summary>Server time.</summary>
    public long CreateTime { get; } = Client.System.NowTimeStamp;

    /// <summary>The outcome is known.</summary>
    public bool HasBack { get; private set; }
    public bool IsSuccess { get; private set; }
    public bool IsChecking { get; set; }

    /// <summary>Hears once whether it was paid.</summary>
    public Action<bool>? Callback { get; set; }

    /// <summary>The payer hears of it in the next frame.</summary>
    public void SetResult(bool isSuccess)
    {
        HasBack = true;
        IsSuccess = isSuccess;
    }

    public void InvokeCallback() => Callback?.Invoke(IsSuccess);
}
