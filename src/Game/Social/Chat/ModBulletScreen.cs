namespace GameClient;

public class ModBulletScreen : ClientModule
{
    /// <summary>When the running fight against a boss of the campaign began.</summary>
    public long FightBossTimeStamp { get; set; }
}
