namespace GameUI;

using Engine;
using GameClient;

/// <summary>An entry of the main menu: the name and picture of one game function, and its red dot.</summary>
public abstract class FunctionName : Component
{
    /// <summary>The plate of an entry that isn't open yet. It stays in colour, since a remote control passes over what is grey.</summary>
    private static readonly Color Closed = new(0.45f, 0.45f, 0.45f);

    public CanvasGroup? canThis;
    public Text? txtName;
    public Image? imgIcon;

    /// <summary>The picture of a tab, which keeps it whatever the function's own is.</summary>
    public Image? imgTab;
    public CommonRedPoint? redPoint;

    protected override void OnCreated() => CheckFunc(GetSystemFunc());

    protected override void OnEnabled()
    {
        CheckMark(GetNotifyMark());
        this.ListenWhileShown(ShowLock, EventEnum.System_NewFuncUnlocked);
        ShowLock();
    }

    private void ShowLock()
    {
        bool isClosed = GetSystemFunc() is { Unlocked: false };
        if (imgTab.Exists()) Show(imgTab, imgTab);
        if (imgIcon.Exists() && this.Get<Image>() is { } plate) Show(imgIcon, plate);

        void Show(Image picture, Image ground)
        {
            picture.IsGrey = isClosed;
            ground.Color = isClosed ? Closed : Color.White;
        }
    }

    public abstract SystemFunc? GetSystemFunc();
    public abstract NotifyMark? GetNotifyMark();

    /// <summary>A function without a picture of its own keeps the one of the screen.</summary>
    public void CheckFunc(SystemFunc? func)
    {
        if (func is null) return;
        txtName.SetText(func.DisplayName);
        if (imgIcon.Exists() && func.Icon.IsValid) imgIcon.Sprite = AtlasManager.GetSprite(func.Icon, true);
    }

    public void CheckMark(NotifyMark? mark)
    {
        if (redPoint.Exists()) redPoint.SetData(GetNotifyMark());
    }
}
