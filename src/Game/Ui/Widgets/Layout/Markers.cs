/*
 * Declares components that hold settings at most and have no behaviour: none overrides a lifecycle
 * hook, and Play, Stop and Unload have empty bodies, so a caller that waits for OnEnd after Play
 * hears nothing from here.
 */
using Engine;

// Templates carry these for their settings; nothing acts on them.

[UiElement]
public class CanvasGroupFitWidth : Component
{
    public SceneObject? target, pos;
    public float minX, maxX = 350, minWidth = 740, maxWidth = 1440;
}

public class AdjustScalingStyle : Component;

public class CommonShowButton : Component;

public class UnlessFont : Component;

public class CommonPlayerRankingItem : Component;

public class MovieTextureCtrl : Component
{
    public string MovieFile = "";
    public Renderer? Target;
    public AudioSource? Audio;
    public bool AutoPlay, playOnLoad;
    public Action? OnLoad, OnEnd;

    public void Play() { }
    public void Stop() { }
    public void Unload() { }
}
