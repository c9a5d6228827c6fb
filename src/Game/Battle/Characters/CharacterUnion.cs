/// <summary>A side, or a choice of sides: the numbers are used as bits. Heroes are 2, their opponents 4.</summary>
public enum CharacterUnion
{
    Union_0, Union_1, Union_2, Union_3, Union_4, Union_5, Union_6, Union_7,
    Union_8, Union_9, Union_10, Union_11, Union_12, Union_13, Union_14, Union_15,
}

/// <summary>Who is friend and who is foe. Only the masks count: a character is usually his own ally.</summary>
public static class CharacterUtility
{
    public static bool IsAlly(this CharacterCom c, CharacterUnion other) => IsInUnion(other, c.characterAttack.allyUnion);
    public static bool IsAlly(this CharacterCom c, CharacterCom other) => IsAlly(c, other.characterState.union);
    public static bool IsEnemy(this CharacterCom c, CharacterUnion other) => IsInUnion(other, c.characterAttack.enemyUnion);
    public static bool IsEnemy(this CharacterCom c, CharacterCom other) => IsEnemy(c, other.characterState.union);
    public static bool IsInUnion(this CharacterUnion u, CharacterUnion union) => (u & union) != 0;
    public static bool IsInUnion(this CharacterCom c, CharacterUnion union) => IsInUnion(c.characterState.union, union);
}
