/*
 * Shows a player's icon, his team's battle power and its heroes, where ShowHeros is static and
 * works on whatever icons it is given.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A player with his heroes and their power.</summary>
public class TeamLine : Component
{
    public CommonPlayerIcon icon;
    public Text txtPower;
    public CommonHeroIconBase[] heros;

    public void Show(PlayerInfo? player, TeamInfo? team)
    {
        icon.SetData(player);
        txtPower.Value = $"战斗力：{team?.TotalBattlePoint ?? 0}";
        ShowHeros(heros, team);
    }

    public static void ShowHeros(CommonHeroIconBase[] icons, TeamInfo? team)
    {
        // An icon's index is the hero's place, from 0. A missing team hides them all.
        foreach (var (place, icon) in icons.Index())
        {
            var hero = team?.GetHero(place);
            icon.Host.Active = hero is not null;
            if (hero is not null) icon.SetData(hero);
        }
    }
}
