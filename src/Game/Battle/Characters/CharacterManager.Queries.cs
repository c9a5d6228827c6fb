/*
 * Answers who a character's friends and enemies are, which of them suits best by distance or life,
 * and who stands inside a sphere or sector. Every search but the leader lookup starts from
 * allCharacters and keeps the sides that belong to the wanted union. The single-target searches
 * share Least and differ only in the key they give it. A sector is a sphere search thinned out by
 * angle, and the area forms that return a dictionary group the filled list by side.
 */
using System.Numerics;
using Engine;
using BySide = System.Collections.Generic.Dictionary<CharacterUnion, System.Collections.Generic.List<CharacterCom>>;

/// <summary>
/// Who is where. Among equals the one who came first wins. Props that can be broken are only found by area. What is asked often
/// should take the forms that fill the caller's list: those make no garbage.
/// </summary>
public partial class CharacterManager
{
    public static BySide GetAllAlly(CharacterCom c) => FightersOf(c.characterAttack.allyUnion);
    public static BySide GetAllEnemy(CharacterCom c) => FightersOf(c.characterAttack.enemyUnion);
    public static void GetAllAlly(CharacterCom c, List<CharacterCom> found) => GetFighters(c.characterAttack.allyUnion, found);
    public static void GetAllEnemy(CharacterCom c, List<CharacterCom> found) => GetFighters(c.characterAttack.enemyUnion, found);

    /// <summary>
    /// FindAll builds new lists, so the caller may change the result without touching
    /// allCharacters. A matching side with no fighters keeps its key, with an empty list.
    /// </summary>
    private static BySide FightersOf(CharacterUnion union) =>
        allCharacters.Where(side => side.Key.IsInUnion(union)).ToDictionary(side => side.Key, side => side.Value.FindAll(one => !one.IsDestructible));

    /// <summary>
    /// Whatever the list held is dropped, so it must never be one of the lists inside
    /// allCharacters.
    /// </summary>
    public static void GetFighters(CharacterUnion union, List<CharacterCom> found)
    {
        found.Clear();
        foreach (var (side, members) in allCharacters)
            if (side.IsInUnion(union))
                foreach (var one in members)
                    if (!one.IsDestructible) found.Add(one);
    }

    public static CharacterCom? GetAliveAlly() => Hero.CurrentAliveLeader;

    /// <summary>
    /// Everybody living has the key 0, so the first one found wins; the asker is not left out.
    /// </summary>
    public static CharacterCom? GetAliveAlly(CharacterCom c) =>
        Least(c, c.characterAttack.allyUnion, static (_, one) => one.characterHealth.isAlive ? 0 : float.PositiveInfinity);

    /// <summary>
    /// Squared distances sort the same way as real ones and save the root.
    /// </summary>
    public static CharacterCom? FindNearstEneny(CharacterCom c) =>
        Least(c, c.characterAttack.enemyUnion, static (asker, one) => Vector3.DistanceSquared(asker.Position, one.Position));

    /// <summary>
    /// The sign is turned because Least looks for the smallest key: 500 HP gives -500 and beats 300
    /// HP with -300.
    /// </summary>
    public static CharacterCom? FindHighestHealthEnemy(CharacterCom c) =>
        Least(c, c.characterAttack.enemyUnion, static (_, one) => IfLiving(one, -one.characterHealth.HP));

    public static CharacterCom? FindLowestHealthEnemy(CharacterCom c) =>
        Least(c, c.characterAttack.enemyUnion, static (_, one) => IfLiving(one, one.characterHealth.HP));

    public static CharacterCom? FindLowestPctHealthEnemy(CharacterCom c) => Weakest(c, c.characterAttack.enemyUnion);

    /// <summary>May be the asker himself.</summary>
    public static CharacterCom? FindLowestPctHealthTeam(CharacterCom c) => Weakest(c, c.characterAttack.allyUnion);

    /// <summary>
    /// Compares shares, not amounts: 50 of 200 HP (0.25) comes before 40 of 100 (0.4).
    /// </summary>
    private static CharacterCom? Weakest(CharacterCom c, CharacterUnion union) =>
        Least(c, union, static (_, one) => IfLiving(one, one.characterHealth.HP / one.characterHealth.HPMax));

    private static float IfLiving(CharacterCom one, float key) => one.characterHealth.HP > 0 ? key : float.PositiveInfinity;

    /// <summary>The fighter with the least key; an infinite one leaves him out.</summary>
    private static CharacterCom? Least(CharacterCom asker, CharacterUnion union, Func<CharacterCom, CharacterCom, float> keyOf)
    {
        CharacterCom? best = null;
        // Starting at infinity with a strict comparison shuts out infinite keys and keeps the
        // earlier of two equals. If nobody qualifies, the result stays null.
        float least = float.PositiveInfinity;
        foreach (var (side, members) in allCharacters)
            if (side.IsInUnion(union))
                foreach (var one in members)
                    if (keyOf(asker, one) is var key && key < least && !one.IsDestructible)
                    {
                        best = one;
                        least = key;
                    }
        return best;
    }

    /// <summary>Everybody of some sides whose body reaches into a sphere.</summary>
    public static void OverlapSphere(Vector3 pos, float radius, CharacterUnion union, List<CharacterCom> found)
    {
        found.Clear();
        foreach (var (side, members) in allCharacters)
        {
            if (!side.IsInUnion(union)) continue;
            // A destroyed member is only logged, and the test must come before his host is
            // touched. Inactive hosts are skipped, such as bodies that have sunk away. With radius
            // 3 and skinRadius 0.5, a centre 3.5 away still counts.
            foreach (var one in members)
                if (!one.Exists()) Log.Warning("角色列表中出现了奇怪的丢失");
                else if (one.Host.Active && Vector3.Distance(pos, one.Position) <= radius + one.characterHealth.skinRadius) found.Add(one);
        }
    }

    /// <param name="angle">The whole opening in front of the centre, in degrees.</param>
    public static void OverlapSector(SceneObject center, float radius, float angle, CharacterUnion union, List<CharacterCom> found)
    {
        var (from, ahead) = (center.Position, center.Forward);
        OverlapSphere(from, radius, union, found);
        // Runs backwards because RemoveAt shifts the later entries down. An angle of 90 allows 45
        // degrees to either side, measured to the centre of the body; skinRadius widens only the
        // distance.
        for (int i = found.Count - 1; i >= 0; i--)
            if (Smoothing.Angle(found[i].Position - from, ahead) > angle / 2) found.RemoveAt(i);
    }

    public static BySide OverlapSphere(Vector3 pos, float radius, CharacterUnion union)
    {
        List<CharacterCom> found = [];
        OverlapSphere(pos, radius, union, found);
        return SortBySide(found);
    }

    public static BySide OverlapSector(SceneObject center, float radius, float angle, CharacterUnion union)
    {
        List<CharacterCom> found = [];
        OverlapSector(center, radius, angle, union, found);
        return SortBySide(found);
    }

    /// <summary>
    /// Only sides with somebody in the area get a key, so look them up with TryGetValue.
    /// </summary>
    private static BySide SortBySide(List<CharacterCom> found) =>
        found.GroupBy(one => one.characterState.union).ToDictionary(side => side.Key, side => side.ToList());
}
