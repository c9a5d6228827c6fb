using Engine;

/// <summary>Delayed calls by the names that scripts know.</summary>
public static class BehaviourExtensionMethods
{
    public static void Invoke(this Component component, Action task, float time) => component.Delay(task, time);

    public static void InvokeRepeating(this Component component, Action task, float time, float repeatRate) =>
        component.Repeat(task, time, repeatRate);
}
