namespace GameClient;

public class ModPlayer : ClientModule
{
    public MeInfo Me { get; private set; } = new();
    public NotifyMark NotifyMark { get; } = new();

    public void CheckMonthCard(Action<bool>? onDone = null) => Client.DataPack.AddPack("Player", "CheckMonthCard", onDone: onDone);
}
