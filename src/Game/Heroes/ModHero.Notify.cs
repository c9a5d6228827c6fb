namespace GameClient;

using System.Collections;
using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// Keeps the heroes' red dots, a little in each frame so that a long roster never holds one up, and remembers which
/// heroes the player hasn't looked at yet.
/// </summary>
public partial class ModHero
{
    private const string NewHeroFile = "Readable/NewHero";

    /// <summary>The two leads, whom everybody has: they are never marked as new.</summary>
    private const int FirstLead = 8001, SecondLead = 8002;

    /// <summary>By the catalogue's number, whether a hero is still marked as new.</summary>
    public Dictionary<int, bool> NewHeroRead { get; } = [];

    /// <summary>Red dots are for heroes who fight on the idle level or in a defence.</summary>
    public void CheckNotify() => this.StartRoutine(CheckingNotify());

    /// <summary>After potions have come or gone.</summary>
    public void CheckUpgrade() => this.StartRoutine(CheckingUpgrade());

    /// <summary>After pieces of equipment have come or gone.</summary>
    public void CheckCanEquip() => this.StartRoutine(CheckingCanEquip());

    private static IEnumerator CheckingNotify()
    {
        yield return null;
        foreach (var hero in Client.Me.UnSortMyHeros)
        {
            var isWanted = hero.IsInHook || hero.IsInDefence;
            if (hero.NotifyEnabled == isWanted || !hero.IsUnlocked) continue;
            hero.NotifyEnabled = isWanted;
            yield return null;
        }
    }

    private static IEnumerator CheckingUpgrade()
    {
        foreach (var hero in Client.Me.GetMyHeros())
        {
            yield return null;
            hero.CheckUpGrade();
        }
    }

    private static IEnumerator CheckingCanEquip()
    {
        foreach (var hero in Client.Me.GetMyHeros())
        {
            hero.CanEquipNotify?.ChangeNotify(false);
            // The mark may go while others are looked at.
            for (int slot = 0; slot < hero.Equips.Length && hero.CanEquipNotify is { } mark; slot++)
            {
                if (hero.GetRecommondEquip(slot) is null) continue;
                mark.ChangeNotify(true);
                yield return null;
            }
        }
    }

    public bool IsShowNewHero(int id) => NewHeroRead.GetValueOrDefault(id);

    /// <param name="id">The hero's number in the catalogue.</param>
    /// <param name="show">True when he has come, false when he was looked at. Each is new only once.</param>
    public void SetNewHeroRead(int id, bool show)
    {
        if (NewHeroRead.TryGetValue(id, out var known) ? show || !known : id is FirstLead or SecondLead || Client.Me.HasHeroInClass(id)) return;
        NewHeroRead[id] = show;
        CacheFile.Save(NewHeroFile, JArray.From(NewHeroRead, entry => new JArray { entry.Key, entry.Value }).ToString());
    }

    /// <summary>False when there is nothing to read, or not all of it.</summary>
    private bool ReadNewHeroes()
    {
        string? text = null;
        if (!CacheFile.Read(NewHeroFile, ref text)) return false;
        try
        {
            foreach (var entry in JToken.Parse(text!)!.AsArray()) NewHeroRead[entry[0].AsInt()] = entry[1].AsBool();
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }

    /// <summary>One to three stars; the colour says how often they were full before.</summary>
    public static int GetRankStarCount(int rank) => rank % 3 is 0 ? 3 : rank % 3;

    public static string GetRankStarItemName(int rank) => rank < 4 ? "StarYellowItem" : rank < 7 ? "StarBlueItem" : "StarPurpleItem";
}
