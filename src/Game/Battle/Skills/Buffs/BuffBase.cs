namespace Game;

using Engine;

/// <summary>A state that lasts on one character. His <see cref="CharacterBuff"/> keeps one object of each kind and starts it again and again.</summary>
public abstract class BuffBase
{
    public CharacterCom character;
    public bool isAffect;

    /// <summary>Seconds; below 0 it runs until it is stopped.</summary>
    public float time;
    public float timer;
    public int IconId;

    public virtual void Update()
    {
        UpdateIgnoreAffect();
        if (!isAffect) return;
        UpdateWhenAffect();
        timer += Clock.Delta;
        if (time >= 0 && timer > time) Stop();
    }

    public void LateUpdate()
    {
        if (isAffect) LateUpdateWhenAffect();
    }

    /// <summary>Never shortens a run. False on the dead.</summary>
    public bool Start(float time, int iconId)
    {
        if (!character.characterHealth.isAlive) return false;
        isAffect = true;
        if (time < 0 || time > 0 && this.time >= 0 && this.time - timer < time)
        {
            this.time = time;
            timer = 0;
        }
        IconId = iconId;
        return true;
    }

    public void Stop() => OnBuffStop();

    public virtual void OnRemoveDebuff() { }
    public virtual void OnRemoveBuff() { }

    protected virtual void UpdateWhenAffect() { }
    protected virtual void UpdateIgnoreAffect() { }
    protected virtual void LateUpdateWhenAffect() { }

    protected virtual void OnBuffStop()
    {
        isAffect = false;
        time = 0;
        HideIcon(IconId);
    }

    protected void ShowIcon(float seconds, int iconId)
    {
        if (iconId != 0) character.characterBuff.OnBuffIconAdd?.Invoke(seconds, iconId);
    }

    protected void HideIcon(int iconId)
    {
        if (character.Exists()) character.characterBuff.OnBuffIconRemove?.Invoke(iconId);
    }
}

/// <summary>A buff that shows one effect on its owner while it runs.</summary>
public abstract class BuffBaseWithEffect : BuffBase
{
    private SceneObject? effectObject;

    public bool Start(float time, string? effect, int iconId)
    {
        if (!Start(time, iconId)) return false;
        ShowIcon(time, iconId);
        BuffEffect.TakeOff(ref effectObject);
        effectObject = BuffEffect.PutOn(character, effect, time);
        return true;
    }

    protected override void OnBuffStop()
    {
        base.OnBuffStop();
        BuffEffect.TakeOff(ref effectObject);
    }
}
