/*
 * Tracks one spirit stone place of a hero: which stone it asks for, whether it is worn, and
 * whether the red dot should show. A new slot renews the watch on the stone's amount and the
 * hero's level; changes in either, or in what is worn, lead to CheckNotify, which decides through
 * GetEquipState.
 */
namespace GameClient;

/// <summary>A spirit stone that a rating asks for: how many, and from which level on a hero can wear it.</summary>
public class SpiritSlot(int id, int amount, int level) : ItemAmount(id, amount)
{
    public int HeroLevel { get; } = level;
}

public enum SpiritEquipState { NotHave, RequireLevel, CanEquip, Equiped }

/// <summary>One of a hero's places for spirit stones.</summary>
public class SpiritInfo : NotifyOwner
{
    public HeroInfo Hero { get; }
    public int Index { get; }
    public SpiritSlot Slot { get; private set; } = null!;

    /// <summary>The stone is worn.</summary>
    public bool Equiped { get; internal set; }
    public event Action? OnEquipChange;

    public SpiritInfo(HeroInfo hero, SpiritSlot slot, int index)
    {
        Hero = hero;
        Index = index;
        // Comes last because SetSlot reads the hero's rating.
        SetSlot(slot);
    }

    /// <summary>The next rating asks for another stone.</summary>
    public void SetSlot(SpiritSlot slot)
    {
        if (slot != Slot)
        {
            Slot = slot;
            // The old watch is tied to the previous stone's amount and would miss changes in the
            // new one.
            WatchAnew();
        }
        // A new slot starts empty, except at the highest rating, where each place counts as
        // filled.
        SetEquiped(Hero.Rating.IsMaxRating);
    }

    public void SetEquiped(bool isEquip)
    {
        if (isEquip == Equiped) return;
        Equiped = isEquip;
        CheckNotify();
        OnEquipChange?.Invoke();
    }

    /// <summary>
    /// The first reason that applies wins: with 8 of 10 stones and too low a level the answer is
    /// NotHave, not RequireLevel.
    /// </summary>
    public SpiritEquipState GetEquipState() =>
        Equiped ? SpiritEquipState.Equiped
        : (Slot.Data?.NowAmount ?? 0) < Slot.Amount ? SpiritEquipState.NotHave
        : Hero.Level < Slot.HeroLevel ? SpiritEquipState.RequireLevel
        : SpiritEquipState.CanEquip;

    public bool CanEquip => GetEquipState() == SpiritEquipState.CanEquip;

    protected override NotifyMark CreateMark() => GameClient.NotifyMark.Under(Hero.RatingNotifyMark);

    protected override void Watch(NotifyWatch watch)
    {
        watch.Amount(Slot.Data);
        Hero.Level.OnLevelChange += OnHeroLevelChange;
        watch.Until(() => Hero.Level.OnLevelChange -= OnHeroLevelChange);
    }

    public override void CheckNotify() => NotifyMark?.ChangeNotify(Client.Hero.GetRatingFunc() is { Unlocked: true } && CanEquip);
    public void OnHeroLevelChange(int oldLevel, int newLevel) => CheckNotify();
}
