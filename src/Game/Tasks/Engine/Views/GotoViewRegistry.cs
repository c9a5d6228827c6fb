namespace GameUI;

using System.Reflection;
using GameClient;

/// <summary>The places that tables and activities can point to, by name.</summary>
public static class GotoViewRegistry
{
    /// <summary>A screen by the name of its class, if it has a static <c>Show()</c> without arguments.</summary>
    public static Action? Find(string name) =>
        BaseUIInfo.ScreenClasses.FirstOrDefault(screen => screen.Name == name)
            ?.GetMethod("Show", BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly, [])?.CreateDelegate<Action>();

    /// <summary>A place that takes numbers. Those beyond what it reads don't matter.</summary>
    public static Action? Find(string name, List<int> numbers) => (name, numbers) switch
    {
        (nameof(EquipBoard), [var page, ..]) => () => EquipBoard.Show(page),
        (nameof(HeroListBoard), [var tab, ..]) => () => HeroListBoard.Show(tab),
        (nameof(CharacterBoard), [var hero, var page, ..]) => () => CharacterBoard.Show(Client.Me.GetMyHero(hero), page, false),
        (nameof(TaskDialog), [var page, ..]) => () => TaskDialog.Show(page),
        (nameof(ChatBoard), [var channel, ..]) => () => ChatBoard.Show(channel),
        (nameof(StoreBoard), [var shop, ..]) => () => StoreBoard.Show((ShopType)shop, false),
        (nameof(ActivityBoard), [var menu, ..]) => () => ActivityBoard.Show((ActivityShowType)menu),
        (nameof(AdventureWorldBoard), [var map, ..]) => () => ShowLevel(map),
        ("ActivityNormalBoard", [var activity, ..]) => () => ShowActivity(activity),
        ("Pay", [var price, ..]) => () => UI.Interface.PayOrder(price),
        _ => null,
    };

    private static void ShowLevel(int mapID)
    {
        if (Client.Campaign.Item(mapID) is not { } level) return;
        if (level.Unlocked) AdventureWorldBoard.Show(level.Data, true);
        else TextTip.Show("章节未解锁");
    }

    private static void ShowActivity(int id)
    {
        if (Client.Activity.Item(id) is { } activity) ActivityBoard.Show(activity);
    }
}
