/*
 * Ties a pooled health bar and short-lived texts to one character. SetCharacterHealth has to come
 * before InitProgress, which hands that health to a new bar; from then on the bar reads it by
 * itself in every frame. Healing, damage and immunity only choose a template here, and HUDText
 * spawns, places and retires the copy. Death hides bar and ring, while destruction gives the bar
 * back.
 */
using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>What stands over a character on the screen: his bar of health, and the numbers and words that rise from him.</summary>
public class DisplayHUD : Component
{
    /// <summary>The point over which everything stands.</summary>
    public SceneObject target;

    [State] public HUDProgressBase? mHPProgress;
    [State] public CharacterHealth? characterHealth;
    [State] private SceneObject? ring;

    private static GameObjectManager Looks => GameObjectManager.Ins;

    public void SetCharacterHealth(CharacterHealth health)
    {
        characterHealth = health;
        health.doDeath += _ => HideHud();
    }

    public HUDProgressBase InitProgress(HeroInfo heroInfo, SceneObject? progressHUD, bool isNeedHide)
    {
        ArgumentNullException.ThrowIfNull(progressHUD);
        ReleaseBar();
        var copy = Pool.SpawnHUD(progressHUD, UI.HUD.Host);
        copy.LocalScale = Vector3.One;
        var bar = mHPProgress = copy.Get<HUDProgressBase>()!;
        bar.followTargetCom!.target = target;
        // Set before Follow, which reads it to decide whether the bar starts out hidden.
        bar.isNeedHided = isNeedHide;
        bar.Follow(characterHealth);
        bar.InitHeroInfo(heroInfo);
        UIFollowTarget.SetToUIPos(target, copy);
        return bar;
    }

    protected override void OnDestroyed() => ReleaseBar();

    /// <summary>The bar hangs in the interface, so it doesn't go with the character by itself.</summary>
    private void ReleaseBar()
    {
        if (mHPProgress.Exists())
        {
            // Only a bar that the pool handed out may go back to it; another is destroyed.
            if (BrsUtility.Pool.HasHandedOut(mHPProgress.Host)) Pool.DespawnHUD(mHPProgress.Host);
            else mHPProgress.Host.Destroy();
        }
        mHPProgress = null;
    }

    public void InitNickName(string name) => (mHPProgress as HUDCharacterProgress)?.InitName(name);
    public void SetKillCount(int killCount) => (mHPProgress as HUDCharacterProgress)?.SetKillCount(killCount);

    /// <summary>Puts a ring under his feet that tells friend from foe, where both sides are the same figures.</summary>
    public void ShowSide()
    {
        SceneObject? look = IsMyHero() ? Looks.friendRingPrefab : Looks.foeRingPrefab;
        // Made once: later calls keep the first ring, even if the side has changed since.
        if (ring is null && look is not null) ring = Templates.CopyInto(look, Host);
    }

    /// <summary>A boss has his bar on the board instead.</summary>
    public void ShowHud()
    {
        if (mHPProgress.Exists() && this.Get<Boss>() is null) mHPProgress.Host.Active = true;
        ring.SetShown(true);
    }

    public void HideHud()
    {
        mHPProgress.SetShown(false);
        ring.SetShown(false);
    }

    public void AddHP(float value, bool critical)
    {
        if (HUDText.AreShown) ShowNumber(critical ? Looks.addHPHUDCriticalPrefab : Looks.addHPHUDPrefab, value, $"+{(long)value}");
    }

    public void LessHP(float value, bool critical, bool extra, bool isDie)
    {
        if (!HUDText.AreShown) return;
        // A plain deadly blow shows the word in place of its number; a critical or extra one still
        // shows the number.
        if (isDie && !extra && !critical)
        {
            ShowOneHitKill();
            return;
        }
        // Extra wins over critical, and critical over side, so a critical extra hit looks extra.
        SceneObject? look = extra ? Looks.lessHPExtraHUDPrefab
            : critical ? Looks.lessHPCriticalHUD_Prefab
            : IsMyHero() ? Looks.lessAllyHPHUDPrefab : Looks.lessHPHUDPrefab;
        // The cast drops the fraction: 12.9 shows as -12.
        ShowNumber(look, value, $"-{(long)value}");
    }

    public void ShowMiss() => HUDText.Spawn(Looks.missHUDPrefab, target);
    public void ShowOneHitKill() => HUDText.Spawn(Looks.oneHitKillHUDPrefab, target);
    public void ShowMImmunity() => HUDText.Spawn(Looks.mImmunityHUDPrefab, target);
    public void ShowPImmunity() => HUDText.Spawn(Looks.pImmunityHUDPrefab, target);
    public void ShowName() => HUDText.Spawn(Looks.hud_name_prefab, target);

    private void ShowNumber(SceneObject? look, float value, string text)
    {
        // Null without a template or while texts aren't shown. Weigh must come before
        // OnHUDTextSpawned, which already uses the size and the limit for slight numbers to find a
        // place.
        var number = HUDText.SpawnHUDText(look);
        (number as HUDTextRandomX)?.Weigh(value);
        number?.OnHUDTextSpawned(target, text);
    }

    /// <summary>
    /// Without a CharacterState this is false, so he counts as a foe.
    /// </summary>
    public bool IsMyHero() => this.Get<CharacterState>()?.union == CharacterUnion.Union_2;
}
