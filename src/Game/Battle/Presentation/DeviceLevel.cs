/// <summary>How much the device can take. Costly decoration compares itself with it.</summary>
public static class DeviceLevel
{
    private static int less;

    public static int Score => 100 - less;

    public static void CalcDeviceScore() => less = 80;
}
