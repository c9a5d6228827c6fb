using System.Collections;
using Engine;

/// <summary>Knows whether anything of its object is seen by a camera. It looks now and then.</summary>
public class CheckVisibilityTool : Component
{
    /// <summary>Seconds between two looks.</summary>
    public float checkCD;

    [State] private List<Renderer> renderers = [];

    [State] public bool IsVisible { get; private set; }

    protected override void OnEnabled()
    {
        IsVisible = true;
        renderers = this.AllBelow<Renderer>(hiddenToo: true);
        this.StartRoutine(Check());
    }

    protected override void OnDisabled()
    {
        this.StopRoutines();
        IsVisible = false;
    }

    private IEnumerator Check()
    {
        var wait = checkCD > 0 ? Wait.Seconds(checkCD) : null;
        while (true)
        {
            yield return wait;
            if (renderers.Count > 0) IsVisible = renderers.Exists(static r => r.Exists() && r.IsSeen);
        }
    }
}
