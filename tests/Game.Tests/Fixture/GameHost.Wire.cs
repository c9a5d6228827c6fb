namespace Tests;

using GameClient;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>Other servers than ours.</summary>
public sealed partial class GameHost
{
    /// <summary>From now to the next login the client reads the answers of a route as such a server might give them.</summary>
    public void Reword(string route, Action<JArray> edit) => Client.EventMgr.AddSysListener(EventEnum.System_PackOnResponse, (_, args) =>
    {
        if (args[0] is PackItem { Success: true } pack && $"{pack.M}.{pack.A}" == route) edit(pack.Msg!);
    });

    /// <summary>The same with only the first values of each answer.</summary>
    public void Shorten(string route, int values) => Reword(route, answer =>
    {
        while (answer.Count > values) answer.RemoveAt(values);
    });

    /// <summary>Such a server refuses them all.</summary>
    public void Refuse(string route, string reason)
    {
        Expect(reason);
        Client.EventMgr.AddSysListener(EventEnum.System_PackOnResponse, (_, args) =>
        {
            if (args[0] is PackItem pack && $"{pack.M}.{pack.A}" == route) pack.RetCode = new ErrorCode(1, ErrorCodeType.Tip, reason);
        });
    }
}
