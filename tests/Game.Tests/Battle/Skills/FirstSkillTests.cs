/*
 * Casts the first unlocked active skill of twenty heroes through a real skill button, tapped or
 * dragged, in a staged fight against one boss nine metres off. Heroes whose enemy-directed skill
 * leaves the boss unhurt are gathered by name and reported together at the end. Press plays the
 * finger, and the game host supplies the frames.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>The skill that each hero hands to the player, cast with its button.</summary>
[Collection("client")]
public sealed class FirstSkillTests : IDisposable
{
    private static readonly PointerEvent Finger = new();

    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false, BossType.Normal)]
    [InlineData(true, BossType.Normal)]
    [InlineData(false, BossType.Nightmare)]
    [InlineData(true, BossType.Nightmare)]
    public void It_reaches_an_enemy_who_stands_nine_metres_away(bool isAimed, BossType size)
    {
        List<string> missed = [];
        foreach (int id in Enumerable.Range(8001, 20))
        {
            var fight = new StagedFight(game, [id], [new Fighter("9001", Boss: size)], automatic: false, apart: 9);
            var (hero, enemy) = (fight.Heroes[0], fight.Enemies[0]);
            hero.characterAttack.Hit = 1000;
            // Nobody is hurt while he appears.
            game.Play(2);
            var button = World.Enter(Templates.Copy(Resources.Load<SceneObject>("kit/SkillBead")!)).Get<SkillButton>()!;
            button.skillInfo = hero.characterSkill.skillSlots.Find(slot => slot is { isPassive: false, unlocked: true })!;
            button.skillIndex = button.skillInfo.index;
            button.skillInfo.ResetCD();
            // A line or sector only turns to the finger.
            if (isAimed && button.skillInfo.skillObject!.runeInfo.runeType is SkillRuneType.Line or SkillRuneType.Sector)
                enemy.Host.Position = hero.Position + new Vector3(0, 0, 3);
            bool isStruck = false;
            // The handler goes on before the press, so a hit in the very first frame counts too.
            enemy.characterHealth.doHurt += (_, _, _, _, _) => isStruck = true;
            Press(button, isAimed ? enemy.Position : null);
            game.Play(5);
            // A skill of another union type may rightly leave the boss unhurt, so it does not
            // count as missed.
            if (!isStruck && button.skillInfo.skillObject!.affectUnionType == AffectUnionType.Enemy) missed.Add(hero.info.Data.Data.Name);
        }
        Assert.Empty(missed);
    }

    /// <summary>
    /// Without an aim this is a plain tap. With one, the finger leaves the button and is held over
    /// the place's screen position for two frames before the release.
    /// </summary>
    private void Press(SkillButton button, Vector3? aim)
    {
        button.OnPointerDown(Finger);
        if (aim is { } place)
        {
            button.OnPointerExit(Finger);
            Input.FeedPointer(BrsCamera.Instance.Cam.WorldToScreen(place).AsVector2(), true);
            game.Step();
            game.Step();
        }
        button.OnPointerUp(Finger);
        button.OnPointerClick(Finger);
    }
}
