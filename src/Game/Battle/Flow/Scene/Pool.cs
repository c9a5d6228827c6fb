namespace Game;

using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;

/// <summary>The three pools of a battle scene. No template gives no copy, so that a fight goes on without what is missing.</summary>
public static class Pool
{
    private const string Skills = "skill", Effects = "effect", Huds = "hud";

    [return: NotNullIfNotNull(nameof(template))]
    public static SceneObject? SpawnSkill(SceneObject? template, Vector3? position = null, Quaternion? rotation = null) =>
        Spawn(Skills, template, position, rotation);

    [return: NotNullIfNotNull(nameof(template))]
    public static SceneObject? SpawnEffect(SceneObject? template, Vector3? position = null, Quaternion? rotation = null) =>
        Spawn(Effects, template, position, rotation);

    /// <summary>The copy keeps its place and size in the world: the caller sets its scale.</summary>
    [return: NotNullIfNotNull(nameof(template))]
    public static SceneObject? SpawnHUD(SceneObject? template, SceneObject parent)
    {
        var instance = Spawn(Huds, template, Vector3.Zero, Quaternion.Identity);
        instance?.SetParent(parent);
        return instance;
    }

    public static void DespawnSkill(SceneObject instance) => Despawn(Skills, instance);
    public static void DespawnEffect(SceneObject instance) => Despawn(Effects, instance);
    public static void DespawnHUD(SceneObject instance) => Despawn(Huds, instance);

    [return: NotNullIfNotNull(nameof(template))]
    private static SceneObject? Spawn(string pool, SceneObject? template, Vector3? position, Quaternion? rotation) =>
        template is null ? null : BrsUtility.Pool.GetPool(pool).Spawn(template, position ?? template.Position, rotation ?? template.Rotation);

    /// <summary>While a scene ends, its pools may be gone before those who give something back.</summary>
    private static void Despawn(string pool, SceneObject instance)
    {
        if (instance.Exists()) BrsUtility.Pool.Find(pool)?.Despawn(instance);
    }
}

/// <summary>Ends the copies of the pool beside it with its scene, also those that hang elsewhere, as bars hang in the interface.</summary>
public class CleanPoolWhenLoad : Component
{
    [Own] public BrsUtility.Pool pool;

    protected override void OnDestroyed() => pool.Clean(true);
}
