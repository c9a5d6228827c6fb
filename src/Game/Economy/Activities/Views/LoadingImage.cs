namespace GameUI;

using Engine;
using GameClient;

/// <summary>The poster of an activity on the loading screen. Without one, or until it has come, there is only the screen's own picture.</summary>
public class LoadingImage : Component
{
    public RawImage imgLoading;
    public Text txtShortDesc;

    [State] private ActivityInfo? shown;

    protected override void OnEnabled()
    {
        imgLoading.Host.Active = false;
        if (!Client.Inited || Client.Activity.GetActivityList(ActivityType.Loading) is not { Count: > 0 } activities) return;
        shown = activities[Dice.Range(0, activities.Count)];
        txtShortDesc.Value = shown.ShortDesc;
        imgLoading.ShowWhenLoaded(() => shown.LoadingPic);
    }
}
