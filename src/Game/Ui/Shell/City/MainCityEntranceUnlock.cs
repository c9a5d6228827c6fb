namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>A building of the city that appears grey some levels before its function opens, and in its colours from then on.</summary>
public class MainCityEntranceUnlock : Component
{
    private const int LevelsBefore = 6;

    [Own] public FunctionName? functionName;
    public Renderer[] renderer = [];

    /// <summary>A landmark of the city's scenery, which joins the renderers.</summary>
    public string building = "";

    /// <summary>The signboard.</summary>
    public Graphic? sign;
    public Focus3DItem? focus3DItem;
    public Volume? boxCollider;

    [State] private Material?[] originMat = [];

    protected override void OnCreated()
    {
        if (building.Length > 0) renderer = [.. renderer, .. Landmark()];
        originMat = Array.ConvertAll(renderer, r => r.CurrentMaterials.FirstOrDefault());
        this.ListenAcrossLogouts(Refresh, EventEnum.Player_LevelUp, EventEnum.System_ClientInited);
    }

    private IEnumerable<Renderer> Landmark()
    {
        var parts = this.GetAbove<ParallaxLayer>()?.GetBelow<SceneryRenderer>()?.Host.Children ?? [];
        return parts.Where(part => part.Name == building).SelectMany(part => part.AllBelow<Renderer>());
    }

    protected override void OnEnabled() => RefreshShow();

    private void Refresh(EventEnum type, object?[] args) => RefreshShow();

    public void RefreshShow()
    {
        if (!functionName.Exists() || !Client.Inited || functionName.GetSystemFunc() is not { } func) return;
        // The city stands before anybody has logged in, so its signs learn their names only now.
        functionName.CheckFunc(func);
        functionName.CheckMark(functionName.GetNotifyMark());
        int gap = func.TargetPlayerLevel - Client.Me.Level.NowLevel;
        bool isThere = gap < LevelsBefore;
        for (int i = 0; i < renderer.Length; i++)
        {
            renderer[i].Host.Active = isThere;
            renderer[i].sharedMaterials = gap > 0 ? [Material.Grey] : originMat[i] is { } own ? [own] : [];
        }
        if (sign.Exists())
        {
            sign.Host.Active = isThere;
            sign.IsGrey = gap > 0;
        }
        if (focus3DItem.Exists()) focus3DItem.IsEnabled = isThere;
        if (boxCollider.Exists()) boxCollider.IsEnabled = isThere;
    }
}
