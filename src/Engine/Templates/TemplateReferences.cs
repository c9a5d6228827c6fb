/*
 * Gathers, while a template is read, whatever can't be written yet, and does it once the tree
 * stands. Made, Named, Add and Set come during reading; Set writes plain values at once and queues
 * the rest. Resolve then lists the names in tree order, runs the queue, and fills by name or type
 * the reference fields that nothing wrote. The lists are not cleared afterwards, so an instance
 * serves a single Resolve.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;

/// <summary>What can only be filled when the whole tree stands: references, events, and the fields that find their element by name.</summary>
internal sealed class TemplateReferences(string path)
{
    private readonly List<Action> later = [];
    private readonly List<(Component component, TemplateReader.Scope scope)> made = [];
    private readonly HashSet<(object target, FieldPlan plan)> written = [];
    private readonly Dictionary<SceneObject, List<(TemplateReader.Scope scope, string name)>> namesOf = [];

    /// <summary>In the order of the tree.</summary>
    private readonly Dictionary<(TemplateReader.Scope scope, string name), List<SceneObject>> elementsCalled = [];

    internal void Made(Component c, TemplateReader.Scope scope) => made.Add((c, scope));

    internal void Named(SceneObject o, TemplateReader.Scope scope, string name)
    {
        if (!namesOf.TryGetValue(o, out var own)) namesOf[o] = own = [];
        // The same pair twice would list the element twice, and Find would then report two
        // elements of that name.
        if (!own.Contains((scope, name))) own.Add((scope, name));
    }

    internal void Add(Component owner, FieldPlan plan, object record)
    {
        written.Add((owner, plan));
        later.Add(() => plan.Append(owner, [record]));
    }

    /// <summary>A value that a template writes into a field.</summary>
    internal readonly record struct Entry(object Target, Component Owner, FieldPlan Plan, string Value, TemplateReader.Scope Scope, TemplateReader.Place Place);

    internal void Set(Entry entry)
    {
        // Marked before the value is tried, so a write that fails is reported once and Find
        // doesn't fill the field by its name instead.
        written.Add((entry.Target, entry.Plan));
        // Events and references wait for Resolve, as does a list of values with a '#' anywhere in
        // its text; elementsCalled is empty until then.
        if (entry.Plan.What == FieldPlan.Kind.Value || entry.Plan.What == FieldPlan.Kind.ListOfValues && !entry.Value.Contains('#')) Write(entry);
        else WriteLater(entry);
    }

    /// <summary>On its own: its lambda would cost Set garbage at every call.</summary>
    private void WriteLater(Entry entry) => later.Add(() => Write(entry));

    private void Write(Entry entry)
    {
        var (target, owner, plan, value, scope, place) = entry;
        try
        {
            switch (plan.What)
            {
                case FieldPlan.Kind.Event:
                    // The field may still be null, so a new event is made here; Bind puts it into
                    // the field only when it has found an operation.
                    Bind((UiEventBase)(plan.Field.GetValue(target) ?? Activator.CreateInstance(plan.Field.FieldType)!), target, owner, plan, value);
                    break;
                case FieldPlan.Kind.ListOfValues or FieldPlan.Kind.ListOfReferences:
                    plan.Clear(target);
                    // All items are converted before Append gets any, so one bad item means that
                    // none is added. "a, b" gives two trimmed items, an empty text gives none.
                    plan.Append(target, value.Length == 0 ? [] : value.Split(',').Select(v => Value(plan, v.Trim(), owner, scope)).ToArray());
                    break;
                case FieldPlan.Kind.Value or FieldPlan.Kind.Reference:
                    plan.Field.SetValue(target, Value(plan, value, owner, scope));
                    break;
                default:
                    throw new FormatException("a record is written member by member");
            }
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException or InvalidCastException)
        {
            Templates.Report($"{place}: {plan.Name}=\"{value}\": {e.Message}");
        }
    }

    /// <summary>
    /// Forms of a reference: empty is null, "path" loads another template, "#.Text" is a component
    /// on the owner's own element, "#title" an element of the same scope, "#title.Text" a component
    /// on it. For the last, dot is 6, so the name is characters 1 to 5 and the type is what follows
    /// the dot.
    /// </summary>
    private object? Value(FieldPlan plan, string text, Component owner, TemplateReader.Scope scope)
    {
        if (!FieldPlan.IsReference(plan.Type)) return TemplateValues.Parse(plan.Type, text);
        if (text.Length == 0) return null;
        if (text[0] != '#')
        {
            var template = Resources.Load<SceneObject>(text) ?? throw new FormatException("there is no such template");
            return Take(template, plan.Type) ?? throw new FormatException($"that template has no {plan.Type.Name}");
        }
        // Has to come before the search for a dot, which would take this form for an element with
        // an empty name. Component names are compared exactly, so a derived class doesn't answer
        // to its base's name.
        if (text.StartsWith("#."))
            return owner.Host.components.Find(c => c.GetType().Name == text[2..]) ?? throw new FormatException("no such component on this object");
        int dot = text.IndexOf('.');
        var name = dot < 0 ? text[1..] : text[1..dot];
        if (!elementsCalled.TryGetValue((scope, name), out var called)) throw new FormatException("no element of this file has that name");
        // A part that is used several times repeats its names.
        var o = called.Find(one => one.IsWithin(owner.Host)) ?? called[0];
        if (dot >= 0) return o.components.Find(c => c.GetType().Name == text[(dot + 1)..]) ?? throw new FormatException("that element has no such component");
        return Take(o, plan.Type) ?? throw new FormatException($"there is no {plan.Type.Name} there");
    }

    /// <summary>The object itself, or the first component of a type on or below it.</summary>
    private static object? Take(SceneObject o, Type type)
    {
        if (type == typeof(SceneObject)) return o;
        foreach (var component in o.components)
            if (type.IsInstanceOfType(component)) return component;
        foreach (var child in o.children)
            if (Take(child, type) is { } found) return found;
        return null;
    }

    internal void Resolve(SceneObject root)
    {
        // Has to come first: the queued writes and Find both look names up in elementsCalled.
        ListNames(root);
        foreach (var action in later) action();
        foreach (var (component, scope) in made)
            foreach (var plan in FieldPlan.Of(component.GetType()))
                if (plan.What is FieldPlan.Kind.Reference or FieldPlan.Kind.ListOfReferences && !written.Contains((component, plan)))
                    Find(component, scope, plan);
    }

    private void ListNames(SceneObject o)
    {
        foreach (var name in namesOf.GetValueOrDefault(o) ?? [])
        {
            if (!elementsCalled.TryGetValue(name, out var called)) elementsCalled[name] = called = [];
            called.Add(o);
        }
        foreach (var child in o.children) ListNames(child);
    }

    private void Find(Component component, TemplateReader.Scope scope, FieldPlan plan)
    {
        // Own fields are looked for by type, not by name: on the component's own element first,
        // then on each parent, and the nearest wins.
        if (plan.IsOwn)
        {
            for (var o = component.Host; o is not null; o = o.Parent)
                if (o.components.Find(plan.Type.IsInstanceOfType) is { } own)
                {
                    plan.Field.SetValue(component, own);
                    return;
                }
        }
        else
        {
            var called = elementsCalled.GetValueOrDefault((scope, plan.Name)) ?? [];
            var found = called.FindAll(o => o != component.Host && o.IsWithin(component.Host));
            // Its own element may bear the name, too, as a button does whose text it writes.
            if (found.Count == 0 && called.Contains(component.Host)) found = [component.Host];
            var taken = found.ConvertAll(o => Take(o, plan.Type));
            if (taken.Contains(null)) Templates.Report($"{path}.xml: {component.GetType().Name}.{plan.Name} names something without a {plan.Type.Name}");
            if (plan.IsList)
            {
                // With three elements of which one lacks the type, the list gets two. An empty
                // result is no error for a list, and it never reaches the check at the end.
                if (taken.Exists(t => t is not null)) plan.Append(component, taken.FindAll(t => t is not null));
                return;
            }
            if (found.Count > 1) Templates.Report($"{path}.xml: {found.Count} elements are called {plan.Name}, {component.GetType().Name} takes one");
            if (taken.Count > 0)
            {
                // taken[0] can be null; that was reported above, and returning here keeps the
                // field from being reported again as not filled.
                plan.Field.SetValue(component, taken[0]);
                return;
            }
        }
        // A field that already has a value from its initializer or constructor counts as filled.
        if (!plan.MayBeEmpty && plan.Field.GetValue(component) is null && !path.StartsWith("kit/"))
            Templates.Report($"{path}.xml: {component.GetType().Name}.{plan.Name} ({plan.Type.Name}) is not filled");
    }

    private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;
    private static readonly ConcurrentDictionary<(Type type, string name), MethodInfo[]> Methods = new();

    /// <summary>
    /// Methods that Component or object declare can't be called from a template, but a component's
    /// own override of one can.
    /// </summary>
    private static MethodInfo[] FindMethods((Type type, string name) key) =>
    [
        .. key.type.GetMember(key.name, MemberTypes.Method, Any).Cast<MethodInfo>()
            .Where(m => m.DeclaringType != typeof(object) && m.DeclaringType != typeof(Component)),
    ];

    /// <summary>Finds the operation on the element, then upwards; "Op 3" gives it a fixed argument.</summary>
    private static void Bind(UiEventBase e, object target, Component owner, FieldPlan plan, string text)
    {
        if (text.Length == 0) return;
        var parts = text.Split(' ', 2);
        for (var o = owner.Host; o is not null; o = o.Parent)
            foreach (var component in o.components)
            {
                var methods = Methods.GetOrAdd((component.GetType(), parts[0]), FindMethods);
                if (methods.Length == 0) continue;
                var valueType = plan.Field.FieldType.IsGenericType ? plan.Field.FieldType.GetGenericArguments()[0] : null;
                // With a fixed argument, the method must take exactly one parameter that is no
                // Component. Without one, a method that accepts the event's own value goes before
                // one without parameters: for an event of float, Op(float) wins over Op().
                var method = parts.Length == 2
                    ? Array.Find(methods, m => m.GetParameters() is [{ ParameterType: var t }] && !t.IsAssignableTo(typeof(Component)))
                    : Array.Find(methods, m => valueType is not null && m.GetParameters() is [{ ParameterType: var t }] && t.IsAssignableFrom(valueType))
                      ?? Array.Find(methods, m => m.GetParameters().Length == 0);
                if (method is null) continue;
                var argument = parts.Length == 2 ? TemplateValues.Parse(method.GetParameters()[0].ParameterType, parts[1]) : null;
                (e.bindings ??= []).Add(new UiEventBase.Binding(component, method, argument, parts.Length == 1 && method.GetParameters().Length == 1));
                plan.Field.SetValue(target, e);
                return;
            }
        throw new FormatException("no such operation here or above");
    }
}
