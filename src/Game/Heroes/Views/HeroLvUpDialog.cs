/*
 * Answers by calling ShowNotOpen on the function named "Hero".
 */
namespace GameUI;

using GameClient;

/// <summary>Lets heroes drink potions.</summary>
public static class HeroLvUpDialog
{
    public static void Show(BagItemInfo itemInfo) => Client.FuncMgr.GetFunc("Hero").ShowNotOpen();
}
