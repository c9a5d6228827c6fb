/*
 * Turns a CampaignEnterState into what the player sees: nothing, an offer to buy, or a short text
 * from Reason. The overload that takes a level drops RequireBattlePoint and passes the rest on.
 * Whoever calls the other overload directly has to deal with RequireBattlePoint first, since
 * Reason has no text of its own for it.
 */
namespace GameUI;

using GameClient;

/// <summary>Tells the player why he can't enter a level.</summary>
public static class CampaignEnterMsg
{
    /// <summary>Says nothing of a team that is too weak: the caller asks about that himself.</summary>
    public static void ShowEnterState(CampaignEnterState state, CampaignInfo info)
    {
        if (state != CampaignEnterState.RequireBattlePoint) ShowEnterState(state);
    }

    public static void ShowEnterState(CampaignEnterState state)
    {
        switch (state)
        {
            case CampaignEnterState.CanEnter: break;
            case CampaignEnterState.NoGem: UI.Interface.ShowNoGemTip("元宝不足，是否充值？"); break;
            // At the highest VIP level the guard fails and the default case shows the plain text
            // instead. At level 3 the dialog opens for level 4.
            case CampaignEnterState.Limited when !Client.Me.VIPLevel.IsMaxLevel:
                NoticeTip.Show(new("今日次数已达上限，提升VIP等级可以获得更多次数，是否提升？", () => DiamondDialog.Show(true, Client.Me.VIPLevel + 1)));
                break;
            default: TextTip.Show(Reason(state)); break;
        }
    }

    private static string Reason(CampaignEnterState state) => state switch
    {
        CampaignEnterState.Locked => "请先通关上个关卡",
        CampaignEnterState.RequireLevel => "侠士等级不足",
        CampaignEnterState.Limited => "今日次数已达上限",
        CampaignEnterState.NotToday => "章节今日不开启",
        CampaignEnterState.OnOntherHook => "先结束或领取其他试炼",
        CampaignEnterState.NeedGetRewards => "当前挂机关卡有奖励未领取",
        _ => "未知错误",
    };
}
