namespace GameUI;

using Engine;

/// <summary>Feeds a stone at a tap, or one after the other while it is held; the server hears of them when the finger lifts.</summary>
[UiElement]
public class MeridianUpgradeButton : Component, IPointerDown, IPointerUp, IPointerClick
{
    public float needWaitforSec = 0.4f;
    public int perSec = 15;
    [Own] public MeridianPage page;

    /// <summary>The press has become a hold, so the tap that ends it is none.</summary>
    [State] private bool isDown;

    public void OnPointerDown(PointerEvent e)
    {
        isDown = false;
        this.Repeat(OnDown, needWaitforSec, 1f / perSec);
    }

    public void OnDown()
    {
        isDown = true;
        if (IsMine() && !IsFull() && page.UpgradeMeridian()) return;
        this.CancelDelay(nameof(OnDown));

        bool IsFull()
        {
            if (page.MeridianInfo is not { UpgradeState: true }) return false;
            TextTip.Show("经脉已注满");
            return true;
        }
    }

    public void OnPointerUp(PointerEvent e) => CancelCallFunc();
    protected override void OnDisabled() => this.CancelDelay(nameof(OnDown));

    public void CancelCallFunc()
    {
        this.CancelDelay(nameof(OnDown));
        page.ClearData();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (isDown) isDown = false;
        else if (!IsMine()) return;
        else if (page.MeridianInfo is { UpgradeState: true }) page.UpgradeRank(() => AudioController.Instance?.PlayUISfx(AudioName.Audio_Ranking_Up));
        else
        {
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Normal_Button);
            page.UpgradeMeridian();
            page.ClearData();
        }
    }

    private static bool IsMine()
    {
        if (CharacterBoard.ShowHeroInfo is { IsUnlocked: true }) return true;
        TextTip.Show("请先获得该英雄");
        return false;
    }
}
