using Engine;
using Game;
using GameUI;

/// <summary>What fights offer to screens. Whatever needs a battle does nothing without one.</summary>
public static class UIInterface
{
    private static GameManager? Manager => GameManager.ins.Exists() ? GameManager.ins : null;

    public static List<HeroDamageStatis> MineDamageStatis => Manager?.gameModeBase.DamageStatis?.MineDamages ?? [];
    public static List<HeroDamageStatis> EnemyDamageStatis => Manager?.gameModeBase.DamageStatis?.EnemyDamages ?? [];

    /// <summary>Whole seconds left.</summary>
    public static int CurrentTime() => (int)(Manager?.AreaTime ?? 0);

    public static void ToggleAutoFindPath(bool value) => Manager?.AutoFindPath = value;
    public static void ToggleAutoAttack(bool value) => Manager?.AutoUseSkill = value;
    public static void ToggleBoostGame(bool value) => Manager?.IsBoostingGame = value;
    public static void OnLoadFinish() => Manager?.OnLoadFinish();
    public static void OnCloseGame() => Manager?.OnCloseGame();

    public static void DisableTouch() => MainUICamera.instance?.EnableTouchUI(false);
    public static void EnableTouch() => MainUICamera.instance?.EnableTouchUI(true);

    public static void ChangeCameraTarget(int heroIndex, bool lookAtEnemy, bool lerp)
    {
        var target = lookAtEnemy ? Manager?.gameModeBase.GetOpponent(heroIndex) : Hero.HeroList.ElementAtOrDefault(heroIndex);
        if (!target.Exists() || !target.characterHealth.isAlive) return;
        if (GameModeArenaCamera.Ins is { IsEnabled: true } arena) arena.Follow(target, lerp);
        else if (GameModeConquestCamera.Ins is { IsEnabled: true } conquest) conquest.Follow(target, lerp);
        else GameModeBase.Follow(target);
    }

    /// <summary>Starts aiming a skill.</summary>
    public static void PrepareSkill(Hero hero, int skillIndex, bool assistHero, bool isLeft)
    {
        if (hero.characterSkill.skillSlots.ElementAtOrDefault(skillIndex)?.skillObject is { } skill)
            SkillRune.Ins.ShowRune(skill.runeInfo, assistHero, isLeft, hero);
    }

    public static void PrepareSkill(int heroIndex, int skillIndex)
    {
        if (Hero.HeroList.ElementAtOrDefault(heroIndex) is var hero && hero.Exists()) PrepareSkill(hero, skillIndex, false, heroIndex != 2);
    }

    /// <summary>Casts what is being aimed.</summary>
    public static bool ReleaseSkill(int heroIndex, int skillIndex) => SkillRune.Ins.Exists() && SkillRune.Ins.ReleaseSkill(skillIndex);

    /// <summary>The finger has entered or left the place where letting go casts nothing.</summary>
    public static void OnRuneIn() => SkillRune.Ins?.OnRuneIn();
    public static void OnRuneOut() => SkillRune.Ins?.OnRuneOut();

    /// <summary>The first of the artifact's side who still lives casts it at his nearest enemy.</summary>
    public static void ReleaseArtifactSkill(CharacterSkillSlot skillSlot)
    {
        if (Manager is not { NotInBattle: false } || skillSlot.currentCD > 0) return;
        // Against the world boss it is readied before any hero is there. A user who has gone still tells the side.
        var user = skillSlot.skillInfo.user;
        var caster = user is not null ? CharacterManager.GetAliveAlly(user) : CharacterManager.GetAliveAlly();
        if (skillSlot.skillObject is not { } skill || caster is null) return;
        var mount = caster.characterSkill.mountPointsDic.GetValueOrDefault(skill.mpType);
        var target = CharacterManager.FindNearstEneny(caster);
        SkillBase.SpawnSkill(skill, new SkillInfo(skillSlot, caster.Host.Position, caster.Host.Rotation, caster, target, mount, false, false), true);
        skillSlot.StartCd();
    }

    /// <summary>The model of a hero or monster, made for showing. Null when there is none of that name.</summary>
    public static CharacterUIShow? ShowUIHero(string name, bool showWeaponPartical)
    {
        if ((UResources.Load<SceneObject>("npc/" + name) ?? UResources.Load<SceneObject>("hero/" + name)) is not { } template) return null;
        var model = Make(template);
        if (model?.characterRenderer is { } looks) looks.ShowWeaponPartical = showWeaponPartical;
        return model;
    }

    /// <summary>Loads the model in the background and answers in a later frame.</summary>
    public static void ShowUIHeroAsync(string name, Action<CharacterUIShow?> onDone) =>
        UResources.LoadAsync<SceneObject>("hero/" + name, template => onDone(template is null ? null : Make(template)));

    /// <summary>A boss as he is, on the layer of shown heroes.</summary>
    public static SceneObject? ShowUIBossScene(string name)
    {
        if (UResources.Load<SceneObject>("hero/" + name) is not { } template) return null;
        var boss = World.Enter(Templates.Copy(template));
        boss.SetLayerBelow(LayerNames.Find("uiHero"));
        return boss;
    }

    private static CharacterUIShow? Make(SceneObject template) => CharacterUIShow.SetPrefabToUIShow(World.Enter(Templates.Copy(template)));
}
