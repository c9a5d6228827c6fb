/*
 * Numbers the kinds of battle, with gaps: Tutorial is 7, Glory 9, Mine 12, Maze 13.
 */
namespace GameClient;

public enum GameMode { None, Campaign, Trial, Arena, Defense, WorldBoss, Conquest, Tutorial, Glory = 9, Mine = 12, Maze }
