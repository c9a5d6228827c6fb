/*
 * Shows the same short tip for either board and opens nothing.
 */
namespace GameUI;

public static class GuildBoard
{
    public static void Show() => TextTip.Show("功能暂未开放");
}

public static class GuildJoinBoard
{
    public static void Show() => TextTip.Show("功能暂未开放");
}
