/*
 * Reads, writes and calls non-public instance members through reflection, and lists the types that
 * implement an interface. The accessors look a member up on the object's runtime type at each call
 * and throw a Missing exception naming type and member if the lookup fails.
 */
namespace Vesk;

using System.Reflection;

/// <summary>Reaches what a type keeps to itself, by name. For scripts and developers' tools.</summary>
[Engine.ClosedToScripts]
public static class ReflectionExtensionMethods
{
    /// <summary>
    /// Public and static members are not found with these flags, nor are private ones declared in a
    /// base class; inherited protected ones are.
    /// </summary>
    private const BindingFlags Hidden = BindingFlags.Instance | BindingFlags.NonPublic;

    public static T? GetPrivateField<T>(this object instance, string fieldname) => (T?)Field(instance, fieldname).GetValue(instance);
    public static T? GetPrivateProperty<T>(this object instance, string propertyname) => (T?)Property(instance, propertyname).GetValue(instance);
    public static void SetPrivateField(this object instance, string fieldname, object? value) => Field(instance, fieldname).SetValue(instance, value);
    public static void SetPrivateProperty(this object instance, string propertyname, object? value) =>
        Property(instance, propertyname).SetValue(instance, value);

    /// <summary>
    /// An overloaded name is ambiguous and throws. What the called method throws arrives wrapped in
    /// a TargetInvocationException. A void method yields null, so T must then be able to hold null.
    /// </summary>
    public static T? CallPrivateMethod<T>(this object instance, string name, params object?[] param) =>
        (T?)(instance.GetType().GetMethod(name, Hidden) ?? throw new MissingMethodException(instance.GetType().Name, name)).Invoke(instance, param);

    /// <summary>Every type of the program that has an interface.</summary>
    public static List<Type> FindTypesImplementInterface(Type interfaceType) =>
        [.. AppDomain.CurrentDomain.GetAssemblies().SelectMany(assembly => assembly.GetTypes()).Where(type => type.GetInterfaces().Contains(interfaceType))];

    private static FieldInfo Field(object instance, string name) =>
        instance.GetType().GetField(name, Hidden) ?? throw new MissingFieldException(instance.GetType().Name, name);

    private static PropertyInfo Property(object instance, string name) =>
        instance.GetType().GetProperty(name, Hidden) ?? throw new MissingMemberException(instance.GetType().Name, name);
}
