namespace GameClient;

/// <summary>The ranking whose title is taken from another player.</summary>
public enum TitleRobType { Arena = 1, Level, Power, Campaign }
