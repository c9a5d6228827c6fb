namespace GameUI;

using Engine;
using GameClient;

/// <summary>One piece of equipment in its frame.</summary>
[UiElement]
public class CommonEquipIcon : Component
{
    public EquipInfo? info { get; private set; }

    public void SetItemIconData(EquipInfo? info) => this.info = info;
}
