namespace Game;

using System.Collections;
using Engine;
using GameClient;
using NorPlugin.Pack;

/// <summary>The player's own damage on its way to the server. It only ever moves between three heaps, so their sum holds.</summary>
public partial class FakeWorldBossPlayer
{
    private const float ReportSeconds = 5, LookAgainSeconds = 1;
    private const long LeastReported = 100;

    /// <summary>The report that has no answer yet.</summary>
    private PackItem? report;

    /// <summary>Not sent yet.</summary>
    public long DamageOnClient { get; set; }

    /// <summary>Sent, and not answered.</summary>
    public long DamageOnBuffer { get; private set; }
    public long DamageOnServer { get; private set; }

    public long TotalDamage() => DamageOnClient + DamageOnBuffer + DamageOnServer;

    /// <summary>Ends the running life with what is still owed. A team that is down has told all at its fall.</summary>
    public void ReportLeaving(bool evenIfDown)
    {
        if (evenIfDown || state is State.Playing or State.WaitHeroCD) room.worldBossInfo.BattleOver(Flush(), null);
    }

    private long Flush()
    {
        long amount = DamageOnClient;
        DamageOnClient = 0;
        DamageOnBuffer += amount;
        return amount;
    }

    private void Settle(long amount, bool isAccepted)
    {
        DamageOnBuffer -= amount;
        if (isAccepted) DamageOnServer += amount;
        else DamageOnClient += amount;
    }

    private IEnumerator ReportDamage()
    {
        while (true)
        {
            yield return Wait.Seconds(ReportSeconds);
            while (DamageOnClient < LeastReported) yield return Wait.Seconds(LookAgainSeconds);
            if (room.HasEnded) yield break;
            SendReport(Flush());
            while (report is not null) yield return null;
        }
    }

    private void SendReport(long amount)
    {
        report = new PackItem
        {
            M = room.ModeName, A = "ReportDamage", P = [room.worldBossInfo.ID, amount], NotShowWating = true,
            CallBack = pack =>
            {
                report = null;
                Settle(amount, pack.Success);
                if (!pack.Success) Log.Error("汇报伤害失败" + pack.RetCode);
                else if (Client.Config.IsLogEnable) Log.Info("汇报伤害成功" + TotalDamage());
            },
        };
        Client.DataPack.AddPack(report);
    }
}
