/*
 * Turns single client events into analytics calls through the Reports table, whose entries are run
 * by Analytics with the arguments of the event. An event without an entry is not reported. The
 * entries read their arguments by position and cast them, so a sender that changes its order or
 * types makes the entry raise; Analytics then logs it and the rest of that report is lost. Helpers
 * below turn ids into readable texts and split changes of amounts into gains and spendings. Causes
 * come from the pack being handled at that moment, so an entry has to run while its event is being
 * sent, not later.
 */
namespace GameClient;

using System.Collections.Frozen;
using GameUI;

/// <summary>What is reported of each event. The arguments are those that its sender gives.</summary>
public partial class ModAnalytics
{
    private const int BeginnersLevel = 10;
    private const string Growing = "英雄-培养", Forging = "装备-培养";

    /// <summary>
    /// The table is built once, but its entries read Client only when they run, so they report the
    /// values at the time of the event.
    /// </summary>
    private static readonly FrozenDictionary<EventEnum, Action<object?[]>> Reports = new Dictionary<EventEnum, Action<object?[]>>
    {
        [EventEnum.System_ClientInited] = _ =>
        {
            // NowServer must be set by now; if it were null, this would raise and the level below
            // would go unreported, too.
            AnalyticsMgr.SetServer(Client.Network.NowServer!.UUID);
            AnalyticsMgr.SetLevel(Client.Me.Level.NowLevel);
        },
        [EventEnum.System_OrderPaied] = args =>
        {
            var order = Client.IAP.Item((int)args[0]!)!.Data;
            // Only gems count, from the main item and the extra one: 100 gems with 20 extra gems
            // give 120, another item with 20 extra gems gives 20, and an order without gems gives
            // 0.
            var gems = (order.Item?.ItemType == ItemType.Gem ? order.Amount : 0) + (order.ExItem?.ItemType == ItemType.Gem ? order.ExAmount : 0);
            AnalyticsMgr.Pay($"{order.ID}", order.Price, gems);
        },
        [EventEnum.System_ActivityPaied] = args =>
        {
            var order = Client.IAP.Item((int)args[0]!)!.Data;
            // The second argument multiplies the price: 3 at a price of 6 are reported as 18. The
            // currency stays 0, as no gems are counted here.
            AnalyticsMgr.Pay($"{order.ID}", (int)args[1]! * order.Price, 0);
        },
        [EventEnum.UI_EnterDialog] = args =>
        {
            // Screens without a word are skipped. Level 10 itself already belongs to the upper
            // group.
            if (GetDialog((UIType)args[0]!) is { } label)
                Event("模块点击" + (Client.Me.Level.NowLevel < BeginnersLevel ? "(<10级)" : "(>=10级)"), "进入", label);
        },

        [EventEnum.Player_LevelUp] = _ => AnalyticsMgr.SetLevel(Client.Me.Level.NowLevel),
        [EventEnum.Player_VIPLevelUp] = _ => Event("特权-等级", "等级", $"{Client.Me.VIPLevel}"),
        [EventEnum.Player_GoldSet] = args => ReportFlow("金币", (long)args[1]! - (long)args[0]!),
        [EventEnum.Player_SignIn] = args =>
        {
            // A false first argument leaves the event unreported.
            if ((bool)args[0]!) Event("签到", "次数", $"{Client.SignIn.SignInCount}");
        },
        [EventEnum.Player_TitleRob] = args =>
        {
            var title = (TitleRobType)args[0]! switch
            {
                TitleRobType.Arena => "练武台",
                TitleRobType.Level => "玩家等级",
                TitleRobType.Power => "总战力",
                _ => null,
            };
            // Title types not named above gave null and are left out.
            if (title is not null) Event("抢夺称号", title, 1);
        },

        [EventEnum.Game_SetTeam] = args => SetTeamEvent((FightPrepareClass)args[0]!, (TeamInfo?)args[1]),
        [EventEnum.Game_Campaign_Win] = args => AnalyticsMgr.MissionComplete(Level(args[0])),
        [EventEnum.Game_Campaign_Fail] = args => AnalyticsMgr.MissionFail(Level(args[0]), "打不过"),
        [EventEnum.Game_Campaign_FightBoss] = args => AnalyticsMgr.MissionStart(Level(args[0])),
        [EventEnum.Game_Trial_Enter] = args =>
        {
            var trial = Client.Trial.Item((int)args[0]!)!.Data;
            Event("试炼", "进入", $"{trial.Chapter.Name}:{trial.MapName}");
        },

        [EventEnum.Hero_GetNewHero] = args =>
        {
            var hero = Hero(args[0]);
            Event("英雄", "拥有", hero);
            // Here the hero's own text is the name of the report, so that each hero has figures of
            // its own, beside the common one above.
            Event(hero, "获得-途径", GetAction(), "获得-总数量", 1);
        },
        [EventEnum.Hero_UpgradeRank] = args => Event(Growing, "升星", $"{Hero(args[0])}:{args[2]}"),
        [EventEnum.Hero_UpgradeRating] = args => Event(Growing, "升阶", $"{Hero(args[0])}:{args[2]}"),
        [EventEnum.Hero_UpgradeLevel] = args => Event(Growing, "升级", Hero(args[0])),
        [EventEnum.Hero_UpgradeTalent] = args => Event(Growing, "升天", $"{Hero(args[0])}:{args[3]}"),
        [EventEnum.Hero_ResetTalent] = args => Event(Growing, "洗炼", Hero(args[1])),
        [EventEnum.Hero_WearEquipment] = args => Event(Growing, "穿装", Hero(args[0])),
        [EventEnum.Hero_BuySkillPoint] = _ => Event(Growing, "购买技能点", $"{Client.Hero.SkillPoint.TodayBuyTimes}"),
        [EventEnum.Hero_UnLockHistory] = args => Event(Growing, "传记", $"{Hero(args[0])}:{args[1]}"),
        [EventEnum.Hero_Defuse] = args =>
        {
            // The argument holds the heroes themselves, so nothing is looked up among the player's
            // heroes; each one makes a report.
            foreach (var hero in (List<HeroInfo>)args[0]!) Event("英雄", "分解", HeroText(hero));
        },

        [EventEnum.Item_AmountChange] = args => ReportItem((int)args[0]!, (int)args[2]! - (int)args[1]!),
        [EventEnum.Bag_ExtendBags] = _ => Event("背包-格子", [.. GetBagInfoStr()]),
        [EventEnum.Equip_IntensifyEquip] = args => Event(Forging, "强化", $"等级:{args[4]}"),
        [EventEnum.Equip_DefuseEquip] = args =>
        {
            foreach (var equip in (List<EquipInfo>)args[0]!) Event(Forging, "分解", $"品质:{equip.Grade}");
        },
        [EventEnum.Task_CompoundEquip] = args => Event(Forging, "飞升", $"{args[0]}", "总数量", args[1]),

        [EventEnum.Chest_Open] = args => Event("天鉴-开启", "方式", "等待", "ID", $"{args[1]}"),
        [EventEnum.Chest_OpenNow] = args => Event("天鉴-开启", "方式", "立即", "ID", $"{args[1]}"),
        [EventEnum.MoneyTree_GetMoney] = args => Event("万宝窟", "次数", args[0]),
        [EventEnum.Task_GetDailyTaskReward] = args => Event("日常-完成", "ID", Task(args[0])),
        [EventEnum.Task_GetAchieveTaskReward] = args => Event("成就-完成", "ID", Task(args[0])),
        [EventEnum.Task_CompleteMainTask] = args => ReportStory((bool)args[0]!, (string)args[1]!),
        [EventEnum.Script_SetValue] = args =>
        {
            // The value has no duration: arguments 5 and 2 make the id "5_2", which starts and
            // completes at once.
            var id = $"{args[0]}_{args[1]}";
            AnalyticsMgr.MissionStart(id);
            AnalyticsMgr.MissionComplete(id);
        },
    }.ToFrozenDictionary();

