namespace GameClient;

public class BagItemInfo
{
    public int Amount { get; set; }
}
