namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The head of another player of the room. While it is held, his heroes are shown.</summary>
[UiElement]
public class WorldBossOtherPlayerItem : Component, IPointerDown, IPointerUp
{
    public CommonPlayerIcon head;
    public WorldBossPlayerInfoDialog? InfoDialog;

    [State] private FakeWorldBossPlayerInfo? info;

    public void SetInfo(FakeWorldBossPlayerInfo? player)
    {
        (info, Host.Active) = (player, player is not null);
        if (player is not null) head.SetData(player.PlayerInfo);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (info is null) return;
        InfoDialog.SetShown(true);
        InfoDialog?.SetInfo(info);
    }

    public void OnPointerUp(PointerEvent e) => InfoDialog.SetShown(false);
}

public class WorldBossPlayerInfoDialog : Component
{
    public CommonPlayerIcon PlayerIcon;
    public CommonHeroIconBase[] HeroIcons;
    public Text txtBattlePower;

    public void SetInfo(FakeWorldBossPlayerInfo player)
    {
        PlayerIcon.SetData(player.PlayerInfo);
        List<HeroInfo> heroes = [.. player.HeroInfos.SelectMany(team => team).OfType<HeroInfo>()];
        foreach (var (index, icon) in HeroIcons.Index())
            if (icon.Host.Active = index < heroes.Count) icon.SetData(heroes[index]);
        txtBattlePower.Value = $"{heroes.Sum(hero => hero.BattlePoint)}";
    }
}
