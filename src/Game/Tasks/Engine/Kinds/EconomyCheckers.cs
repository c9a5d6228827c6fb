namespace GameClient;

// Conditions about payments, the VIP level, shops and daily rewards.

/// <summary>The daily gift of exactly one VIP level. Once one such gift is taken, all are gone for the day.</summary>
public class AtVIPLevelChecker : TaskChecker
{
    public const string ClaimedKey = "AtVIPLevel";

    public override int TaskProgress => Client.Me.VIPLevel == TaskGoal ? TaskGoal : 0;
    public override EventEnum[] EventEnums => [EventEnum.Player_VIPLevelUp];
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && TaskProgress >= TaskGoal && GetStat<int>(ClaimedKey) != 1;
}

/// <summary>Never listed before it is reached.</summary>
public class VIPLevelChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.VIPLevel;
    public override EventEnum[] EventEnums => [EventEnum.Player_VIPLevelUp];
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && TaskProgress >= TaskGoal;
}

/// <summary>The days that are left on a card, today included.</summary>
public abstract class SpecialCardChecker(EventEnum bought) : TaskChecker
{
    protected abstract SpecialCard Card { get; }

    public override int TaskProgress => Card.RemainDays;
    public override EventEnum[] EventEnums => [bought];
    public override string ProgressStr => TaskProgress == 0 ? "未购买" : $"剩余{TaskProgress - 1}天";
}

public class MonthCardChecker() : SpecialCardChecker(EventEnum.Player_GetMonthCard)
{
    protected override SpecialCard Card => Client.Me.MonthCard;
}

public class ExtremeCardChecker() : SpecialCardChecker(EventEnum.Player_GetExtremeCard)
{
    protected override SpecialCard Card => Client.Me.ExtremeCard;
}

public class StaminaCardChecker() : SpecialCardChecker(EventEnum.Player_GetStaminaCard)
{
    protected override SpecialCard Card => Client.Me.StaminaCard;
}

/// <summary>All gems that the player has ever paid for.</summary>
public class PayGemChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.VIPLevel.PaidGem;
    public override EventEnum[] EventEnums => [EventEnum.System_OrderPaied];
}

/// <summary>Counts something of each paid order: its price, unless a kind says otherwise.</summary>
public abstract class OrderCountChecker(string key) : CountChecker(key, EventEnum.System_OrderPaied)
{
    protected virtual long Count(PayOrderData order) => order.Price;
    protected sealed override long Count(EventEnum type, object?[] args) => args is [int id, ..] && Client.IAP.Item(id) is { } order ? Count(order.Data) : 0;
}

public class PayAmountChecker() : OrderCountChecker("PayAmount");
public class PayStatisChecker() : OrderCountChecker("PayStatis");

public class PayGemStatisChecker() : OrderCountChecker("PayGemStatis")
{
    protected override long Count(PayOrderData order) => order.Item?.ItemType == ItemType.Gem ? order.Amount : 0;
}

/// <summary>Orders of one price.</summary>
public class PaySpecialChecker() : OrderCountChecker("")
{
    private int amount;

    public override void SetTaskParam(string? paramStr)
    {
        amount = Number(paramStr);
        Key = $"PaySpecial_{amount}";
    }

    protected override long Count(PayOrderData order) => Once(order.Price == amount);
}

/// <summary>The highest price paid at once.</summary>
public class SinglePayAmountChecker() : OrderCountChecker("SinglePayAmount")
{
    protected override long Count(PayOrderData order) => order.Price - TaskProgress;
}

public class BuyAdventureValueChecker() : CountChecker("BuyAdventureValue", EventEnum.Player_BuyAdventureValue);
public class BuyStaminaChecker() : CountChecker("BuyStamina", EventEnum.Player_BuyStamina);

public class BuyItemChecker() : CountChecker("BuyItem", EventEnum.Shop_BuyItem, EventEnum.ActivityShop_BuyItem)
{
    public override string FuncName => "Shop.Normal";
}

public class BuyItemFromShopChecker() : NumberCountChecker("BuyItemFromShop", EventEnum.Shop_BuyItem);
public class SellItemInShopChecker() : CountChecker("SellItemInShop", EventEnum.Item_SellInShop);
public class ShopRefreshChecker() : CountChecker("ShopRefresh", EventEnum.Shop_RefreshItem, EventEnum.ActivityShop_RefreshItem);

public class SignInCountChecker : TaskChecker
{
    public override int TaskProgress => Client.SignIn.TotalSignInCount;

    /// <summary>The count isn't part of the login: it comes with the calendar.</summary>
    public override EventEnum[] EventEnums => [EventEnum.Player_SignIn, EventEnum.System_RefreshSignIn];
}

/// <summary>Shakes, free and paid alike.</summary>
public class UseMoneyTreeChecker() : CountChecker("UseMoneyTree", EventEnum.MoneyTree_Shake)
{
    public override string FuncName => "MoneyTree";
    protected override long Count(EventEnum type, object?[] args) => args is [int shakes, ..] ? shakes : 0;
}
