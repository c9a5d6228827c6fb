namespace GameUI;

public static class ConquestPlayBoard
{
    public static void Show() { }
}
