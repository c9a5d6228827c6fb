namespace GameClient;

public class ModLimitHero : ClientModule
{
    public void QueryLimitHero(Action<bool>? onDone = null) => Client.DataPack.AddPack("Mall", "InitLimitHero", args: [0, 0], onDone: onDone);
}
