namespace GameUI;

using Engine;
using GameClient;

/// <summary>A tab with a red dot. The screen deselects the others.</summary>
public class CommonTabItem : BaseLoopListItem, IPointerClick
{
    /// <summary>The number of the chosen tab.</summary>
    public Action<int>? OnClick;
    public Text? txtName1, txtName2;
    public SceneObject? goSelect, goUnSelect, goRedPoint;
    [State] private bool isSelect;

    /// <summary>Hangs below the mark that the tab mirrors.</summary>
    public NotifyMark NotifyMark { get; } = new();
    public bool IsSelect => isSelect;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        var caption = (string)data;
        txtName1.SetText(caption);
        txtName2.SetText(caption);
        Host.Name = index.ToString();
        Check();
    }

    public override void RefreshData() => Check();

    public void Check() => goRedPoint.SetShown(NotifyMark.IsNotify);

    public void OnPointerClick(PointerEvent e)
    {
        if (isSelect) return;
        SetSelect(true);
        Check();
        OnClick?.Invoke(itemIndex);
    }

    public void SetSelect(bool IsSelect)
    {
        isSelect = IsSelect;
        goSelect.SetShown(isSelect);
        goUnSelect.SetShown(!isSelect);
    }
}

/// <summary>A mark that a press switches on and off.</summary>
public class CommonTagItem : BaseLoopListItem, IPointerDown
{
    /// <summary>Its number and whether it is on now.</summary>
    public Action<int, bool>? OnClick;
    public Text? txt_Name;
    public Image? img_Select;

    /// <summary>Stays with the entry when the list gives it another row.</summary>
    [State] public bool isSelect;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        txt_Name.SetText((string)data);
        ShowMark();
    }

    public void OnPointerDown(PointerEvent e)
    {
        isSelect = !isSelect;
        ShowMark();
        OnClick?.Invoke(itemIndex, isSelect);
    }

    private void ShowMark() => img_Select.SetShown(isSelect);
}

/// <summary>A range of levels.</summary>
public class LevelsTagItem : BaseLoopListItem, IPointerClick
{
    /// <summary>The number of the chosen range.</summary>
    public Action<int>? OnClick;
    public SceneObject? goNormal, goSelected;
    public Text[] txtName = [];
    [State] private string levelRange = "";

    public int LevelRangeID => itemIndex;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        if (data is not null) levelRange = (string)data;
        Host.Name = index.ToString();
        foreach (var text in txtName) text.Value = levelRange + "级";
    }

    public void OnPointerClick(PointerEvent e) => OnClick?.Invoke(LevelRangeID);

    public void SetSeletion(bool isSelect)
    {
        goSelected.SetShown(isSelect);
        goNormal.SetShown(!isSelect);
    }
}
