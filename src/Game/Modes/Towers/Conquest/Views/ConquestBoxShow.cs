namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>The terrace of a stage with its chest. On a climb it sinks, and the next comes from above.</summary>
public class ConquestBoxShow : Component
{
    private const float SecondsToOpen = 1;

    public SceneObject pos, goGlow;
    public Image imgChest;
    public TweenPosition twePos;
    public TweenAlpha tweAlpha;

    /// <summary>The chest hops while it waits to be opened.</summary>
    public TweenScale tweHop;

    [State] private string path = "";

    [State] public bool IsOpening { get; private set; }

    /// <summary>There is no chest to be seen until the guards are beaten.</summary>
    public void SetBox(string picture, ConquestState state)
    {
        path = picture;
        IsOpening = false;
        ShowBox(state != ConquestState.UnPass);
        goGlow.Active = state == ConquestState.Passed;
        Draw(isOpen: state == ConquestState.Rewarded);
    }

    public void ShowBox(bool isActive) => pos.Active = isActive;

    /// <summary>It counts as opening until the next <see cref="SetBox"/>.</summary>
    public void SetOpen(Action onDone)
    {
        IsOpening = true;
        Draw(isOpen: true);
        this.Delay(onDone, SecondsToOpen);
    }

    private void Draw(bool isOpen)
    {
        imgChest.Sprite = Sprites.Find(isOpen ? path + "-open" : path);
        tweHop.Replay();
        tweHop.IsEnabled = !isOpen;
    }

    /// <param name="plays">How many terraces pass by; below 0 the way leads down.</param>
    public void PlayChangeLevel(int plays, Action onDone) => this.StartRoutine(Climb(plays, onDone));

    private IEnumerator Climb(int plays, Action onDone)
    {
        for (int i = 0; i < Math.Abs(plays); i++)
        {
            twePos.Play(forward: plays > 0);
            twePos.ResetToBeginning();
            tweAlpha.Replay();
            while (twePos.IsEnabled) yield return null;
        }
        onDone();
    }
}

/// <summary>A guard on the terrace, with his name and the life that he has left.</summary>
public class ConquestHero : Component
{
    public SceneObject posHero;
    public Slider barHP;
    public Text labLevel, labName;

    /// <summary>Towards the screen it is negative; it keeps those in front before those behind.</summary>
    public float depth;

    [State] private SceneObject? HeroMode;
    [State] private string? prefab;

    public void SetData(HeroInfo? info, float hp)
    {
        Host.Active = info is not null;
        if (info is null) return;
        barHP.Value = hp;
        labLevel.Value = $"Lv.{(int)info.Level}";
        labName.Value = info.Data.Data.Name + info.Rating.Suffix;
        HeroIconGradeEffect.SetNameColor(info.Data.Data.InitRank, labName);
        if (prefab == info.Data.Data.Prefab) return;
        prefab = info.Data.Data.Prefab;
        HeroMode?.Destroy();
        posHero.LocalPosition = posHero.LocalPosition with { Z = depth };
        HeroMode = UIInterface.ShowUIHero(prefab, showWeaponPartical: false)?.Host;
        HeroMode?.SetParentAndResetArgs(posHero);
        HeroMode?.SetLayerBelow(LayerNames.Find("ui"));
    }
}
