namespace Game;

/// <summary>What happens to anybody in a fight. It ends with the scene, and so do its listeners.</summary>
public class GameEvent : Singleton<GameEvent>
{
    public delegate void OnCharacterHurt(
        CharacterCom murderer, CharacterCom suffer, float damage, bool critical, bool direct, IReadOnlyDictionary<string, object>? customArgs);

    /// <summary>The class of the character's role, and the character; raised before his first frame.</summary>
    public Action<Type, CharacterCom> OnCharacterSpawn = delegate { };

    /// <summary>The same and his killer. One who is removed alive comes with the class of his state.</summary>
    public Action<Type, CharacterCom, CharacterCom?> OnCharacterDead = delegate { };
    public Action<CharacterCom, SkillUseInfo, CharacterSkillSlot> OnSkillPrepare = delegate { };
    public OnCharacterHurt onCharacterHurt = delegate { };
}
