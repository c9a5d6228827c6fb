/*
 * Copies a SceneObject tree in two passes that share one Map. CopyTree first makes the new objects
 * and components and enters each pair of old and new; CopyFields then fills the components by
 * their FieldPlans. Fields have to wait for the second pass because a reference may point to
 * something that stands later in the tree and has no copy yet.
 */
namespace Engine;

using System.Collections;

/// <summary>Copies object trees: constructors run, then authored values and references are taken over, references inside the tree re-pointed.</summary>
internal static class TemplateCopier
{
    private sealed class Map
    {
        internal readonly Dictionary<SceneObject, SceneObject> Objects = [];
        internal readonly Dictionary<Component, Component> Components = [];

        /// <summary>
        /// What has no entry comes back unchanged, so references that lead out of the tree still
        /// point to the same target as in the source.
        /// </summary>
        internal object? Of(object? old) => old switch
        {
            SceneObject o => Objects.GetValueOrDefault(o, o),
            Component c => Components.GetValueOrDefault(c, c),
            _ => old,
        };
    }

    internal static SceneObject Copy(SceneObject source)
    {
        var map = new Map();
        var copy = CopyTree(source, null, map);
        foreach (var (from, to) in map.Components) CopyFields(from, to, map);
        return copy;
    }

    private static SceneObject CopyTree(SceneObject from, SceneObject? parent, Map map)
    {
        var to = new SceneObject(from.Name, parent) { Tag = from.Tag, Layer = from.Layer };
        map.Objects[from] = to;
        to.CopyPlace(from);
        var own = from.components;
        int next = 0;
        // Components go in between the children as childrenBefore says: with 0 and 2 and three
        // children, the first is added before any child, the second after two. The extra last
        // round takes the components still left, even if their number exceeds the children there
        // are now.
        for (int i = 0; i <= from.children.Count; i++)
        {
            for (; next < own.Count && (own[next].childrenBefore <= i || i == from.children.Count); next++)
            {
                if (!own[next].Exists()) continue;
                var made = (Component)Activator.CreateInstance(own[next].GetType())!;
                // Set before Add, so that the component already has its state when it joins the
                // object.
                made.isEnabled = own[next].isEnabled;
                to.Add(made);
                map.Components[own[next]] = made;
            }
            if (i < from.children.Count) CopyTree(from.children[i], to, map);
        }
        // Last, since a hidden object hides nothing while it is put together.
        to.Active = from.Active;
        return to;
    }

    private static void CopyFields(object from, object to, Map map)
    {
        foreach (var plan in FieldPlan.Of(from.GetType()))
        {
            var value = plan.Field.GetValue(from);
            switch (plan.What)
            {
                case FieldPlan.Kind.Value:
                    plan.Field.SetValue(to, value);
                    break;
                case FieldPlan.Kind.Reference:
                    plan.Field.SetValue(to, map.Of(value));
                    break;
                case FieldPlan.Kind.Event:
                    // The copy keeps the event object that its constructor made and takes over the
                    // bindings, with their components mapped into the new tree.
                    if (value is UiEventBase { bindings: not null } e && plan.Field.GetValue(to) is UiEventBase target)
                        target.CopyBindings(e, c => (Component)map.Of(c)!);
                    break;
                case FieldPlan.Kind.Record:
                    plan.Field.SetValue(to, CopyRecord(value, map));
                    break;
                default:
                    // A list that is null in the source becomes null in the copy too, even if the
                    // constructor made one.
                    if (value is not IList list)
                    {
                        plan.Field.SetValue(to, null);
                        break;
                    }
                    var items = new object?[list.Count];
                    for (int i = 0; i < items.Length; i++)
                        items[i] = plan.What == FieldPlan.Kind.ListOfRecords ? CopyRecord(list[i], map) : map.Of(list[i]);
                    // The constructor may have put items in already, and Append would add behind
                    // them.
                    plan.Clear(to);
                    plan.Append(to, items);
                    break;
            }
        }
    }

    private static object? CopyRecord(object? record, Map map)
    {
        // A new instance keeps source and copy from sharing a record; records inside it are copied
        // the same way through CopyFields. A struct is boxed here, and the filled box is what the
        // caller stores.
        if (record is null) return null;
        var copy = Activator.CreateInstance(record.GetType())!;
        CopyFields(record, copy, map);
        return copy;
    }
}
