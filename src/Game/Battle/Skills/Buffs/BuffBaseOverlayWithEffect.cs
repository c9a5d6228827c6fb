namespace Game;

using Engine;

/// <summary>One application of a stacking buff.</summary>
public class BuffOverlayInfo
{
    public SceneObject? effect;
    public float time, timer;

    /// <summary>Above 0 it counts as a buff, else as a debuff.</summary>
    public float value;
    public bool Infinite;

    /// <summary>The flat amount of the kinds whose value is a percentage.</summary>
    public float UserData;
    public int IconId;

    public void Clean() => BuffEffect.TakeOff(ref effect);
}

/// <summary>A buff that stacks: each application is an entry with its own value, time and effect.</summary>
public abstract class BuffBaseOverlayWithEffect : BuffBase
{
    public readonly List<BuffOverlayInfo> overlayInfos = [];

    /// <summary>What all entries come to.</summary>
    public float value;

    public BuffOverlayInfo Start(float time, float value, string? effect, int iconId, float userData = 0)
    {
        var entry = new BuffOverlayInfo { time = time, value = value, UserData = userData, IconId = iconId };
        // The dead keep no entry: nothing would ever take its effect off them.
        if (!Start(Math.Max(GetRemainTime(), time), iconId)) return entry;
        entry.effect = BuffEffect.PutOn(character, effect, time);
        overlayInfos.Add(entry);
        ShowIcon(time, iconId);
        UpdateValues();
        return entry;
    }

    /// <summary>An entry that lasts until <see cref="StopManual"/>.</summary>
    public BuffOverlayInfo StartManual(float value, string? effect, int iconId, float userData = 0)
    {
        var entry = Start(float.PositiveInfinity, value, effect, iconId, userData);
        entry.Infinite = true;
        return entry;
    }

    /// <summary>Harmless for an entry that is gone already.</summary>
    public void StopManual(BuffOverlayInfo? entry)
    {
        if (entry is null || !overlayInfos.Remove(entry)) return;
        HideIcon(entry.IconId);
        entry.Clean();
        if (character.Exists()) UpdateValues();
    }

    public float GetRemainTime()
    {
        float longest = 0;
        foreach (var entry in overlayInfos) longest = Math.Max(longest, entry.time - entry.timer);
        return longest;
    }

    public virtual void UpdateValues()
    {
        value = 0;
        foreach (var entry in overlayInfos) value += entry.value;
        OnUpdateValues();
    }

    /// <summary>Writes <see cref="value"/> to the character.</summary>
    protected virtual void OnUpdateValues() { }

    protected override void UpdateWhenAffect()
    {
        for (int i = 0; i < overlayInfos.Count; i++)
        {
            var entry = overlayInfos[i];
            if (entry.Infinite) continue;
            entry.timer += Clock.Delta;
            if (entry.timer <= entry.time) continue;
            Drop(i--);
            UpdateValues();
        }
    }

    protected override void OnBuffStop()
    {
        base.OnBuffStop();
        Drop(static _ => true);
    }

    public override void OnRemoveDebuff() => Drop(static entry => entry.value <= 0);

    public override void OnRemoveBuff() => Drop(static entry => entry.value > 0);

    private void Drop(Predicate<BuffOverlayInfo> goes)
    {
        int before = overlayInfos.Count;
        for (int i = before - 1; i >= 0; i--)
            if (goes(overlayInfos[i])) Drop(i);
        if (overlayInfos.Count < before) UpdateValues();
    }

    private void Drop(int index)
    {
        overlayInfos[index].Clean();
        overlayInfos.RemoveAt(index);
    }
}
