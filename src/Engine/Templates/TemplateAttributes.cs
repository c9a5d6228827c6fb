namespace Engine;

/// <summary>A reference that is left out takes the component of its type on the same object or the nearest above, not one by name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OwnAttribute : Attribute;

/// <summary>Run state: no template fills this field and no copy takes it over.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StateAttribute : Attribute;

/// <summary>A small class of values that stands inside components (an attack slot, a sound by kind): written in templates, copied member by member.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class RecordAttribute : Attribute;

/// <summary>An interface element: its object has a rectangle.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UiElementAttribute : Attribute;
