namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>Small pieces of the interface from templates.</summary>
public partial class UI
{
    /// <summary>The template of a list entry, by its name or by its kind.</summary>
    public SceneObject? LoadMenuAsObject(string? name, ListItemName path = ListItemName.None)
    {
        if (path != ListItemName.None)
        {
            var kind = Resources.Load<SceneObject>(path.ToString());
            if (kind is null) Log.Error($"*****{path}不存在!*****");
            return kind;
        }
        if (name is null)
        {
            Log.Error("*****MenuName为空!*****");
            return null;
        }
        var template = UResources.Load<SceneObject>("UI/Item/" + name);
        if (template is null) Log.Error($"*****Menu {name}不存在!*****");
        return template;
    }

    public SceneObject? LoadMenuAsGameObject(SceneObject parent, string? name, ListItemName path = ListItemName.None) =>
        LoadMenuAsObject(name, path) is { } template ? CopyGameObject(parent, template) : null;

    /// <summary>A live copy of the template at a path: where its position tween starts, else at the parent's origin.</summary>
    public SceneObject? LoadGameObject(SceneObject parent, string name)
    {
        if (UResources.Load<SceneObject>(name) is not { } template)
        {
            Log.Error($"There is no template {name}");
            return null;
        }
        var made = CopyGameObject(parent, template);
        made.LocalRotation = Quaternion.Identity;
        if (made.Get<TweenPosition>() is { } tween) made.LocalPosition = tween.from;
        return made;
    }

    public SceneObject CopyGameObject(SceneObject parent, SceneObject template)
    {
        var copy = Templates.Copy(template);
        copy.LocalScale = Vector3.One;
        copy.SetParent(parent, keepWorld: false);
        copy.LocalPosition = Vector3.Zero;
        return copy;
    }
}
