namespace GameClient;

public static class HeroInfoListExt
{
    /// <summary>
    /// The heroes of each career, for a tab each. Careers of one name share a list; an empty one stays.
    /// </summary>
    public static Dictionary<CareerData, List<HeroInfo>> SplitByCareer(this List<HeroInfo> heroList) =>
        Client.Hero.GetAllCareers().DistinctBy(career => career.Name)
            .ToDictionary(career => career, career => heroList.FindAll(hero => hero.Data.Data.Career?.Name == career.Name));
}
