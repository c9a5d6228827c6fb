namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>An item that a press selects, and that shows how many would be left after a tentative spending.</summary>
public class CommonItemListItem : BaseLoopListItem, IPointerDown, IPointerUp
{
    public const string ItemFrame = "Frame_FG_RuneStone_4";

    public SceneObject? tipPos, goSelected;
    public Image? sprIcon, sprFrame, sprMark, sprGreenPoint, sprRating;
    public Text? lab_Amount;

    /// <summary>The entry and whether it is selected now.</summary>
    public Action<CommonItemListItem, bool>? OnSelect;

    private ItemData? data;

    /// <summary>Stays with the entry when the list gives it another row.</summary>
    [State] public bool IsSelect;
    [State] private bool followsFocus;

    public ItemData? Data => data;

    /// <summary>What is spent tentatively.</summary>
    [State] public int ExpendCacheAmount { get; set; }

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        if (!ReferenceEquals(data, obj))
        {
            data = (ItemData)obj;
            RefreshData();
        }
        FollowFocus();
    }

    /// <summary>With a remote control, the focus takes the place of the finger.</summary>
    private void FollowFocus()
    {
        if (followsFocus || !FocusManager.Ins.Enable || this.Get<FocusItem>() is not { } focus) return;
        followsFocus = true;
        focus.OnGetFocus += () => Select(!IsSelect);
    }

    public override void RefreshData()
    {
        if (data is not null) SetData(data);
    }

    public void SetData(ItemData data)
    {
        var icon = data.Icon;
        sprIcon.ShowInFrame(icon.Content);
        if (data.ItemType == ItemType.CommonStone)
        {
            if (sprFrame.Exists()) sprFrame.Sprite = NorPlugin.UI.AtlasManager.GetSprite(icon.Frame.AtlasName, ItemFrame);
        }
        else sprFrame.Show((data as RewardHero)?.Hero?.Icon.Frame ?? icon.Frame);
        if (sprMark.Exists())
        {
            sprMark.Color = sprMark.Color.WithAlpha(icon.Mark is null ? 0 : 1);
            if (icon.Mark is { } mark) sprMark.Show(mark);
        }
        ShowAmount(data.NowAmount);
        Host.Name = data.ID.ToString();
    }

    private void ShowAmount(int amount) => lab_Amount.SetText(amount.ToString());

    public void OnPointerDown(PointerEvent e) => Select(!IsSelect);
    public void OnPointerUp(PointerEvent e) { }

    public void Select(bool select)
    {
        IsSelect = select;
        goSelected.SetShown(select);
        OnSelect?.Invoke(this, IsSelect);
    }

    /// <summary>Shows what the player really has and forgets what was spent tentatively.</summary>
    public void UpdateData()
    {
        ShowAmount(data?.NowAmount ?? 0);
        ExpendCacheAmount = 0;
    }

    /// <summary>Spends tentatively; false, with nothing changed, when there isn't enough.</summary>
    public bool Expend(int Expend)
    {
        int rest = (data?.NowAmount ?? 0) - Expend - ExpendCacheAmount;
        if (rest < 0) return false;
        ShowAmount(rest);
        ExpendCacheAmount += Expend;
        return true;
    }
}
