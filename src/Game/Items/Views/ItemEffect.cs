using Engine;
using GameClient;

/// <summary>The light on items of a high grade: a band that runs over the picture, and a running frame for the highest.</summary>
[UiElement]
public class ItemEffect : Component
{
    private const int LightGrade = 5, FrameGrade = 6;

    /// <summary>The running frame.</summary>
    public SceneObject? RunEff;

    /// <summary>How wide the band is, for either grade.</summary>
    public float normalFlowHight = -0.035f, HLFlowHight = -0.045f;
    public Color FlowmatColorGrade5 = new(0.46274f, 0.46274f, 0.46274f), FlowmatColorGrade6 = new(1, 0, 0.3098f);

    /// <summary>Whether an item of this kind and grade has a light at all.</summary>
    public static bool Shows(ItemData item) => item.Grade >= LightGrade
        && item.ItemType is not (ItemType.BossBuff or ItemType.SoulStone)
        && (item.ItemClass != ItemClass.Other || item.ItemType == ItemType.RewardVIPCard);

    public static bool Shows(EquipInfo? piece) => piece?.Grade >= LightGrade;

    public void SetEquipInfo(EquipInfo? info, Graphic icon) => SetItemData(info?.Grade ?? 0, icon);

    public void SetItemData(ItemData data, Graphic icon) => SetItemData(Shows(data) ? data.Grade : 0, icon);

    public void SetItemData(int grade, Graphic icon)
    {
        RunEff.SetShown(grade == FrameGrade);
        if (grade < LightGrade) icon.Material = null;
        else if (grade == FrameGrade) LightOf(icon).SetShader(FlowmatColorGrade6, HLFlowHight);
        else LightOf(icon).SetShader(FlowmatColorGrade5, normalFlowHight);
    }

    /// <summary>A plain running light, whatever the grade.</summary>
    public void SimpleFlowEffect(Graphic icon, float speedX)
    {
        RunEff.SetShown(false);
        LightOf(icon).SetShader(FlowmatColorGrade5, normalFlowHight, speedX);
    }

    public static void RemoveFlowEffect(Graphic icon)
    {
        icon.Get<ItemFlowLight>()?.Destroy();
        icon.Material = null;
    }

    private static ItemFlowLight LightOf(Graphic icon) => icon.Host.GetOrAdd<ItemFlowLight>();
}
