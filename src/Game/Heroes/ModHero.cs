namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModHero : ClientModule
{
    private readonly Dictionary<int, HeroData> heroList = [];
    private readonly Dictionary<int, CareerData> careers = [];

    public SkillPoint SkillPoint { get; } = new();

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("HeroCareer");
        while (row.Read())
        {
            var career = new CareerData(row);
            careers.Add(career.ID, career);
        }
        row = db.ReadFullTable("HeroData");
        while (row.Read())
        {
            var data = new BaseHeroData(row);
            heroList.Add(data.ID, new HeroData(data));
        }
    }

    public override void ResetData()
    {
        careers.Clear();
        heroList.Clear();
    }

    public HeroData? Item(int id) => heroList.GetValueOrDefault(id);
    public BaseHeroData? GetBaseData(int id) => Item(id)?.Data;
    public CareerData? GetCareer(int id) => careers.GetValueOrDefault(id);

    /// <summary>One to three stars; the colour says how often they were full before.</summary>
    public static int GetRankStarCount(int rank) => rank % 3 is 0 ? 3 : rank % 3;

    public static string GetRankStarItemName(int rank) => rank < 4 ? "StarYellowItem" : rank < 7 ? "StarBlueItem" : "StarPurpleItem";

    /// <summary>Creates the player's role under a nickname; the server gives the first heroes.</summary>
    public void FirstUnlock(string nickName, Action<bool>? onDone) =>
        Client.DataPack.AddPack("Hero", "FirstUnlockHero", [nickName], onDone);
}
