namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>An entry of the hero handbook: who can be won over, and for how many of his soul stones.</summary>
public class HeroFieldData(DbReader row) : NotifyOwner
{
    /// <summary>The hero's number in the catalogue.</summary>
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public int SoulStoneID { get; } = (int)row.GetValue("SoulStoneID");
    public int SoulStoneCost { get; } = (int)row.GetValue("SoulStoneCost");
    public SoulStone? SoulStone => Client.Item.Item(SoulStoneID) as SoulStone;

    public bool IsUnlocked => Client.Me.HasHeroInClass(ID);

    /// <summary>Wins the hero.</summary>
    public void Call(Action<bool, List<RewardItemInfo>?>? OnDone) => Client.DataPack.RequestValue<List<RewardItemInfo>>("Hero", "UnlockHero", [ID], reply =>
    {
        var hero = new HeroInfo(reply[0].AsObject());
        Client.Me.AddHero(hero);
        SoulStone?.SetAmount(reply[1].AsInt(), null);
        Client.EventMgr.SendEvent(EventEnum.Task_UnLockHero, hero.Data.Data.ID);
        return [new RewardItemInfo(ID, 1)];
    }, OnDone);

    protected override NotifyMark CreateMark() => GameClient.NotifyMark.Under(Client.Hero.HeroFieldNotifyMark);
    protected override void Watch(NotifyWatch watch) => watch.Amount(SoulStone);

    /// <summary>There are enough stones to win him.</summary>
    public override void CheckNotify() => NotifyMark?.ChangeNotify(SoulStone?.NowAmount >= SoulStoneCost);
}
