namespace GameUI;

using Engine;
using GameClient;

/// <summary>What the interface remembers of this run, such as the way into a new player's first fight.</summary>
public static class UIInfo
{
    /// <summary>A player without heroes has entered and hasn't chosen his first one yet.</summary>
    public static bool IsFirstStart { get; set; }

    /// <summary>The first guided fight: the game opens on it instead of the main screen.</summary>
    public static bool IsFirstGuide { get; set; }

    /// <summary>The city greets the player once per entry.</summary>
    public static bool IsFirstEnterMain { get; set; }
    public static bool IsFirstArena { get; set; }

    /// <summary>The level that the player was last about to enter. A team that is being set up is for this one.</summary>
    public static MapInfo? battleLevel { get; set; }

    /// <summary>At logout: whoever enters next is no beginner just because this player was.</summary>
    public static void ForgetPlayer()
    {
        IsFirstStart = false;
        IsFirstGuide = false;
        IsFirstArena = false;
        battleLevel = null;
    }

    /// <summary>Shows the player his new levels. Called once at each entry into a server.</summary>
    public static void RegisterPlayerUpgrade() => Client.Me.OnUpgrade += OnUpgrade;

    private static void OnUpgrade(PlayerLevelState before, PlayerLevelState after)
    {
        Client.Login.LoginServer(2);
        // The rewards that raised him are about to be shown, and come first.
        if (!Client.Script.IsScriptRunning) UI.EventMgr.Delay(() => TeamUpDialog.Show(before, after), 0);
    }
}
