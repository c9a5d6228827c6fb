/*
 * Shows another player's head and, while it is pressed or focused, a dialog with his heroes. The
 * board calls SetInfo with a player or with null, which hides the item. Pointer and focus events
 * end in the same two methods, which fill and hide the InfoDialog.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;
using NorPlugin.Focus;

/// <summary>The head of another player of the room. While it is held or has the focus, his heroes are shown.</summary>
[UiElement]
public class WorldBossOtherPlayerItem : Component, IPointerDown, IPointerUp
{
    public CommonPlayerIcon head;
    public WorldBossPlayerInfoDialog? InfoDialog;
    [Own] public FocusItem focus;

    [State] private FakeWorldBossPlayerInfo? info;

    public void SetInfo(FakeWorldBossPlayerInfo? player)
    {
        info = player;
        Host.Active = player is not null;
        if (player is not null) head.SetData(player.PlayerInfo);
    }

    protected override void OnCreated()
    {
        focus.OnGetFocus = ShowHeroes;
        focus.OnLoseFocus = HideHeroes;
    }

    public void OnPointerDown(PointerEvent e) => ShowHeroes();
    public void OnPointerUp(PointerEvent e) => HideHeroes();

    private void ShowHeroes()
    {
        // Focus callbacks are set at creation, perhaps before a player is assigned, so a missing
        // one is ignored.
        if (info is null) return;
        InfoDialog.SetShown(true);
        InfoDialog?.SetInfo(info);
    }

    private void HideHeroes() => InfoDialog.SetShown(false);
}

public class WorldBossPlayerInfoDialog : Component
{
    public CommonPlayerIcon PlayerIcon;
    public CommonHeroIconBase[] HeroIcons;
    public Text txtBattlePower;

    public void SetInfo(FakeWorldBossPlayerInfo player)
    {
        PlayerIcon.SetData(player.PlayerInfo);
        // Flattens the teams and drops empty slots: [A], [null], [B] fills icons 0 and 1 with A
        // and B, leaving no gap.
        List<HeroInfo> heroes = [.. player.HeroInfos.SelectMany(team => team).OfType<HeroInfo>()];
        foreach (var (index, icon) in HeroIcons.Index())
        {
            icon.Host.Active = index < heroes.Count;
            if (icon.Host.Active) icon.SetData(heroes[index]);
        }
        // The sum covers all heroes in the list, even those beyond the number of icons.
        txtBattlePower.Value = $"{heroes.Sum(hero => hero.BattlePoint)}";
    }
}
