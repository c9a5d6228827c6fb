namespace Game;

using System.Numerics;
using Engine;
using GameClient;
using Vesk;

/// <summary>A segment of a road: a round place where a wave waits, and that tells who comes and goes.</summary>
public class RoadLineEnemys : Component, IContactEnter, IContactExit
{
    /// <summary>How far from a spawn point an enemy may stand, along each axis.</summary>
    public float spawnRadius = 4;

    /// <summary>Enemies stand at <see cref="Height"/> above the segment.</summary>
    public bool WithHeight;
    public float Height;

    /// <summary>Without any, the segment's middle is one.</summary>
    public SceneObject[] SpawnPoints = [];
    [Own] public SphereVolume AreanCollider;

    [State] public int ID = -1;
    public Action<Hero, RoadLineEnemys>? HeroEnter, HeroOut;

    public bool Contains(CharacterCom character) =>
        Vector3.DistanceSquared(character.Host.Position, Host.Position) <= AreanCollider.radius * AreanCollider.radius;

    public void OnContactEnter(Contact contact)
    {
        if (contact.Other.Get<Hero>() is { } hero) HeroEnter?.Invoke(hero, this);
    }

    public void OnContactExit(Contact contact)
    {
        if (contact.Other.Get<Hero>() is { } hero) HeroOut?.Invoke(hero, this);
    }

    /// <summary>Makes a wave, hidden, and stops the heroes. The first boss moves to the front, in the given array too.</summary>
    public List<Enemy> SpawnEnemy(EnemyDef[] enemyDefs)
    {
        if (Array.FindIndex(enemyDefs, def => def.IsBoss) is > 0 and var boss) enemyDefs.Swap(0, boss);
        List<Enemy> wave = [];
        foreach (var def in enemyDefs)
        {
            var offset = new Vector3(Dice.Range(-spawnRadius, spawnRadius), 0, Dice.Range(-spawnRadius, spawnRadius));
            if (Enemy.CreateEnemy((SpawnPoints.Random() ?? Host).Position + offset, Host.Rotation, def) is not { } enemy) continue;
            if (def.IsSanta) enemy.characterControl.agent.areaMask = 1;
            if (WithHeight) enemy.Host.SetPositionY(Host.Position.Y + Height);
            wave.Add(enemy);
        }
        HeroReachPos();
        return wave;
    }

    public void HeroReachPos()
    {
        foreach (var hero in Hero.HeroList)
            if (hero.Exists()) hero.characterState.ProcessEvent(CharacterFSM.Event.Reach_position, null);
    }
}
