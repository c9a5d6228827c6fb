namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Whatever takes the player's money.</summary>
public interface IPayPlugin
{
    bool IsPaying { get; }

    /// <summary>Takes an order over until its outcome is known. One that nobody ever confirms ends without a word.</summary>
    void Pay(PayOrderReq req, PayStruct type, Action<bool>? onDone);

    /// <summary>The platform's record of orders that are paid but not confirmed, as the text of a JSON array; empty when there is none.</summary>
    string GetPaidOrder();

    /// <summary>Tells the platform which of them the server has confirmed.</summary>
    void ConsumeOrder(JObject result);

    /// <summary>Forgets every order.</summary>
    void ResetState();
}

public enum PayType { Normal, RechargeCard }

/// <summary>By what an order is paid.</summary>
public interface PayStruct
{
    PayType Type { get; }
}

/// <summary>By money, or by cash tickets when there are enough.</summary>
public class NormalPay : PayStruct
{
    public PayType Type => PayType.Normal;
}

/// <summary>By a card of the bag.</summary>
public class RechargePay : PayStruct
{
    public PayType Type => PayType.RechargeCard;
    public required RechargeCard info;
    public required PayOrderInfo orderInfo;
}
