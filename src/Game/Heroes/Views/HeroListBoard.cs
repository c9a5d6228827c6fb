namespace GameUI;

using GameClient;

/// <summary>The heroes that the player has.</summary>
public static class HeroListBoard
{
    public static void Show(int index) => Client.FuncMgr.GetFunc("Hero").ShowNotOpen();
}
