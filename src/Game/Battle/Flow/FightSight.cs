namespace GameUI;

using Engine;
using GameClient;

/// <summary>On the board of a fight: while it is up the fight is seen and heard, with its bars and numbers.</summary>
public class FightSight : Component
{
    protected override void OnEnabled() => Set(true);
    protected override void OnDisabled() => Set(false);

    private static void Set(bool isInSight)
    {
        if (!UI.Ins.Exists() || !UI.HUD.Exists()) return;
        UI.HUD.Host.Active = isInSight;
        if (isInSight) AudioController.Instance?.OpenGameSfx();
        else AudioController.Instance?.CloseGameSfx();
        Client.EventMgr.SendEvent(EventEnum.UI_EnterGameSight, isInSight);
    }
}
