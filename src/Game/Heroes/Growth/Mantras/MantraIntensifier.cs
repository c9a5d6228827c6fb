namespace GameClient;

using NorPlugin.Data.Json;

public enum MantraIntensifyState { Locked, AlreadyMaxLevel, MatUsedOut, MatNotUsed, ExpFull, NoGem, OK }

/// <summary>Potions picked for a mantra, and what they would make of it. Nothing of the player's changes until the server has answered.</summary>
public class MantraIntensifier(MantraInfo target)
{
    /// <summary>Units by item, in the order in which the items were first picked.</summary>
    private readonly OrderedDictionary<int, int> usedMat = [];

    /// <summary>May run past the last level.</summary>
    private long totalExp = target.Level.Exp;

    /// <summary>The mantra as it would be.</summary>
    public MantraInfo NowInfo { get; } = new(target.Hero, target.Data, target.Level, target.Level.Exp);
    public int TotalGem => GetGemCost();

    /// <summary>How many kinds of potion are picked.</summary>
    public int UsedMatCount => usedMat.Values.Count(units => units > 0);

    /// <summary>The picks don't reach another level yet.</summary>
    public bool IsMatNotEnough => NowInfo.Level.Level <= target.Level.Level;

    public MantraIntensifyState GetInitState() =>
        !target.Hero.IsUnlocked ? MantraIntensifyState.Locked
        : target.IsMaxLevel ? MantraIntensifyState.AlreadyMaxLevel
        : MantraIntensifyState.OK;

    public MantraIntensifyState GetIntensifyState() =>
        GetInitState() is not MantraIntensifyState.OK and var state ? state
        : UsedMatCount == 0 ? MantraIntensifyState.MatNotUsed
        : Client.Me.Gem.Amount < TotalGem ? MantraIntensifyState.NoGem
        : MantraIntensifyState.OK;

    public MantraIntensifyState AddMat(MantraIntensifierMat mat) =>
        GetInitState() is not MantraIntensifyState.OK and var state ? state
        : NowInfo.Level.NowLevelExp >= NowInfo.Level.NowLevelMaxExp ? MantraIntensifyState.ExpFull
        : mat.Amount < 1 ? MantraIntensifyState.MatUsedOut
        : Pick(mat, 1);

    public MantraIntensifyState RemoveMat(MantraIntensifierMat mat) => mat.UsedAmount == 0 ? MantraIntensifyState.MatNotUsed : Pick(mat, -1);

    private MantraIntensifyState Pick(MantraIntensifierMat mat, int units)
    {
        mat.Amount -= units;
        usedMat[mat.Data!.ID] = mat.UsedAmount;
        totalExp += mat.AddExp * units;
        NowInfo.Level.SetExp(int.CreateSaturating(totalExp));
        return MantraIntensifyState.OK;
    }

    /// <summary>Each level that is left behind has its price.</summary>
    public int GetGemCost() => Enumerable.Range(target.Level, Math.Max(0, NowInfo.Level.Level - target.Level.Level))
        .Sum(level => Client.Mantra.GetLevelData(level)?.GemCost ?? 0);

    /// <param name="onDone">Whether it worked, and whether the level rose. The materials are spent then: make new ones.</param>
    public void Intensify(Action<bool, bool>? onDone)
    {
        if (GetIntensifyState() != MantraIntensifyState.OK)
        {
            onDone?.Invoke(false, false);
            return;
        }
        var picks = JArray.From(usedMat.Where(pick => pick.Value > 0), pick => new JArray { pick.Key, pick.Value });
        Client.DataPack.RequestValue("Hero", "MantraIntensify", [target.Hero.Data.ID, target.Data.ID, picks], Apply, onDone);
    }

    private bool Apply(Reply reply)
    {
        int old = target.Level;
        target.Level.SetExp(reply[0].AsInt());
        NowInfo.Level.SetValue(target.Level);
        Client.Me.Gem.SetAmount(reply[1].AsInt(), null);
        Client.Bag.ApplyItemAmount(reply[2].GetArray());
        usedMat.Clear();
        totalExp = target.Level.Exp;
        if (target.Level != old) Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeMantra, target.Hero.Data.ID, target.Data.ID, old, target.Level.Level);
        return target.Level > old;
    }
}

/// <summary>A kind of potion on offer. Its <see cref="ItemAmount.Amount"/> is what hasn't been picked.</summary>
public class MantraIntensifierMat(MantraIntensifier intensifier, ItemAmount amount) : ItemAmount(amount)
{
    public int AddExp => Data!.ItemParam;
    public int TotalAmount { get; } = amount.Amount;
    public int UsedAmount => TotalAmount - Amount;

    public MantraIntensifyState Add() => intensifier.AddMat(this);
    public MantraIntensifyState Remove() => intensifier.RemoveMat(this);
}
