namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// The curtain between two places of the game: a text and a bar, either with real progress or with one that runs by
/// itself and waits near the end until <see cref="IsLoaded"/>.
/// </summary>
public class LoadingBar : LoadUI
{
    // The progress runs beyond a full bar: 1.5 is where it waits, 1.9 where it ends.
    private const float Waiting = 1.5f, End = 1.91f;

    public const string ITEM_NAME = "UI/Load/LoadingBar";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_LoadingBar, [UIItemName.LOAD_BG, ITEM_NAME]);

    public Text txtLoading;
    public Slider sliLoading;

    /// <summary>Seconds per unit of progress once all is loaded.</summary>
    public float quickTime = 0.2f;
    [State] private float iProgress;
    [State] private bool isFake;
    private Action? next;

    /// <summary>What the bar waits for is there. Every bar that runs by itself clears it when shown.</summary>
    public static bool IsLoaded { get; set; }

    public static bool IsShowing { get; private set; }

    public static void Show(string updateText, Action? next = null)
    {
        Show(updateText, Dice.Range(0.1f, 0.4f), true, next);
        IsLoaded = false;
    }

    /// <param name="isFake">The bar goes on by itself from <paramref name="value"/>.</param>
    public static void Show(string updateText, float value, bool isFake, Action? next)
    {
        if (Client.Config.IsInReview) updateText = "正在进入游戏中...";
        UI.Load.ShowUI<LoadingBar>(ThisInfo, bar => bar.SetData(updateText, value, isFake, next));
    }

    public void SetData(string updateText, float value, bool isFake, Action? next)
    {
        txtLoading.Value = updateText;
        sliLoading.Value = iProgress = value;
        this.isFake = isFake;
        this.next = next;
        sliLoading.Host.Active = !Client.Config.IsInReview;
        if (Client.Config.IsInReview) WaitingTip.Show("载入中...");
    }

    protected override void OnEnabled()
    {
        Clock.TimeScale = 1;
        IsShowing = true;
    }

    protected override void OnFrame()
    {
        if (!isFake) return;
        sliLoading.Value = iProgress;
        if (!IsLoaded)
        {
            if (iProgress < Waiting) iProgress += Rate(iProgress) * Clock.RealDelta;
        }
        else if (iProgress < End) iProgress += Clock.RealDelta / quickTime;
        else
        {
            // The city's opening needs a city that is there.
            isFake = false;
            var city = BackGroundMovement.instance;
            if (UIInfo.IsFirstStart || !city.Exists() || !city.Host.ActiveInTree || city.IsTweenPlayed) LoadFinish();
            else city.TweenStartPlay(LoadFinish);
        }
    }

    /// <summary>Units a second. Two narrow bands make the bar falter, as a real one would.</summary>
    private static float Rate(float progress) => progress switch
    {
        < 0.4f => Dice.Range(0.2f, 1f),
        < 0.41f => Dice.Range(0.02f, 0.1f),
        < 0.6f => Dice.Range(1f, 1.4f),
        < 0.61f => Dice.Range(0.02f, 0.1f),
        < 1 => Dice.Range(0.8f, 1.2f),
        _ => Dice.Range(1f, 2f),
    };

    public void LoadFinish()
    {
        UI.Load.CloseUI();
        UI.Load.ClearUI();
        if (next is not null) Guard(next);
        Client.Game.OnLoadFinish();
    }

    public override void HideUI()
    {
        base.HideUI();
        IsShowing = false;
        sliLoading.Value = iProgress = Dice.Range(0.1f, 0.3f);
        if (Client.Config.IsInReview) WaitingTip.Close();
    }
}
