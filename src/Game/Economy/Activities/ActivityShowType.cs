namespace GameClient;

/// <summary>The menu that an activity stands in; the last asks for all of them.</summary>
public enum ActivityShowType { Normal, Welfare, Festival, All }
