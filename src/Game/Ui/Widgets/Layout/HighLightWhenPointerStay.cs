using Engine;

/// <summary>Carried by templates; does nothing.</summary>
public class HighLightWhenPointerStay : Component;
