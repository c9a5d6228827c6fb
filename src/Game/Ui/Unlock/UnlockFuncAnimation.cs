namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>Names the entries of the main screen to which new functions fly.</summary>
public class NewFuncAnimationRoot : Component
{
    public static NewFuncAnimationRoot? instance => Newest.Of<NewFuncAnimationRoot>();

    public List<FunctionName> Funcs = [];
}

/// <summary>
/// Flies the icon of a new function to its entry on the main screen or to its building in the city. Scripts call it; input
/// is locked meanwhile, and stays locked as long as a script runs.
/// </summary>
public class UnlockFuncAnimation : Component
{
    private static readonly Vector3 BelowCentre = new(0, -0.05f, 0);

    public static UnlockFuncAnimation? instance => Newest.Of<UnlockFuncAnimation>();

    public SceneObject? goEffect;
    public NewFuncAnimationItem CityItem, BoardItem;

    /// <summary>Entries that stand neither on a dialog nor in the city.</summary>
    public FunctionName[] FuncLists = [];

    public float animationDuration = 4;

    [State] private FunctionName? Func;
    private NewFuncAnimationItem item = null!;

    /// <summary>Seconds that a caller should wait for the animation alone.</summary>
    public float AnimationDuration { get => animationDuration; set => animationDuration = value; }

    [State] public bool IsFlying { get; private set; }

    protected override void OnCreated() => CityItem.Host.Active = BoardItem.Host.Active = false;

    // Whoever leaves the main screen in the middle must find everything in its place again.
    protected override void OnDisabled()
    {
        if (IsFlying) Land();
    }

    private static BackGroundMovement? City => BackGroundMovement.instance.Exists() ? BackGroundMovement.instance : null;

    private FunctionName? Find(string funcName)
    {
        // Where a function stands several times, the entry that somebody has named is the one to show, and one that can be folded away comes last.
        List<FunctionName> entries = [.. NewFuncAnimationRoot.instance?.Funcs ?? [], .. FuncLists, .. UI.Dialog.AllBelow<FunctionName>(hiddenToo: true)];
        if (City is { } city) entries.AddRange(city.AllBelow<FunctionName>(hiddenToo: true));
        return entries.Where(entry => entry.GetSystemFunc()?.FuncName == funcName).MinBy(CanFold);
    }

    private static bool CanFold(FunctionName entry) => entry.Get<TopRightItemEffect>() is not null;

    private static bool IsFolded(FunctionName entry) => CanFold(entry) && entry.Get<CanvasGroup>() is { alpha: < 1 };

    /// <summary>Whether a function has an entry where the player can see it: not behind a fold, nor on another screen.</summary>
    public bool HasEntry(string funcName) => Find(funcName) is { Host.Parent.ActiveInTree: true } entry && !IsFolded(entry);

    /// <summary>Starts the animation of a function and returns how many seconds the caller should wait.</summary>
    public float SetData(string funcName)
    {
        if (Find(funcName) is not { } found || found.GetSystemFunc() is not { } func)
        {
            Log.Error("NULL FUNC : " + funcName);
            return 0;
        }
        Func = found;
        var icon = AtlasManager.GetSprite(func.Icon);
        bool isBuilding = found.GetAbove<BackGroundMovement>() is not null;
        item = isBuilding ? CityItem : BoardItem;
        if (isBuilding) item.SetCityData(icon);
        else item.SetMainData(found, func.DisplayName, icon);
        IsFlying = true;
        DisableUITouch();
        if (!isBuilding)
        {
            this.StartRoutine(Fly());
            return animationDuration;
        }
        found.Host.Active = false;
        // The flight before this one may have left the city standing still.
        City!.IsEnabled = true;
        return animationDuration + City.SetPositionByTarget(found.Host, instant: false, () => this.StartRoutine(Fly()));
    }

    private IEnumerator Fly()
    {
        if (City is { } city) city.IsEnabled = false;
        goEffect.SetShown(true);
        if (item == BoardItem) item.CloseSlot();
        item.Host.LocalPosition = Vector3.Zero;
        item.Host.MoveToFront();
        item.Host.Active = true;
        ShowBars(false);
        yield return Wait.Seconds(1);
        item.Play(GetPos(), Finish);
    }

    private void Finish()
    {
        if (!IsFlying) return;
        Land();
        ChatButtonTip.Show();
    }

    private void Land()
    {
        IsFlying = false;
        if (item == CityItem)
        {
            Func.SetShown(true);
            item.Host.Active = false;
        }
        goEffect.SetShown(false);
        if (!Client.Script.IsScriptRunning) EnableUITouch();
        ShowBars(true);
    }

    public void DisableUITouch()
    {
        MainUICamera.instance?.EnableTouchUI(false);
        UI.Focus.SetClickEnable(false);
        ChatButtonTip.Close();
    }

    public void EnableUITouch() => Release();

    /// <summary>Gives the player his input back, and the city its scrolling, also when the main screen has gone meanwhile.</summary>
    public static void Release()
    {
        MainUICamera.instance?.EnableTouchUI(true);
        UI.Focus.SetClickEnable(true);
        if (City is { } city) city.IsEnabled = true;
    }

    public void ShowItems()
    {
        ShowBars(true);
        ChatButtonTip.Show();
    }

    private static void ShowBars(bool show)
    {
        foreach (var name in new[] { UIItemName.DIALOG_MAIN_TOP, UIItemName.DIALOG_MAIN_BOTTOM })
            if (UI.Dialog.GetBaseItem(name) is { } bar) bar.Host.Active = show;
        if (!Client.Config.IsTVMode) return;
        if (show) TVMaskTip.Close();
        else TVMaskTip.Show();
    }

    /// <summary>Where the icon flies to, on the plane of the interface.</summary>
    public Vector3 GetPos()
    {
        if (!Func.Exists()) return Vector3.Zero;
        if (Func.Host.Rect is not { } rect)
            return MainUICamera.instance?.UICamera is { } ui && City?.BgCamera is { } eye
                ? ui.ScreenToWorld(eye.WorldToScreen(Func.Host.Position)) with { Z = 0 }
                : Vector3.Zero;
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetCorners(corners);
        return (corners[0] + corners[2]) / 2 + BelowCentre;
    }
}
