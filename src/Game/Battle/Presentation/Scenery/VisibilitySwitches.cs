using Engine;
using GameClient;
using GameUI;

/// <summary>Hides its object from the start on a weak device.</summary>
public class DisableByDeviceLevel : Component
{
    public int limit = 60;

    protected override void OnCreated()
    {
        if (DeviceLevel.Score < limit) Host.Active = false;
    }
}

/// <summary>Hides its object whenever it is shown on a device that is too weak, or too strong to need it.</summary>
public class DisableGameObjectByPerformance : Component
{
    public int disableScore = 50;
    public bool disableWhenSmaller = true;

    protected override void OnEnabled()
    {
        if (disableWhenSmaller ? DeviceLevel.Score < disableScore : DeviceLevel.Score > disableScore) Host.Active = false;
    }
}

/// <summary>Parts of a scene that rest while no board shows the fight.</summary>
public class DisableOutGameSight : Component
{
    public Component[] Behaviours = [];
    public SceneObject[] GameObjects = [];
    public bool CheckOnStart = true;

    protected override void OnCreated() => this.ListenAcrossLogouts((_, args) => SetActive((bool)args[0]!), EventEnum.UI_EnterGameSight);

    protected override void OnStarted()
    {
        // The board of a fight opens before its scene is there to hear of it.
        if (CheckOnStart) SetActive(Client.Game.IsInSight || GameUIInterface.IsInGameSight);
    }

    public void SetActive(bool active)
    {
        foreach (var component in Behaviours) component.IsEnabled = active;
        foreach (var part in GameObjects) part.SetShown(active);
    }
}
