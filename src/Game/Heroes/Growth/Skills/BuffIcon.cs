/*
 * Shows a buff as a skill's sprite with a level beside it, either as a copy of the prefab or
 * inside an entry of a loop list, which hands its data on to the icon.
 */
namespace GameUI;

using System.Globalization;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>The picture of a buff with its level.</summary>
public class BuffIcon : Component
{
    public const string ITEM_NAME = "UI/Item/BuffIcon";

    public Image imgIcon;
    public Text txtLevel;

    [State] public BuffInfo? Info { get; private set; }

    public void SetData(BuffInfo info)
    {
        Info = info;
        // Data is null when the catalogue lacks the skill; then just the level is written.
        if (info.Data is { } skill) imgIcon.Sprite = AtlasManager.GetSprite(skill.Icon, true);
        txtLevel.Value = info.Level.ToString(CultureInfo.InvariantCulture);
    }

    public static BuffIcon? Instantiate(SceneObject parent)
    {
        // Null when the prefab can't be loaded, so callers check before SetData.
        if (UResources.Load<SceneObject>(ITEM_NAME) is not { } template) return null;
        var copy = Templates.CopyInto(template, parent);
        copy.LocalScale = Vector3.One;
        return copy.Get<BuffIcon>();
    }
}

/// <summary>A buff as an entry of a list.</summary>
public class BuffIconItem : BaseLoopListItem
{
    public BuffIcon Icon;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        if (data is BuffInfo info) Icon.SetData(info);
    }
}
