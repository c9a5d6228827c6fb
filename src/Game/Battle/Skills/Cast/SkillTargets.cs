using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>What skills ask about a character, whichever of his components they hold.</summary>
internal static class SkillTargets
{
    private const float ChestHeight = 1.2f;
    private const int FirstMonsterId = 9000;

    public static bool Lives([NotNullWhen(true)] this CharacterCom? character) => character.Exists() && character.characterHealth.isAlive;

    /// <summary>Fills a list with everybody on some sides, props left out.</summary>
    public static void FindFighters(CharacterUnion sides, List<CharacterCom> found)
    {
        found.Clear();
        foreach (var (side, members) in CharacterManager.allCharacters)
            foreach (var member in members)
                if ((side & sides) != 0 && member.Exists() && !member.IsDestructible) found.Add(member);
    }

    /// <summary>The direction from one point to another; zero if they are the same.</summary>
    public static Vector3 Way(Vector3 from, Vector3 to) => to - from is var way && way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : Vector3.Zero;

    /// <summary>The direction along the ground; zero between points above each other.</summary>
    public static Vector3 LevelWay(Vector3 from, Vector3 to) => Way(from, to with { Y = from.Y });

    extension(CharacterCom character)
    {
        public Vector3 Chest => character.Host.HigherPosition(ChestHeight);

        public float LifeShare => character.characterHealth.HP / character.characterHealth.HPMax;

        /// <summary>Asks the base row: an owned hero's own number is a thousand times as large.</summary>
        public bool IsMonster => character.characterState.heroInfo?.Data.Data.ID >= FirstMonsterId;

        public bool IsOf(EthincType ethnic) => character.characterState.heroInfo?.Data.Ethnic == ethnic;

        public bool HasSex(bool isGirl) => character.characterState.heroInfo?.Data.IsGirl == isGirl;

        public bool IsSameAs(CharacterCom? other) => character.c == other?.c;

        public SceneObject MountOf(MountPointType type) => character.characterSkill?.mountPointsDic.GetValueOrDefault(type) ?? character.Host;

        /// <summary>Stays upright, also towards somebody who flies through the air.</summary>
        public void Face(CharacterCom other) => character.Host.LookAt(other.Host.Position with { Y = character.Host.Position.Y });

        /// <summary>One of his enemies by chance. The list is room to work in.</summary>
        public CharacterCom? DrawEnemy(List<CharacterCom> enemies)
        {
            CharacterManager.GetAllEnemy(character, enemies);
            return enemies.Count == 0 ? null : enemies[Dice.Range(0, enemies.Count)];
        }

        /// <summary>Whether he is immune to control now; if so, the reason for sparing him is a detail of the log.</summary>
        public bool ResistsControl(string logged)
        {
            if (!character.characterBuff.BuffImmunityControl.isAffect) return false;
            Log.Detail(character.Host.Name, logged);
            return true;
        }
    }
}
