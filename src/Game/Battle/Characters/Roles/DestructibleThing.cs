/*
 * Readies a breakable prop in two stages and ends it on a hit. Apply sets its tag, layers and side
 * at start, and OnFrame enters it once, in the first frame that finds a CharacterManager. The
 * doHurt handler leads to Break, which reports an enemy's death and destroys the host after a
 * delay.
 */
using Engine;
using Game;

/// <summary>Makes a prop of a character: it stands among the enemies, and the first hit breaks it.</summary>
public class DestructibleThing : CharacterCom
{
    private const float LiesFor = 1.5f;

    [State] private bool _alreadySpawn;

    protected override void OnCreated()
    {
        base.OnCreated();
        // The damage is ignored, since CalcDamage gives 0 against a destructible target.
        characterHealth.doHurt += (_, _, murderer, _, _) => Break(murderer);
    }

    protected override void OnStarted() => Apply();

    public void Apply()
    {
        var layers = LayerManager.ins;
        Host.Tag = layers.DestructibleThing;
        LayerManager.SetLayerRecursion(Host, layers.enemy);
        // After the host's own layer, which would otherwise overwrite this one on a trigger below
        // it.
        LayerManager.SetLayerRecursion(characterHealth.enemySelectedTrigger.Host, layers.enemySelect);
        characterAttack.IsEnabled = false;
        characterHealth.dropAfterDeath = true;
        characterState.union = CharacterUnion.Union_4;
        characterControl.Stop();
        BuffImmunityControl.ImmunityControl(this, -1, null, 0);
    }

    protected override void OnFrame()
    {
        if (_alreadySpawn || !CharacterManager.Ins.Exists()) return;
        _alreadySpawn = true;
        CharacterManager.TryAddCharacter(characterState);
    }

    /// <summary>Once, though one skill may hit several times.</summary>
    private void Break(CharacterCom? murderer)
    {
        if (!characterHealth.isAlive) return;
        characterHealth.isAlive = false;
        characterState.ProcessEvent(CharacterFSM.Event.Death);
        characterHealth.ShowDeathEffect();
        GameEvent.Ins.OnCharacterDead(typeof(Enemy), this, murderer);
        this.Delay(Host.Destroy, LiesFor);
    }
}
