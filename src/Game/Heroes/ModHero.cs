namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModHero : ClientModule
{
    private readonly Dictionary<int, HeroData> heroList = [];

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("HeroData");
        while (row.Read())
        {
            var data = new BaseHeroData(row);
            heroList.Add(data.ID, new HeroData(data));
        }
    }

    public override void ResetData() => heroList.Clear();

    public HeroData? Item(int id) => heroList.GetValueOrDefault(id);
    public BaseHeroData? GetBaseData(int id) => Item(id)?.Data;

    /// <summary>Creates the player's role under a nickname; the server gives the first heroes.</summary>
    public void FirstUnlock(string nickName, Action<bool>? onDone) =>
        Client.DataPack.AddPack("Hero", "FirstUnlockHero", [nickName], onDone);
}
