namespace GameClient;

/// <summary>How much the device draws.</summary>
public enum EffectLevel { Low = 1, Middle, High }
