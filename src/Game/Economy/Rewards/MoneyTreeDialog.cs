namespace GameUI;

public static class MoneyTreeDialog
{
    public static void Show() { }
}
