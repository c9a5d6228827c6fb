/*
 * Checks item data on a logged-in client: what rows become, how a stack's amount changes and how
 * reward lines are merged. The constructor logs in for each test, since the items are reached
 * through Client. Server messages are imitated by handing rows straight to the bag.
 */
namespace Tests.Widgets;

using Engine;
using GameClient;
using NorPlugin.Data.Json;

[Collection("client")]
public sealed class ItemTests : IDisposable
{
    private readonly GameHost game = new();

    public ItemTests() => game.Login();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Items_are_what_their_rows_say()
    {
        var stone = Client.Item.Item(18001)!;
        // A clip frame is taken one grade above the item's own, whereas the potion below uses its
        // own grade.
        Assert.Equal((true, Client.Item.Grades[stone.Grade + 1].ClipFrame), (stone.Icon.IsClip, stone.Icon.Frame));
        var potion = Client.Item.Item(30401)!;
        Assert.Equal((false, Client.Item.Grades[potion.Grade].NormalFrame, 100), (potion.Icon.IsClip, potion.Icon.Frame, potion.ItemParam));
        var medicine = Client.Item.Item(33001)!;
        Assert.Equal((700021, 1, 0), (medicine.skillID, medicine.skillLevel, medicine.ItemParam));
        Assert.Equal("云归鹤", ((RewardHero)Client.Item.Item(8001)!).Hero!.Name);
        Assert.Contains(Client.Item.Item(31301)!, potion.GetWayInfo.DroppedRewardBoxs);
        Assert.Null(Client.Item.Item(1));
        Assert.All(Client.Item.Items, item => Assert.True(item.Icon.Content.IsValid && item.Icon.Frame.IsValid, $"{item.ID} {item.Name} has no picture"));
    }

    [Fact]
    public void A_stack_follows_what_the_server_says()
    {
        var potion = Client.Item.Item(30401)!;
        int told = 0;
        potion.OnAmountChange += () => told++;
        int before = potion.NowAmount;
        game.ExpectDifference("item", "stamina");
        // Each row starts with an id and an amount. Id 1 has no item and must be passed over, 102
        // sets the gems to 0, and 204 and 8001 must not turn up as stacks in the bag.
        Client.Bag.ApplyItemAmount([new JArray { 30401, 5 }, new JArray { 1, 7 }, new JArray { 102, 0 }, new JArray { 204, 120, 1 },
            new JArray { 8001, 1, 0, new JArray() }]);
        Assert.Equal((null, null), (Client.Bag.Item(204), Client.Bag.Item(8001)));
        Assert.Equal((5, 0), (potion.NowAmount, Client.Me.Gem.Amount));
        // Taking 6 from 5 is refused and tells nobody.
        Assert.False(potion.ChangeAmount(-6));
        Assert.True(potion.ChangeAmount(-5));
        // If the stack already held 5, applying 5 is no change, so only the removal is told;
        // otherwise both are.
        Assert.Equal((0, null, before == 5 ? 1 : 2), (potion.NowAmount, potion.MyInfo, told));
    }

    [Fact]
    public void Reward_lines_are_merged_by_item()
    {
        List<RewardItemInfo> lines = [new(30401, 1), new(30501, 2), new(1, 9), new(30401, 3)];
        // 30401 adds up to 1 + 3 = 4 at its first place, id 1 falls out for want of an item, and
        // the list passed in keeps its four lines.
        Assert.Equal("[[30401,4],[30501,2]]", RewardItemInfo.EncodeListParam(RewardItemInfo.MergeRewardList(lines)).ToString());
        Assert.Equal(4, lines.Count);
    }
}
