namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>One of the six slots on the page of a hero.</summary>
[UiElement]
public class EquipmentIcon : Component, IPointerDown, IPointerUp, IPointerClick
{
    private const int LowestToUpgrade = 2;
    private const float HoldTime = 0.5f;

    public Image sprIcon, sprFrame;
    public Text? txtLevel, txtheroLevel;
    public CommonEquipGems? equipGems;

    /// <summary>Something could be worn here, something better could, and the piece could be strengthened.</summary>
    public SceneObject? sprEquip, sprReplace, sprUpgrade;

    /// <summary>Shows what goes into the slot while it is empty.</summary>
    public SceneObject? goEmpty;

    /// <summary>A row of stars, lit up to a rank.</summary>
    public SceneObject? goEnchantLv;
    public Toggle[] togStars = [];

    /// <summary>Shown for a moment when a piece was put on.</summary>
    public SceneObject? goEquiptEffect, goEquiptLight;

    /// <summary>The hero's slot.</summary>
    public int eqIndex;
    public Action<EquipInfo?, int>? OnClick;

    /// <summary>A finger rests on the slot, or the focus of a remote control; null when that has left.</summary>
    public Action<EquipmentIcon?>? OnHold;
    [State] private bool wasHeld;
    [State] private ItemEffect? effect;
    [State] public EquipInfo? info { get; private set; }

    public void SetInfo(EquipInfo? info)
    {
        this.info = info;
        sprFrame.Host.Active = sprIcon.Host.Active = info is not null;
        goEmpty.SetShown(info is null);
        if (info is not null)
        {
            sprIcon.ShowEquip(sprFrame, info.Data, info.Grade);
            txtheroLevel.SetText(info.HeroLevel.ToString());
        }
        txtLevel.SetShown(info is { IntensifyLevel: > 0 });
        txtLevel.SetText($"+{info?.IntensifyLevel}");
        if (equipGems.Exists())
        {
            equipGems.Host.Parent!.Active = info is not null;
            if (info is not null) equipGems.SetInfo(info);
        }
        foreach (var marker in (SceneObject?[])[sprEquip, sprReplace, sprUpgrade]) marker.SetShown(false);
        SetEffect();
    }

    public void SetEffect() => effect = effect.ShowLight(this, info, sprIcon, sprFrame);

    /// <summary>Shows one more marker and hides none; only a new piece hides them all.</summary>
    public void UpdateEquipState(EquipState state)
    {
        switch (state)
        {
            case EquipState.CanEquip: sprEquip.SetShown(true); break;
            case EquipState.CanReplaced: sprReplace.SetShown(true); break;
            case EquipState.CanUpgrade when info?.Grade >= LowestToUpgrade && Client.Bag.FindItemByType(ItemType.IntensifyMat) is not null:
                sprUpgrade.SetShown(true);
                break;
        }
    }

    public void SetEnchantRanking(int ranking, int maxRanking)
    {
        goEnchantLv.SetShown(maxRanking >= 1);
        for (int i = 0; i < togStars.Length; i++)
        {
            togStars[i].Host.Active = i < maxRanking;
            togStars[i].IsOn = i < ranking;
        }
    }

    public void ShowEquiptEffect(EquipInfo? info)
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Equipment);
        foreach (var part in (SceneObject?[])[goEquiptEffect, goEquiptLight])
        {
            // Once more from the beginning, when the last one still plays.
            part.SetShown(false);
            part.SetShown(true);
        }
    }

    protected override void OnCreated()
    {
        if (!FocusManager.Ins.Enable || this.Get<FocusItem>() is not { } focus) return;
        focus.OnGetFocus += () => OnHold?.Invoke(this);
        focus.OnLoseFocus += () => OnHold?.Invoke(null);
    }

    protected override void OnDisabled() => this.CancelDelay(nameof(Hold));

    public void OnPointerDown(PointerEvent e)
    {
        wasHeld = false;
        this.Delay(Hold, HoldTime);
    }

    public void OnPointerUp(PointerEvent e) => this.CancelDelay(nameof(Hold));

    private void Hold()
    {
        wasHeld = info is not null;
        OnHold?.Invoke(this);
    }

    /// <summary>The end of a hold is no tap.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (!wasHeld) OnClick?.Invoke(info, eqIndex);
        wasHeld = false;
    }
}
