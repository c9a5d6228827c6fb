namespace GameUI;

public static class QRCodeDialog
{
    public static void Show(string text) { }
}
