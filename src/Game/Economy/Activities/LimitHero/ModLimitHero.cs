/*
 * Keeps the current hero draw and renews it from the server. QueryLimitHero sends the ID and
 * version it holds, or no arguments when it holds none. A reply without an object keeps the held
 * draw, and System_LimitHeroInited is sent in both cases.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>A hero who can be drawn for a few days.</summary>
public class ModLimitHero : ClientModule
{
    public NotifyMark NotifyMark { get; } = new();
    [State] public LimitHeroActivity? LimitHeroInfo { get; private set; }

    public bool CanShow => LimitHeroInfo is { IsShow: true } && GetFunc() is { Unlocked: true };

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("LimitHero");

    public override void InitInfo(JObject json) => NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);

    public override void ResetInfo()
    {
        LimitHeroInfo = null;
        NotifyMark.Reset();
    }

    public void QueryLimitHero(Action<bool>? onDone = null) =>
        Client.DataPack.Request("Mall", "InitLimitHero", LimitHeroInfo is { } held ? [held.ID, held.Version] : [], reply =>
        {
            if (reply[0] is JObject json)
            {
                LimitHeroActivity next = new(json) { MyScore = reply[1].OptInt() };
                // The old chests' marks sit under this module's mark; without a reset a due one
                // could keep it lit.
                LimitHeroInfo?.Items.ForEach(chest => chest.NotifyMark.Reset());
                LimitHeroInfo = next;
                next.CheckRewardState(reply[2].OptArray());
            }
            Client.EventMgr.SendEvent(EventEnum.System_LimitHeroInited);
        }, onDone);
}
