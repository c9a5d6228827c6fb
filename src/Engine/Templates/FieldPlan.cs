/*
 * Sorts the fields of a component or record class by how templates fill them and copies take them
 * over. Of works out the plans of a type by reflection and keeps them in Plans; Make walks the
 * class and its bases, and KindOf picks the kind or leaves the field out. TemplateReader looks
 * fields up by name through Find, while TemplateCopier goes through the whole array from Of.
 * Append and Clear change a list field of a given owner, so that callers need not tell arrays from
 * lists.
 */
namespace Engine;

using System.Collections;
using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;

/// <summary>What templates and copies may do with one field of a component or record.</summary>
internal sealed class FieldPlan
{
    /// <summary>
    /// The order counts: IsList and MayBeEmpty compare with ListOfValues, so the list kinds must
    /// stay last.
    /// </summary>
    internal enum Kind { Value, Reference, Event, Record, ListOfValues, ListOfReferences, ListOfRecords }

    internal required FieldInfo Field { get; init; }
    internal required string Name { get; init; }
    internal required Kind What { get; init; }
    /// <summary>The element's type for lists, else the field's.</summary>
    internal required Type Type { get; init; }
    internal bool IsOwn { get; init; }
    /// <summary>
    /// True for lists, private fields (which include the backing fields of automatic properties)
    /// and fields not declared non-null. A public string? gives true, a public int false.
    /// </summary>
    internal bool MayBeEmpty { get; init; }

    internal bool IsList => What >= Kind.ListOfValues;

    private static readonly ConcurrentDictionary<Type, FieldPlan[]> Plans = new();

    /// <summary>
    /// The array is shared by later callers, so it must not be altered.
    /// </summary>
    internal static FieldPlan[] Of(Type type) => Plans.GetOrAdd(type, Make);

    internal static FieldPlan? Find(Type type, string name)
    {
        foreach (var plan in Of(type))
            if (plan.Name == name) return plan;
        return null;
    }

    private static FieldPlan[] Make(Type type)
    {
        var plans = new List<FieldPlan>();
        var nullability = new NullabilityInfoContext();
        // GetFields leaves out the private fields of base classes, hence the walk upwards;
        // DeclaredOnly keeps inherited fields from coming twice. The most derived class comes
        // first, so Find prefers its field when a base has one of the same name.
        for (var t = type; t is not null && t != typeof(Component) && t != typeof(object) && t != typeof(ValueType); t = t.BaseType)
            foreach (var field in t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                // The compiler's own field of a property is called <Name>k__BackingField.
                var name = field.Name.TrimStart('<').Split('>')[0];
                // For <Speed>k__BackingField the name is Speed; the property is fetched because
                // StateAttribute may stand on it instead of on the field.
                var property = name == field.Name ? null
                    : t.GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
                if (field.IsDefined(typeof(StateAttribute)) || property?.IsDefined(typeof(StateAttribute)) == true) continue;
                if (KindOf(field.FieldType, out var element) is not { } kind) continue;
                plans.Add(new FieldPlan
                {
                    Field = field,
                    Name = name,
                    What = kind,
                    Type = element,
                    IsOwn = field.IsDefined(typeof(OwnAttribute)),
                    MayBeEmpty = kind >= Kind.ListOfValues || field.IsPrivate || nullability.Create(field).WriteState != NullabilityState.NotNull,
                });
            }
        return [.. plans];
    }

    /// <summary>
    /// Null leaves the field out of templates and copies alike. For lists, element becomes the item
    /// type: string[] gives ListOfValues with string.
    /// </summary>
    private static Kind? KindOf(Type type, out Type element)
    {
        element = type;
        if (type == typeof(string) || IsValue(type)) return Kind.Value;
        if (IsReference(type)) return Kind.Reference;
        if (typeof(UiEventBase).IsAssignableFrom(type)) return Kind.Event;
        if (type.IsDefined(typeof(RecordAttribute))) return Kind.Record;
        // Besides arrays, exactly List<T> counts as a list; a dictionary or a class derived from
        // List<T> does not.
        var inner = type.IsArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;
        if (inner is null) return null;
        element = inner;
        if (inner == typeof(string) || IsValue(inner)) return Kind.ListOfValues;
        if (IsReference(inner)) return Kind.ListOfReferences;
        return inner.IsDefined(typeof(RecordAttribute)) ? Kind.ListOfRecords : null;
    }

    internal static bool IsReference(Type type) =>
        type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)) || type.IsInterface && type.IsDefined(typeof(UiElementAttribute));

    internal static bool IsAsset(Type type) => type.IsAssignableTo(typeof(Asset));

    /// <summary>
    /// Assets count as values, so a copy shares them with its source. A nullable type is judged by
    /// what it wraps: int? passes because int does.
    /// </summary>
    private static bool IsValue(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Vector4) || type == typeof(Quaternion)
        || IsAsset(type) || Nullable.GetUnderlyingType(type) is { } inner && IsValue(inner)
        || type.GetInterfaces().Any(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IParsable<>) && i.GetGenericArguments()[0] == type);

    /// <summary>Puts items into a list or array field, after what is there already.</summary>
    internal void Append(object owner, IReadOnlyList<object?> items)
    {
        var old = Field.GetValue(owner) as IList;
        if (Field.FieldType.IsArray)
        {
            int before = old?.Count ?? 0;
            // An array can't grow, so a longer one takes its place: with 2 items there and 3 new
            // ones it has 5, the new ones at 2 to 4.
            var array = Array.CreateInstance(Type, before + items.Count);
            old?.CopyTo(array, 0);
            for (int i = 0; i < items.Count; i++) array.SetValue(items[i], before + i);
            Field.SetValue(owner, array);
        }
        else
        {
            if (old is null)
            {
                old = (IList)Activator.CreateInstance(Field.FieldType)!;
                Field.SetValue(owner, old);
            }
            foreach (var item in items) old.Add(item);
        }
    }

    internal void Clear(object owner)
    {
        // An array is replaced by an empty one, a list emptied in place; a list that is null stays
        // null until Append makes one.
        if (Field.FieldType.IsArray) Field.SetValue(owner, Array.CreateInstance(Type, 0));
        else (Field.GetValue(owner) as IList)?.Clear();
    }
}
