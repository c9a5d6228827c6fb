namespace Game;

using Engine;

/// <summary>The templates that all fights share. The scene names them by their paths.</summary>
public class GameObjectManager : Singleton<GameObjectManager>
{
    public string commonInvicibleEffect = "", commonMInvicibleEffect = "", commonPInvicibleEffect = "";

    // Numbers and words over the fighters.
    public ResObject hudSkillNameEnemy, hudSkillNameAlly, hudSkillNameOwn, dialogHUDPrefab, missHUDPrefab, mImmunityHUDPrefab, pImmunityHUDPrefab;
    public ResObject lessHPHUDPrefab, lessAllyHPHUDPrefab, lessHPExtraHUDPrefab, lessHPCriticalHUD_Prefab, oneHitKillHUDPrefab;
    public ResObject addHPHUDPrefab, addHPHUDCriticalPrefab, hud_buff_prefab, hud_debuff_prefab, hud_name_prefab, hud_skill_timer_prefab;

    // Bars and markers.
    public ResObject progressHUDPrefab, simpleRedProgHUDPrefab, bossIndicatorPrefab, dropItemPrefab, friendRingPrefab, foeRingPrefab;
    public ResObject runePreWarnCirclePrefab, runePreWarnLinePrefab, runePreWarnSectorPrefab;

    // Effects and props.
    public ResObject coinEffectPrefab, EnchantEffect, DashEffect, daluandouEffect, PotionHpPrefab;
    public ResObject EnemySpawnEffect, HeroSpawnEffect, EnemySpawnWithSmokeEffect;
    public ResObject BattlePreparationTrigger, bossEggPrefab, tutorialSmoke, tutorialBoss;
}

/// <summary>A template that is loaded when first needed. One that the scene leaves out, or that is missing, is null.</summary>
public readonly struct ResObject(string name) : IParsable<ResObject>
{
    private readonly Lazy<SceneObject?>? loaded = LoadLater(name);

    /// <summary>The whole path.</summary>
    public string? Name { get; } = name;
    public SceneObject? Obj => loaded?.Value;

    public static implicit operator SceneObject?(ResObject resource) => resource.Obj;

    public static ResObject Parse(string text, IFormatProvider? provider = null) => new(text);

    public static bool TryParse(string? text, IFormatProvider? provider, out ResObject result)
    {
        result = text is null ? default : new(text);
        return text is not null;
    }

    private static Lazy<SceneObject?> LoadLater(string path) => new(() => Load(path), LazyThreadSafetyMode.None);

    private static SceneObject? Load(string path)
    {
        var template = UResources.Load<SceneObject>(path);
        if (template is null) Log.Warning($"There is no template {path}");
        return template;
    }
}
