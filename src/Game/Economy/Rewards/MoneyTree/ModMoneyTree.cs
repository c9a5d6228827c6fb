namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Shakes for gold: each day a few free ones, then some for more and more gems.</summary>
public class ModMoneyTree : ClientModule
{
    public MoneyTreeInfo Info { get; private set; } = new();

    public int RemainFreeShakeCount => Vip.MoneyTreeCount_Free - Info.AlreadyFreeCount;
    public int RemainPayShakeCount => Vip.MoneyTreeCount_Pay - Info.AlreadyPayCount;
    public int RemainShakeCount => RemainFreeShakeCount + RemainPayShakeCount;
    public int ShakeCountSum => Vip.MoneyTreeCount_Free + Vip.MoneyTreeCount_Pay;
    public int CostGemOfShake => CostGemByShakeCount(1);

    /// <summary>The gold of the next shake, before its multiplier.</summary>
    public int BaseCoinCount => CoinsAfter(Info.AlreadyPayCount);

    /// <summary>The free shakes that are left, else the paid ones at the present price.</summary>
    public int BatchUseCount
    {
        get
        {
            if (RemainFreeShakeCount > 0) return RemainFreeShakeCount;
            int step = (int)Math.Sqrt(Info.AlreadyPayCount) + 1;
            return Math.Min(step * step - Info.AlreadyPayCount, RemainShakeCount);
        }
    }

    /// <summary>The gold of such a batch, before its multipliers.</summary>
    public int GetBatchCointCount => RemainFreeShakeCount > 0
        ? BaseCoinCount * BatchUseCount
        : Enumerable.Range(Info.AlreadyPayCount, BatchUseCount).Sum(CoinsAfter);

    private static VIPLevelData Vip => Client.Me.VIPLevel.Data;
    private static int Level => Client.Me.Level.NowLevel;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("MoneyTree");

    public override void InitInfo(JObject json) => Client.Item.FindItemByType(ItemType.RewardGold)!.GetWayInfo.DroppedInMoneyTree = true;
    public override void ResetInfo() => Info = new();

    /// <summary>The price of the next so many shakes, the free ones first. The price steps up at every square number of paid ones.</summary>
    public int CostGemByShakeCount(int shakeCount) =>
        Enumerable.Range(Info.AlreadyPayCount, Math.Max(0, shakeCount - Math.Max(0, RemainFreeShakeCount)))
            .Select(paid => (int)Math.Sqrt(paid)).Sum(step => Tunable("MoneyTree.Gem") * (step * (step + 1) / 2 + 1));

    public void QueryMoneyTreeInfo(Action<bool>? onDone) =>
        Client.DataPack.Request("Gold", "GetMoneyTreeInfo", [], reply => Info.SetLogs(reply[3].AsArray(), MoneyTreeLogType.Sum), onDone);

    public void ShakeMoneyTreeFree(int shakeNum, Action<bool>? onDone) => Client.DataPack.Request("Gold", "Shake_Free", [shakeNum], reply =>
    {
        Info.AlreadyFreeCount = reply[4].AsInt();
        TakeIn(reply, shakeNum, MoneyTreeLogType.Free);
    }, onDone);

    public void ShakeMoneyTreePay(int shakeNum, Action<bool>? onDone) => Client.DataPack.Request("Gold", "Shake_Pay", [shakeNum], reply =>
    {
        Info.AlreadyPayCount = reply[4].AsInt();
        Client.Me.Gem.SetAmount(reply[7].AsInt(), null);
        TakeIn(reply, shakeNum, MoneyTreeLogType.Pay);
    }, onDone);

    private void TakeIn(Reply reply, int shakeNum, MoneyTreeLogType type)
    {
        Info.SetLogs(reply[0].AsArray(), type);
        Info.AccumulatedGold = reply[3].AsInt();
        Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
        Client.EventMgr.SendEvent(EventEnum.MoneyTree_Shake, shakeNum, type);
    }

    private static int CoinsAfter(int paid) => Tunable("MoneyTree.Gold_a") + Tunable("MoneyTree.Gold_b") * Level
        + paid * (Tunable("MoneyTree.Gold_c") + Tunable("MoneyTree.Gold_d") * Level);

    private static int Tunable(string key) => Client.System.GetMiscValue<int>(key);
}
