namespace GameUI;

public static class TopBoardTip
{
    public static void Show() { }
}
