namespace GameClient;

/// <summary>A spirit stone that a rating asks for: how many, and from which level on a hero can wear it.</summary>
public class SpiritSlot(int id, int amount, int level) : ItemAmount(id, amount)
{
    public int HeroLevel { get; } = level;
}

public enum SpiritEquipState { NotHave, RequireLevel, CanEquip, Equiped }

/// <summary>One of a hero's places for spirit stones.</summary>
public class SpiritInfo
{
    public HeroInfo Hero { get; }
    public int Index { get; }
    public SpiritSlot Slot { get; private set; } = null!;

    /// <summary>The stone is worn.</summary>
    public bool Equiped { get; internal set; }
    public NotifyMark? NotifyMark { get; private set; }
    public event Action? OnEquipChange;

    public SpiritInfo(HeroInfo hero, SpiritSlot slot, int index)
    {
        Hero = hero;
        Index = index;
        SetSlot(slot);
    }

    /// <summary>The next rating asks for another stone.</summary>
    public void SetSlot(SpiritSlot slot)
    {
        if (slot != Slot)
        {
            if (NotifyEnabled && Slot?.Data is { } old) old.OnAmountChange -= CheckNotify;
            Slot = slot;
            if (NotifyEnabled && slot.Data is { } now) now.OnAmountChange += CheckNotify;
        }
        SetEquiped(Hero.Rating.IsMaxRating);
    }

    public void SetEquiped(bool isEquip)
    {
        if (isEquip == Equiped) return;
        Equiped = isEquip;
        CheckNotify();
        OnEquipChange?.Invoke();
    }

    public SpiritEquipState GetEquipState() =>
        Equiped ? SpiritEquipState.Equiped
        : (Slot.Data?.NowAmount ?? 0) < Slot.Amount ? SpiritEquipState.NotHave
        : Hero.Level < Slot.HeroLevel ? SpiritEquipState.RequireLevel
        : SpiritEquipState.CanEquip;

    public bool CanEquip => GetEquipState() == SpiritEquipState.CanEquip;

    public bool NotifyEnabled
    {
        get => NotifyMark is not null;
        set
        {
            if (value == NotifyEnabled) return;
            if (value)
            {
                NotifyMark = GameClient.NotifyMark.Under(Hero.RatingNotifyMark);
                if (Slot.Data is { } stone) stone.OnAmountChange += CheckNotify;
                Hero.Level.OnLevelChange += OnHeroLevelChange;
                CheckNotify();
                return;
            }
            if (Slot.Data is { } watched) watched.OnAmountChange -= CheckNotify;
            Hero.Level.OnLevelChange -= OnHeroLevelChange;
            NotifyMark!.Reset();
            NotifyMark = null;
        }
    }

    public void CheckNotify() => NotifyMark?.ChangeNotify(Client.Hero.GetRatingFunc() is { Unlocked: true } && CanEquip);
    public void OnHeroLevelChange(int oldLevel, int newLevel) => CheckNotify();
}
