using Engine;
using Game;
using GameClient;

/// <summary>Marks a template as the look of a buff. The buff takes it off again, so it must not end by itself.</summary>
public class BuffEffect : Component
{
    public MountPointType mpType;

    /// <summary>Hangs an effect on a character. None for an empty path, or for one that leads nowhere.</summary>
    public static SceneObject? PutOn(CharacterCom owner, string? path, float seconds)
    {
        if (string.IsNullOrEmpty(path)) return null;
        if (UResources.Load<SceneObject>(path) is not { } template)
        {
            owner.LogWarning("There is no buff effect {0}", path);
            return null;
        }
        var mount = owner.MountOf(template.Get<BuffEffect>()?.mpType ?? MountPointType.Foot);
        var effect = Pool.SpawnEffect(template, mount.Position);
        GameObjectUtility.SetGameObjectParent(effect, mount, true);
        for (int i = 0; i < effect.Components.Count; i++) (effect.Components[i] as PlayAnimWhenSkillTimesUp)?.SetFadeTime(seconds);
        return effect;
    }

    public static void TakeOff(ref SceneObject? effect)
    {
        if (effect.Exists()) Pool.DespawnEffect(effect);
        effect = null;
    }
}