    private static string HeroText(HeroInfo hero) => $"{hero.Data.ID}-{hero.Data.Data.Name}";
    /// <summary>
    /// The id must be a boxed int; null, another type or a hero that isn't found raises, and the
    /// report is dropped.
    /// </summary>
    private static string Hero(object? id) => HeroText(Client.Me.GetMyHero((int)id!)!);
    private static string Level(object? id) => GetCampaignLevelID(Client.Campaign.Item((int)id!)!);

    private static string Task(object? id)
    {
        var task = Client.Task.Item((int)id!)!.Data;
        return $"{task.ID}-{task.Name}";
    }

    /// <summary>A change of nothing counts as a spending.</summary>
    private static void ReportFlow(string name, long delta)
    {
        var direction = delta > 0 ? "获得" : "消耗";
        // Gold going from 1000 to 1500 is a gain of 500: the way is the cause followed by
        // "(101-1k)", the total 500. A change of 0 falls into the band "(1-3)", with a total of 0.
        Event(name, direction + "-途径", GetNumSection(Math.Abs(delta), GetAction()), direction + "-总数量", Math.Abs(delta));
    }

    /// <summary>
    /// Gems are reported twice, as currency and as a flow like other items; everything else only as
    /// a flow.
    /// </summary>
    private static void ReportItem(int id, int delta)
    {
        var item = Client.Item.Item(id)!;
        if (item.ItemType != ItemType.Gem)
        {
            ReportFlow($"道具-{item.ID}-{item.Name}", delta);
            return;
        }
        // A loss of 30 gems is one purchase at a price of 30, named after its cause. A change of 0
        // comes here as well, at a price of 0.
        if (delta <= 0) AnalyticsMgr.Purchase(GetAction(), 1, -delta);
        // Gems that were paid for are no gift.
        else if (GetNowPackMethod() != RewardRoute) AnalyticsMgr.Reward(delta, GetAction());
        ReportFlow("元宝", delta);
    }

    /// <summary>The end of a task, and the beginning of those that follow it.</summary>
    private static void ReportStory(bool isMain, string id)
    {
        AnalyticsMgr.MissionComplete((isMain ? "主线任务_" : "支线任务_") + id);
        // Only a main task has followers. When the current task still is the finished one, nothing
        // new has begun, so the sender must have moved on to the next task before the event for
        // its start to be reported.
        if (!isMain || Client.MainTask.CurTaskInfo?.mTaskData is not { } next || next.ID == id) return;
        AnalyticsMgr.MissionStart("主线任务_" + next.ID);
        foreach (var branch in next.BranchTaskList) AnalyticsMgr.MissionStart("支线任务_" + branch.mTaskData.ID);
    }
}
