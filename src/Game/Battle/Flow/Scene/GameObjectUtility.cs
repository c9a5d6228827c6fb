namespace Game;

using System.Numerics;
using Engine;

/// <summary>Loads what fights are made of. What is missing is logged and null.</summary>
public static class GameObjectUtility
{
    /// <summary>The template, not a copy.</summary>
    public static SkillBase? LoadSkillFromUpdate(string name)
    {
        var skill = UResources.Load<SceneObject>("skill/" + name)?.Get<SkillBase>();
        if (skill is null) Log.Warning($"技能{name}不存在！");
        return skill;
    }

    /// <summary>A new copy outside the pools.</summary>
    /// <param name="name">The whole path.</param>
    public static SceneObject? LoadBuffFromUpdate(string name) => Copy(name, UResources.Load<SceneObject>(name), null, null);

    /// <summary>A new copy of a shipped template; downloads don't count.</summary>
    public static SceneObject? LoadAndIns(string name, Vector3 position = default, Quaternion? rotation = null) =>
        Copy(name, Resources.Load<SceneObject>(name), position, rotation ?? Quaternion.Identity);

    /// <param name="lossyScaleOne">The object keeps its size in the world.</param>
    public static void SetGameObjectParent(SceneObject o, SceneObject parent, bool lossyScaleOne = false)
    {
        o.SetParent(parent);
        o.LocalPosition = Vector3.Zero;
        o.LocalRotation = Quaternion.Identity;
        if (!lossyScaleOne) o.LocalScale = Vector3.One;
    }

    private static SceneObject? Copy(string name, SceneObject? template, Vector3? position, Quaternion? rotation)
    {
        if (template is null)
        {
            Log.Warning($"There is no template {name}");
            return null;
        }
        var copy = Templates.Copy(template);
        copy.Position = position ?? copy.Position;
        copy.Rotation = rotation ?? copy.Rotation;
        return World.Enter(copy);
    }
}
