namespace Tests.Month;

using GameClient;

/// <summary>He keeps his mansion clean and every place in it filled, builds with spare gold, and helps his friends in the evening.</summary>
public sealed class HomeHabit : Habit
{
    /// <summary>A building may take this part of his gold.</summary>
    private const int PartOfGold = 4;

    public override Stage When => Stage.Spend;
    public override string Function => "Home";

    public override void Play(Visit visit)
    {
        if (!Client.Home.IsOpen) visit.Do(done => Client.Home.CreateHome("听云小筑", done));
        var home = Client.Home.Info!;
        while (home.Family.GetSweepState == OperateState.CanDo && (home.CleanValue <= 90 || home.IsTooDirty)) visit.Get<int>(home.Family.ClearMySelf);
        if (visit.IsLastOfDay)
            foreach (var friend in Client.Friend.GetFriendList().Where(friend => friend.HaveHome)) Help(visit, friend);
        if (home.IsTooDirty) return;
        foreach (var building in Buildings(home))
        {
            if (building.IsDue) visit.Do(building.FinishUpgrade);
            if (building.UpgradeState == UpgradeState.CanUpgrade && building.BaseData.NeedItem.Amount <= Client.Me.Gold.NowValue / PartOfGold)
                visit.Do(done => building.Upgrade((_, success) => done(success)));
        }
        FillTerrace(visit, home.AdmireStar);
        if (home.PracticePond.Level > 0) FillPond(visit, home.PracticePond);
        TendTree(visit, home.FateTreeInfo);
    }

    public override IEnumerable<string> Beliefs() =>
        Client.Home.Info is { } home ? Buildings(home).Select(building => $"{building.Building.Name} {building.Level} since {building.StartTime}") : [];

    private static BaseBuildingInfo[] Buildings(HomeInfo home) => [home.FateTreeInfo, home.PracticePond, home.AdmireStar, home.Family];

    private static void FillTerrace(Visit visit, AdmireStarInfo terrace)
    {
        foreach (var place in terrace.HomeChestList.Where(place => place.IsUnLock))
        {
            if (place is { HasChest: true, LeftOpenSeconds: 0 }) visit.Do(done => place.Open((success, _, _) => done(success)));
            if (!place.HasChest && Client.Chest.ChestDic.Values.Take(2).LastOrDefault(chest => chest.Item.NowAmount > 0) is { } plain)
                visit.Do(done => place.PutIn(plain, done));
        }
    }

    private static void FillPond(Visit visit, PracticePondInfo pond)
    {
        foreach (var place in pond.PracticeGridInfo)
        {
            if (place is { IsHaveHero: true, IsFinish: true }) visit.Do(place.PutOutHero);
            if (place.IsCanPut && Client.Home.PracticeItem.Values.LastOrDefault(way => way.IsUnlock && way.CostItem.IsOwned()) is { } longest
                && Teams.Reserve().LastOrDefault(hero => hero.Level < Client.Me.Level.NowLevel) is { } pupil)
                visit.Do(done => place.PutInHero(pupil.Data.ID, longest, done));
        }
    }

    private static void TendTree(Visit visit, FateTreeInfo tree)
    {
        foreach (var wish in tree.items.Where(wish => wish.IsUnlock && tree.Level > 0))
        {
            if (!wish.HaveItem && tree.LevelData.SeedItem.IsOwned())
                visit.Do(done => tree.AddFateTreeItem(wish.ID, Client.Home.FateTreeItemData.Keys[wish.ID], tree.Level, done));
            if (wish.isCanWater && Thrift.CanSpare(FateTreeInfo.WaterMyCost!)) visit.Do(done => tree.WaterItem(wish, done));
        }
    }

    private static void Help(Visit visit, FriendInfo friend)
    {
        var home = visit.Get<HomeInfo>(done => Client.Home.VisitFriend(friend.PlayerID, found => done(found is not null, found)));
        if (home.Family.GetSweepState == OperateState.CanDo) visit.Get<List<ItemAmount>>(home.Family.ClearFriend);
        if (home.FateTreeInfo.items.Find(wish => wish.isCanWater) is { } thirsty)
            visit.Get<List<ItemAmount>>(done => home.FateTreeInfo.WaterFriendItem(thirsty, done));
        if (AdmireStarInfo.HelpSpeedCount < AdmireStarInfo.Max_Accelerate && !AdmireStarInfo.AccelerateFriends.Contains(friend.PlayerID)
            && home.AdmireStar.HomeChestList.Find(place => place.LeftOpenSeconds > 0) is { } locked)
            visit.Get<List<ItemAmount>>(locked.AccelerateFriend);
    }
}
