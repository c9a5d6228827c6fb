namespace GameClient;

using NorPlugin.Data.Json;

public class ModPlayer : ClientModule
{
    public MeInfo Me { get; private set; } = new();
    public NotifyMark NotifyMark { get; } = new();

    public override void InitInfo(JObject json) => Me.Init(json);

    public void CheckMonthCard(Action<bool>? onDone = null) => Client.DataPack.AddPack("Player", "CheckMonthCard", onDone: onDone);
}
