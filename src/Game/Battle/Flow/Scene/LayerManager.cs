namespace Game;

using System.Numerics;
using Engine;

/// <summary>The layers and tags that tell fighters, the dead, ground and walls apart.</summary>
public class LayerManager : Component
{
    public static LayerManager ins => Newest.Of<LayerManager>()!;

    public LayerMask uiHero = LayerNames.Mask("uiHero");
    public LayerMask player = LayerNames.Mask("player");
    public LayerMask enemy = LayerNames.Mask("enemy");
    public LayerMask dead = LayerNames.Mask("dead");
    public LayerMask wall = LayerNames.Mask("wall");
    public LayerMask door = LayerNames.Mask("door");
    public LayerMask skill = LayerNames.Mask("skill");
    public LayerMask highLight = LayerNames.Mask("highlight");

    /// <summary>The ground, for taps and for aiming along lines.</summary>
    public LayerMask t4m = LayerNames.Mask("t4m"), landLine = LayerNames.Mask("landLine");

    /// <summary>The volume by which a tap picks an enemy.</summary>
    public LayerMask enemySelect = LayerNames.Mask("enemySelect");

    public string playerTag = "player", enemyTag = "enemy", wallTag = "wall", deadTag = "dead";
    public string skillCancelTag = "Skill_Cancel", DestructibleThing = "destructibleThing";

    public static LayerMask CharacterLayer => ins.player | ins.enemy;

    /// <summary>The highest layer of a mask; 0 for an empty one.</summary>
    public static int GetLayerIndex(LayerMask mask) => BitOperations.Log2((uint)mask.Bits);

    public static void SetLayer(SceneObject o, LayerMask mask) => o.Layer = GetLayerIndex(mask);
    public static void SetLayerRecursion(SceneObject o, LayerMask mask) => o.SetLayerBelow(GetLayerIndex(mask));
    public static void SetLayerRecursion(SceneObject o, int layer) => o.SetLayerBelow(layer);
}
