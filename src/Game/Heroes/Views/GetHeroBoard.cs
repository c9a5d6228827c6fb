namespace GameUI;

using GameClient;

public static class GetHeroBoard
{
    public static void Show(BaseHeroData hero, ItemAmount? item) { }
}
