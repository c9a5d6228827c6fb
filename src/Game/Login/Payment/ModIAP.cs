namespace GameClient;

public class ModIAP : ClientModule
{
    public PayOrderInfo? GetOrderByPrice(int price) => null;
    public void GetReward(Action<bool, bool>? onDone) => onDone?.Invoke(false, false);
}
