namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>One step of a guide or one line of a talk. Whoever leads the player fills it; the overlays only show it.</summary>
public class HelpParams
{
    /// <summary>The speaker: a hero of the catalogue, 0 for nobody, 1 for the player's role without his name.</summary>
    public int HeroID;
    public string? Content, AudioName;

    /// <summary>The player goes on.</summary>
    public Action? Next;
    public Action? Press, Release, Enter, Exit;

    /// <summary>The player skips the talk.</summary>
    public Action? SkipDialog;

    /// <summary>The speaker stands on the left.</summary>
    public bool isLeft;
    public bool OnlyFinger, HideFinger, IsReverseFinger;

    /// <summary>Where the words stand.</summary>
    public Vector2 ShowAnchor;
    public Vector3 ShowPosition;

    /// <summary>The finger follows <see cref="traTarget"/>, else it stands where the click values say.</summary>
    public bool isAutoLocation;
    public Vector2 ClickAnchor;
    public Vector3 ClickPosition;
    public float FingerSize;
    public SceneObject? traTarget;
    public Vector3 vecTargetPlus;
    public bool hideFingerEffect;

    /// <summary>Place of the bar of a talk.</summary>
    public Vector3 position;

    // For scripts alone.
    public bool isNPC;
    public float radius;
    public bool isPlayAnimation = true;
}
