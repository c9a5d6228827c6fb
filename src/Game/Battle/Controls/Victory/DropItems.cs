namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>What a fight has dropped, and its gold: a row of tiles that fly in from the left one after another.</summary>
public class DropItems : Component
{
    /// <summary>The row itself, which slides when it is too long, inside what keeps a short one in the middle.</summary>
    public SceneObject dropParent, ListPos;

    /// <summary>Tiles that fit side by side.</summary>
    public int rowCount = 5;
    public Vector2 offsetItemPos;
    public float itemWidth = 185;

    protected override void OnEnabled()
    {
        var reward = Client.Game.GameInfo.Reward;
        List<RewardItemInfo> lines = [.. reward.GetDroppedItemsList(), new(Client.Me.Gold.Data, reward.GoldReward)];
        float panelWidth = Host.Rect!.Width, pitch = offsetItemPos.X + panelWidth / rowCount;
        var template = UI.Ins.LoadMenuAsObject(nameof(ListItemName.VictoryGoodsItem))!;
        foreach (var (index, line) in lines.Index())
            Templates.CopyInto(template, dropParent).Get<VictoryGoodsItem>()!.SetData(line, index, new(pitch * index, offsetItemPos.Y), panelWidth);
        dropParent.Rect!.Width = MathF.Max(panelWidth, pitch * lines.Count);
        dropParent.Rect.AnchoredPosition = Vector2.Zero;
        ListPos.Rect!.AnchoredPosition = new(MathF.Max(0, (panelWidth - itemWidth * lines.Count) / 2), 0);
    }

    protected override void OnDisabled()
    {
        foreach (var tile in dropParent.Children) tile.Destroy();
    }
}

/// <summary>One of those tiles. A tap explains it.</summary>
public class VictoryGoodsItem : Component, IPointerClick
{
    private const float Apart = 0.15f, FlyTime = 0.1f, NamedFrom = 0.95f, ThereFrom = 0.99f;

    public Text labName;
    public CommonItemIcon itemIcon;
    public CanvasGroup altarWidget;
    public float iniScale = 0.4f;

    [State] private ItemData? data;
    [State] private Vector2 targetLocalPos, speed, sliderSpeed;
    [State] private float startTime, parentWidth;

    public void SetData(ItemAmount line, int index, Vector2 targetLocalPos, float parentWidth)
    {
        data = line.Data;
        this.targetLocalPos = targetLocalPos;
        this.parentWidth = parentWidth;
        startTime = index * Apart;
        itemIcon.SetItemIconData(line.Data, line.Amount, "");
        labName.Value = line.Data!.Name;
        labName.Host.Active = false;
        altarWidget.alpha = 0;
    }

    protected override void OnFrame()
    {
        startTime -= Clock.Delta;
        if (startTime >= 0) return;
        var (tile, row) = (Host.Rect!, Host.Parent!.Rect!);
        tile.AnchoredPosition = Smoothing.Damp(tile.AnchoredPosition, targetLocalPos, ref speed, FlyTime, Clock.Delta);
        // One that would end beyond the edge pulls the row along.
        var rowGoal = new Vector2(parentWidth - targetLocalPos.X - tile.Width, 0);
        if (rowGoal.X < row.AnchoredPosition.X) row.AnchoredPosition = Smoothing.Damp(row.AnchoredPosition, rowGoal, ref sliderSpeed, FlyTime, Clock.Delta);

        float flown = targetLocalPos.X < 0.01f ? 1 : tile.AnchoredPosition.X / targetLocalPos.X;
        if (flown >= ThereFrom) flown = 1;
        altarWidget.alpha = flown;
        altarWidget.Host.SetUniformLocalScale(Smoothing.Between(iniScale, 1, flown));
        labName.Host.Active = flown > NamedFrom;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (data is not null) ItemInfoTipDialog.Show(data);
    }
}
