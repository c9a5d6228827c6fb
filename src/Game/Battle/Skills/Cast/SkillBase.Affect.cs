using Engine;
using Game;

/// <summary>The channels on which pickers hand characters to effects.</summary>
public enum SkillAffectIndex { AffectIndex_1, AffectIndex_2, AffectIndex_3, AffectIndex_4, AffectIndex_5, AffectIndex_6 }

public enum MissState { Missed, None, Hitted }

public partial class SkillBase : IContactEnter, IContactStay
{
    /// <summary>A passive skill lives through wave after wave; beyond this many rolls it forgets the fallen.</summary>
    private const int RollsKept = 32;

    /// <summary>Another part of the same skill with which this one touches each body only once.</summary>
    public SkillBase? shareRigidBody;

    [State] public readonly List<Body> rigidbodyIgnored = [];

    /// <summary>Whom the last hand-over reached.</summary>
    [State] public readonly List<CharacterCom> CharacterAffected = [];

    /// <summary>Whether the hand-over that is running is a critical hit.</summary>
    [State] public bool Critial;

    /// <summary>Told of all that an area holds, before any of them is picked. The list is only lent.</summary>
    public Action<List<CharacterCom>>? OnAffectPre;

    private readonly Action<CharacterCom>?[] doSkillAffectDic = new Action<CharacterCom>?[(int)SkillAffectIndex.AffectIndex_6 + 1];
    private readonly Dictionary<Character, MissState> missStateDic = [];

    public event Action<CharacterCom>? doSkillTriggerEnter, DoSkillTriggerStay;
    public event Action? doSkillTriggerWall;

    /// <summary>For the object's whole life: parts call it when they are created.</summary>
    public void Listen(SkillAffectIndex channel, Action<CharacterCom> handler) => doSkillAffectDic[(int)channel] += handler;

    /// <summary>Hands a character to the effects of a channel. One hit roll decides for the whole cast; only that first one can be critical.</summary>
    public void Affect(SkillAffectIndex affectIndex, CharacterCom character)
    {
        if (doSkillAffectDic[(int)affectIndex] is not { } handlers)
        {
            this.Log("affect index {0} delegate is null,are you miss to accept affect", affectIndex);
            return;
        }
        CharacterAffected.Clear();
        Critial = false;
        if (skillInfo.user is { } user && user.Exists() && !character.IsDestructible && !Hits(user, character) && !CharacterUtility.IsAlly(user, character))
            return;
        handlers(character);
        CharacterAffected.Add(character);
    }

    private bool Hits(CharacterCom user, CharacterCom character)
    {
        if (missStateDic.TryGetValue(character.c, out var state)) return state == MissState.Hitted;
        if (missStateDic.Count >= RollsKept)
            foreach (var rolled in missStateDic.Keys)
                if (!rolled.characterHealth.Lives()) missStateDic.Remove(rolled);
        bool hits = GameFormula.CalcHitRate(user, character, out Critial);
        missStateDic[character.c] = hits ? MissState.Hitted : MissState.Missed;
        if (hits) return true;
        if (character.characterHealth.DoDodge is { } dodge) dodge();
        else character.characterHealth.hud.ShowMiss();
        return false;
    }

    public void OnContactEnter(Contact contact)
    {
        if (!effective) return;
        if (doSkillTriggerEnter is null || contact.Body is not { } body)
        {
            TouchWall(contact);
            return;
        }
        var ignored = (shareRigidBody ?? this).rigidbodyIgnored;
        if (ignored.Contains(body)) return;
        ignored.Add(body);
        if (Reached(body) is { } character) doSkillTriggerEnter(character);
    }

    public void OnContactStay(Contact contact)
    {
        if (DoSkillTriggerStay is null || contact.Body is not { } body) TouchWall(contact);
        else if (Reached(body) is { } character) DoSkillTriggerStay(character);
    }

    private CharacterState? Reached(Body body) => body.Get<CharacterState>() is { } state && (state.union & skillInfo.affectUnion) != 0 ? state : null;

    private void TouchWall(Contact contact)
    {
        if (doSkillTriggerWall is not null && contact.Other.Host.Tag == LayerManager.ins.wallTag) doSkillTriggerWall();
    }
}
