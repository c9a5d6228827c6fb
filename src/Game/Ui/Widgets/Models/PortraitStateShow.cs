/*
 * Draws a speaker's model from a PortraitShow stage into one of the pictures of a talk.
 * ShowSingleHero has ReInit fit the texture and tie it to picture and stage, then takes a model
 * from the stage and poses it there. One index picks both the stage in BackgroundRoot and the
 * picture, so the two arrays must have the same order. ShowNoHero and OnDestroyed destroy the
 * model that was brought last.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>Shows who speaks, in the pictures of a talk.</summary>
[UiElement]
public class PortraitStateShow : Component
{
    public Vector3 offsetPos, offsetRotate;

    /// <summary>For a speaker on the left, then for one on the right.</summary>
    public RawImage[] pictures = [];

    /// <summary>The side that this one belongs to: 0 left, 1 right.</summary>
    public int Index;

    /// <summary>
    /// Kept for each side, so that DrawnPicture.For can hand back the same texture while the size
    /// is unchanged.
    /// </summary>
    [State] private readonly RenderTexture?[] protraitTexture = new RenderTexture?[2];
    [State] private CharacterUIShow? iCharacterUIShow;
    [State] private BaseHeroData? heroData;

    /// <summary>Moves whoever is shown.</summary>
    internal Animator? Animator => iCharacterUIShow.IfExists()?.Animator;

    protected override void OnEnabled() => Show();
    protected override void OnDisabled() => Stage(Index)?.Hide();

    public void Show() => ReInit(Index);

    public void ReInit(int index)
    {
        if (Stage(index) is not { } stage || index >= pictures.Length) return;
        var picture = pictures[index];
        protraitTexture[index] = DrawnPicture.For(picture.Host, protraitTexture[index]);
        picture.Show(protraitTexture[index]);
        stage.SetTexture(protraitTexture[index]);
        picture.IsEnabled = true;
        stage.Show();
    }

    private static PortraitShow? Stage(int index) =>
        BackgroundRoot.instance is { } root && index < root.portraitShow.Length && root.portraitShow[index].Exists() ? root.portraitShow[index] : null;

    public void ShowSingleHero(BaseHeroData data, Vector3 cameraPos, int index)
    {
        heroData = data;
        if (Stage(index) is not { } stage) return;
        stage.SetPortraitPos(0, 0, 0);
        // The host must be active before the call: otherwise no model is brought, and OnEnabled
        // later restores only the picture and the stage.
        if (!Host.ActiveInTree) return;
        ReInit(index);
        iCharacterUIShow = stage.Bring(heroData.Prefab);
        if (!iCharacterUIShow.Exists())
        {
            Log.Error($"*****{heroData.Prefab} is null !*****");
            return;
        }
        var model = iCharacterUIShow.Host;
        // The world place is not kept, so the angles and position below count from the portrait
        // anchor.
        model.SetParent(stage.portraitPos, keepWorld: false);
        model.SetLayerBelow(stage.Host.Layer);
        model.LocalAngles = iCharacterUIShow.storyRotate + offsetRotate;
        model.LocalPosition = iCharacterUIShow.storyOffset + offsetPos;
        model.Active = true;
        stage.SetCameraPos(cameraPos.X, cameraPos.Y, cameraPos.Z);
    }

    public void ShowNoHero()
    {
        Stage(Index)?.Clear();
        Dismiss();
    }

    private void Dismiss()
    {
        if (iCharacterUIShow.Exists()) iCharacterUIShow.Host.DestroyNow();
        iCharacterUIShow = null;
    }

    protected override void OnDestroyed()
    {
        for (int i = 0; i < protraitTexture.Length; i++)
        {
            // A side without a texture was not drawn from here, so its stage is left alone.
            if (protraitTexture[i] is not null) Stage(i)?.Hide();
            protraitTexture[i] = null;
        }
        Dismiss();
    }
}
