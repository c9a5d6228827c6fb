namespace GameUI;

using GameClient;

/// <summary>The local player's own head.</summary>
public class MyPlayerIcon : CommonPlayerIcon
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetData(Client.Me);
    }
}
