namespace GameClient;

public class ModTask : ClientModule
{
    public Dictionary<string, long> StatValue { get; } = [];
    public Dictionary<string, long> DailyStatValue { get; } = [];

    public override void ResetData() => TaskChecker.ClearRegistedChecker();

    public override void ResetInfo()
    {
        StatValue.Clear();
        DailyStatValue.Clear();
    }
}
