namespace GameUI;

public static class TeamPowerChangeTip
{
    public static void Show(int valueChanged) { }
}
