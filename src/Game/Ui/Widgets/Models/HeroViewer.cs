using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>
/// Shows one hero at a time on the stage. His model is loaded in the background and kept as long as the viewer lives, so that
/// going back to him shows him at once. A tap lets him perform; derived classes say what a drag turns.
/// </summary>
[UiElement]
public abstract class HeroViewer : Component, IPointerDown, IPointerUp, IPointerClick, IDrag
{
    private readonly Dictionary<string, CharacterUIShow> showHeros = [];

    /// <summary>Seen while a model is on its way.</summary>
    public SceneObject? goLoad;

    /// <summary>The opening of the screen; models appear when it is over.</summary>
    public UIEffectDialog? uiEffect;

    /// <summary>Reacts once there is somebody to react to.</summary>
    public CanvasGroup? boxCollider;

    /// <summary>Looks at heroes as at new ones.</summary>
    public bool isCreate;

    [State] public CharacterUIShow? iCharacterUIShow { get; set; }
    [State] protected bool isPress { get; private set; }

    [State] private BaseHeroData? heroData;

    public void SetPress(bool press) => isPress = press;
    public void OnPointerDown(PointerEvent e) => SetPress(true);
    public void OnPointerUp(PointerEvent e) => SetPress(false);

    /// <summary>Taken so that the end of a drag is no tap.</summary>
    public void OnDrag(PointerEvent e) { }

    public void OnPointerClick(PointerEvent e)
    {
        var shown = iCharacterUIShow.Exists() ? iCharacterUIShow : ChooseHeroCamera.instance?.cameraRoatate?.iCharacterUIShow;
        if (shown.Exists()) shown.PlayIdleAnimWithAudio();
    }

    public void HidHero() => iCharacterUIShow.SetShown(false);

    public void ShowSingleHero(BaseHeroData data)
    {
        if (iCharacterUIShow.Exists())
        {
            // Another viewer may have left its own hero there.
            foreach (var o in CharacterShow.Instance?.characterPos.Children ?? []) o.Active = false;
            if (ReferenceEquals(data, heroData))
            {
                iCharacterUIShow.Host.Active = true;
                return;
            }
            iCharacterUIShow.Host.Active = false;
            iCharacterUIShow = null;
        }
        heroData = data;
        if (uiEffect is { IsPlaying: true })
        {
            uiEffect.onDone -= ShowHero;
            uiEffect.onDone += ShowHero;
        }
        else ShowHero();
    }

    public void ShowHero()
    {
        if (heroData is not { } hero || CharacterShow.Instance is not { } stage) return;
        ShowLoading(true);
        stage.characterPos.LocalRotation = Quaternion.Identity;
        if (!Host.ActiveInTree) return;
        if (!showHeros.TryGetValue(hero.Prefab, out var model)) UIInterface.ShowUIHeroAsync(hero.Prefab, loaded => OnLoaded(loaded, hero.Prefab));
        else if (model.Exists()) Place(model, hero, stage);
        else Log.Error($"*****{hero.Prefab} is null !*****");
    }

    private void Place(CharacterUIShow model, BaseHeroData hero, CharacterShow stage)
    {
        iCharacterUIShow = model;
        if (model.characterRenderer is { } looks)
        {
            looks.TextureIndex = hero.InitRank;
            looks.InitTexture();
        }
        Stand(model, stage);
        model.Host.SetLayerBelow(stage.Host.Layer);
        model.Host.Active = true;
        var camera = isCreate ? model.createOffset : model.offset;
        if (model.offset != Vector3.Zero) stage.SetCameraPos(camera.X, camera.Y, camera.Z);
        else stage.IniCameraPos();
        ShowLoading(false);
        if (boxCollider.Exists()) boxCollider.interactable = true;
    }

    private static void Stand(CharacterUIShow model, CharacterShow stage)
    {
        model.Host.SetParent(stage.characterPos, keepWorld: false);
        model.Host.LocalAngles = model.angle;
        model.Host.LocalPosition = Vector3.Zero;
    }

    private void OnLoaded(CharacterUIShow? model, string name)
    {
        if (model is null)
        {
            Log.Error($"Prefab:{name} is Null!");
            return;
        }
        // The screen has gone, or he was asked for twice.
        if (!this.Exists() || CharacterShow.Instance is not { } stage || showHeros.GetValueOrDefault(name).Exists())
        {
            model.Host.DestroyNow();
            return;
        }
        Stand(model, stage);
        model.Host.Active = false;
        model.Host.Name = name;
        showHeros[name] = model;
        if (name == heroData?.Prefab) ShowHero();
    }

    private void ShowLoading(bool isLoading) => goLoad.SetShown(isLoading);

    protected override void OnDestroyed()
    {
        foreach (var model in showHeros.Values)
            if (model.Exists()) model.Host.DestroyNow();
        showHeros.Clear();
        Resources.ReleaseUnused();
    }
}
