using Engine;

/// <summary>Holds a character's mind, and the switches for what it may decide.</summary>
public class CharacterAI : CharacterCom
{
    [State] private bool _autoFindPath, _autoUseSkill;

    /// <summary>Null before he has a role and after his death.</summary>
    public AIBase? AI { get; set; }

    /// <summary>He looks for enemies beyond his sight. Switched off, he stops where he is.</summary>
    public bool AutoFindPath
    {
        get => _autoFindPath;
        set
        {
            _autoFindPath = value;
            if (value) return;
            characterAttack.StopAttack();
            characterState.ProcessEvent(CharacterFSM.Event.Reach_position);
        }
    }

    /// <summary>He also casts the skills that have a button.</summary>
    public bool AutoUseSkill
    {
        get => _autoUseSkill;
        set
        {
            _autoUseSkill = value;
            AI?.UpdateUseableSkill();
        }
    }

    [State] public bool AutoAvoidSkill { get; set; }

    public void InitAI(AIBase ai) => AI = ai;

    protected override void OnCreated()
    {
        base.OnCreated();
        characterState.doIdleEnd += () => AI?.OnIdleEnd();
        characterHealth.doHurt += (_, damage, murderer, _, _) => AI?.OnHurt(damage, murderer);
        characterAttack.doFindTarget += target => AI?.OnFindTarget(target);
        characterHealth.doDeath += _ => DropAI();
    }

    protected override void OnFrame() => AI?.Update();
    protected override void OnDestroyed() => DropAI();

    private void DropAI()
    {
        AI?.Dispose();
        AI = null;
    }
}
