/*
 * Lets heroes train in the places of the pond for a chosen time. The pond builds its places once
 * from the PracticeGrid table and hands them their part of the server's state, and after that each
 * place sends its own requests. Whoever sits down or leaves goes through Seat, which keeps hero,
 * times and the hero's isPractic mark in step.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The pond, in which heroes who aren't needed gain experience. Its level decides the ways of training, not the places.</summary>
public class PracticePondInfo : BaseBuildingInfo
{
    public List<PracticeGridInfo> PracticeGridInfo { get; }

    public override int MaxLevel => Client.Home.PracticePondData.Count - 1;

    protected override bool HasWork => PracticeGridInfo.Exists(place => place.IsNotify);

    public PracticePondInfo(HomeInfo home) : base(home, 3, "UpgradePraticePond", "FinishPraticePondUp") =>
        PracticeGridInfo = [.. Client.Home.PracticeGrid.Values.Select(row => new PracticeGridInfo(row, this))];

    protected override HomeBuildingLvlData RowOf(int level) => Client.Home.PracticePondData[level];

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Level = json["Level"].OptInt();
        // Places are matched by their table ID written as text, and the objects survive a refresh.
        foreach (var place in PracticeGridInfo) place.InitInfo(json["Grids"].OptObject()[$"{place.ID}"].OptObject());
    }
}

/// <summary>A place in the pond. A request that doesn't fit its state is not sent, and not answered.</summary>
public class PracticeGridInfo(PracticeGridData data, PracticePondInfo pond)
{
    public PracticeGridData GridData => data;
    public HeroInfo? HeroInfo { get; private set; }
    public long StartTime { get; private set; }
    public long Duration { get; private set; }
    public bool IsUnlock { get; private set; }

    public int ID => data.ID;
    public bool IsMy => pond.IsMy;
    public long LeftPracticTime => Math.Max(0, StartTime + Duration - Client.System.NowTimeStamp);
    /// <summary>
    /// Also true for an empty place, whose times are 0, so IsNotify asks for a hero as well. With a
    /// start at 10000 and a duration of 14400, training ends at 24400.
    /// </summary>
    public bool IsFinish => LeftPracticTime == 0;
    public bool IsHaveHero => HeroInfo is not null;
    public bool IsCanPut => IsUnlock && !IsHaveHero;
    public bool IsCanUnlock => !IsUnlock && data.OpenCost.IsHeld();
    public bool IsNotify => IsCanPut || IsCanUnlock || (IsHaveHero && IsFinish);

    public void InitInfo(JObject json)
    {
        IsUnlock = json["Unlock"].OptBool();
        Seat(Client.Me.GetMyHero(json["HeroID"].OptInt()), json["StartTime"].OptLong(), json["Duration"].OptLong());
    }

    public void PutInHero(int heroID, PracticeItem way, Action<bool>? onDone)
    {
        if (!IsCanPut) return;
        Client.DataPack.Request("Home", "PutInHero", [ID, heroID, way.ID], reply =>
        {
            // The start is the server's, while the duration comes from the chosen way, already
            // turned from hours into seconds.
            Seat(Client.Me.GetMyHero(heroID), reply[0].AsLong(), way.Time);
            Client.Bag.ApplyItemAmount(reply[1].GetArray());
        }, onDone);
    }

    public void PutOutHero(Action<bool>? onDone)
    {
        // The hero is held from before the request, so the new level reaches him even if a refresh
        // changes the place before the reply comes.
        if (HeroInfo is not { } hero) return;
        Client.DataPack.Request("Home", "TakeOutHero", [ID, hero.Data.ID], reply =>
        {
            hero.Level.SetValue(reply[1].AsInt(), reply[2].AsInt());
            Seat(null, 0, 0);
        }, onDone);
    }

    public void Unlock(Action<bool>? onDone)
    {
        if (!IsCanUnlock) return;
        Client.DataPack.Request("Home", "UnlockPracticGrid", [ID], reply =>
        {
            Client.Bag.ApplyItemAmount(reply[0].GetArray());
            IsUnlock = true;
        }, onDone);
    }

    /// <summary>
    /// The old hero's mark is cleared before the new one's is set. A refresh often seats the same
    /// hero again, and the other way round he would end up unmarked. A friend's pond leaves the
    /// marks alone, so a visit doesn't change the player's heroes.
    /// </summary>
    private void Seat(HeroInfo? hero, long start, long duration)
    {
        if (IsMy) HeroInfo?.isPractic = false;
        HeroInfo = hero;
        StartTime = start;
        Duration = duration;
        if (IsMy) hero?.isPractic = true;
    }
}
