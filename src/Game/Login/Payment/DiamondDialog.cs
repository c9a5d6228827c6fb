namespace GameUI;

public static class DiamondDialog
{
    public static void Show() { }
}
