/*
 * Ties the entries of the arena, glory and mine ladders to their modules and boards: the module
 * gives the function, Show opens the board. Only the arena's entry has a notify mark to pass on.
 */
namespace GameUI;

using GameClient;

public class ArenaName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Arena.GetFunc();
    public override NotifyMark? GetNotifyMark() => Client.Arena.NotifyMark;
    public void Show() => ArenaBoard.Show();
}

public class GloryName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Glory.GetFunc();
    public override NotifyMark? GetNotifyMark() => null;
    public void Show() => GloryBoard.Show();
}

public class MineName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Mine.GetFunc();
    public override NotifyMark? GetNotifyMark() => null;
    public void Show() => MineBoard.Show();
}
