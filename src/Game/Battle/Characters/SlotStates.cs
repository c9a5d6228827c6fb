/// <summary>The animator's states for attack and skill slots, counted from 0. Named once, since they are asked for at every blow.</summary>
public static class SlotStates
{
    private const string AttackWord = "attack", SkillWord = "skill";
    private const int Usual = 8;

    private static readonly string[] Attacks = [.. Enumerable.Range(0, Usual).Select(i => AttackWord + i)];
    private static readonly string[] Skills = [.. Enumerable.Range(0, Usual).Select(i => SkillWord + i)];

    public static string Attack(int slot) => slot is >= 0 and < Usual ? Attacks[slot] : AttackWord + slot;
    public static string Skill(int slot) => slot is >= 0 and < Usual ? Skills[slot] : SkillWord + slot;
    public static bool IsAttack(string state) => state.StartsWith(AttackWord, StringComparison.Ordinal);
    public static bool IsSkill(string state) => state.StartsWith(SkillWord, StringComparison.Ordinal);
}
