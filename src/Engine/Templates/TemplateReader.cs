/*
 * Turns the XML of a template into a tree of SceneObjects with their components. Read starts Build
 * at the root; Build either makes a plain object through BuildPlain or first builds the template
 * or kit part that the element stands for and then applies the element's own attributes, children
 * and extras to it. A Context goes along to tell which file is being read, who uses it and with
 * what arguments. Field values and names are handed to references during the build and resolved
 * once the whole tree stands. Mistakes in a template are mostly reported with their place, and
 * reading goes on.
 */
namespace Engine;

using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

/// <summary>Builds one template from its XML. Kit parts are put in where they are used; their names stay their own.</summary>
internal sealed partial class TemplateReader(string path)
{
    /// <summary>Names are looked up only among elements written in the same place.</summary>
    internal sealed class Scope(string file)
    {
        internal string File => file;
    }

    /// <summary>The file being read and, inside a kit part, who uses it and with what.</summary>
    private sealed class Context(Scope scope, string file)
    {
        internal Scope Scope => scope;
        internal string File => file;
        internal XElement? User;
        internal Context? UserContext;
        /// <summary>
        /// The user's own attribute dictionary, its placeholders already replaced.
        /// </summary>
        internal Dictionary<string, string> Arguments = [];
        /// <summary>
        /// Arguments that placeholders in this file ask for. Build takes them out of the user's
        /// attributes, or they would be applied as fields as well.
        /// </summary>
        internal HashSet<string> Used = [];
        /// <summary>
        /// Tells Build that the part has placed the user's children itself.
        /// </summary>
        internal bool SlotMet;
    }

    private readonly TemplateReferences references = new(path);
    private readonly TemplatePlacement placement = new();

    internal SceneObject Read(XElement root)
    {
        var top = Build(root, new Context(new Scope(path), path), null);
        // Comes after Build, so it replaces a name written on the root: "UI/Menu/Shop" gives
        // "Shop", and a path without a slash is taken whole.
        top.Name = path[(path.LastIndexOf('/') + 1)..];
        references.Resolve(top);
        MarkTemplate(top);
        return top;
    }

    private static void MarkTemplate(SceneObject o)
    {
        o.IsTemplate = true;
        foreach (var child in o.children) MarkTemplate(child);
    }

    /// <summary>Where something is written, for messages.</summary>
    internal readonly record struct Place(string File, XElement Element)
    {
        public override string ToString() => $"{File}.xml:{((IXmlLineInfo)Element).LineNumber}";
    }

    private static Place Where(XElement e, Context c) => new(c.File, e);

    private SceneObject Build(XElement e, Context context, SceneObject? parent)
    {
        var attributes = Attributes(e, context);
        var name = e.Name.LocalName;
        bool isLike = attributes.Remove("like", out var like);
        // An element named like a kit part stands for that part, except inside the part's own
        // file: there the root may bear the same name and must mean the class, or Build would call
        // itself without end.
        if (!isLike && Templates.Source("kit/" + name) is not null && context.File != "kit/" + name) like = "kit/" + name;

        if (like is null) return BuildPlain(e, name, attributes, context, parent);

        var source = Templates.Source(like);
        if (source is null)
        {
            Templates.Report($"{Where(e, context)}: there is no template {like}");
            // A bare object stands in, without the element's attributes and children, so that the
            // rest of the tree can still be built.
            return new SceneObject(name, parent);
        }
        // With "like" the other template shares the names of its user; a kit part gets a Scope of
        // its own, so equal names in two uses don't meet.
        var part = new Context(isLike ? context.Scope : new Scope(like), like) { User = e, UserContext = context, Arguments = attributes };
        var o = Build(source, part, parent);
        foreach (var used in part.Used) attributes.Remove(used);

        // A snapshot from before anything is added here, since Extras matches "with." elements
        // against what the part brought along.
        var before = o.components.ToList();
        if (isLike && FindClass(name, e, context) is { } own && !o.components.Exists(own.IsInstanceOfType))
        {
            var made = (Component)Activator.CreateInstance(own)!;
            Lifecycle.Attach(made, o, 0);
            // First place matters: "on" switches components[0], and Apply gives an attribute to
            // the first component with such a field, so the element's own class goes before the
            // inherited ones.
            o.components.Insert(0, made);
            references.Made(made, context.Scope);
        }
        Apply(attributes, o, e, context);
        if (!part.SlotMet) Children(e, context, o);
        Extras(e, context, o, before);
        return o;
    }

    private SceneObject BuildPlain(XElement e, string name, Dictionary<string, string> attributes, Context context, SceneObject? parent)
    {
        var o = new SceneObject(name, parent);
        // Set before Apply, so that a written layer replaces the parent's.
        if (parent is not null) o.Layer = parent.Layer;
        var type = FindClass(name, e, context);
        // The rectangle must exist before Apply, because placement reads "at" and "rot"
        // differently for objects that have one.
        if (parent?.Rect is not null || type?.IsDefined(typeof(UiElementAttribute), true) == true || context.File.StartsWith("UI/")
            || context.File.StartsWith("kit/"))
            o.AddRect();
        if (type is not null) Make(type, o, context);
        Apply(attributes, o, e, context);
        foreach (var child in e.Elements())
        {
            // With nothing inherited to match, each "with." here adds a new component.
            if (IsExtra(child)) Extra(child, context, o, [], []);
            else if (child.Name == "slot") Slot(context, o);
            else Build(child, context, o);
        }
        return o;
    }

    /// <summary>Puts what the user of a kit part wrote inside it in the place that the part keeps for it.</summary>
    private void Slot(Context context, SceneObject into)
    {
        context.SlotMet = true;
        // Read in the user's context, so names and placeholders belong to the file where the
        // content is written. A slot inside that content passes on what the user's own user wrote.
        if (context.User is not null) Children(context.User, context.UserContext!, into);
    }

    private void Children(XElement e, Context context, SceneObject into)
    {
        foreach (var child in e.Elements())
        {
            // Extras belong to the root of the part, where Build applies them, and not to the
            // object that holds the slot.
            if (IsExtra(child)) continue;
            if (child.Name == "slot") Slot(context, into);
            else Build(child, context, into);
        }
    }

    private static bool IsExtra(XElement e) => e.Name.LocalName.StartsWith("with.") || e.Name.LocalName.StartsWith("add.");

    private void Extras(XElement e, Context context, SceneObject o, List<Component> inherited)
    {
        var met = new Dictionary<Type, int>();
        foreach (var child in e.Elements().Where(IsExtra)) Extra(child, context, o, inherited, met);
    }

    private void Extra(XElement e, Context context, SceneObject o, List<Component> inherited, Dictionary<Type, int> met)
    {
        var name = e.Name.LocalName;
        if (name.StartsWith("add."))
        {
            var owner = o.components.Find(c => FieldPlan.Find(c.GetType(), name[4..]) is not null);
            if (owner is null) Templates.Report($"{Where(e, context)}: nothing on {o.Name} has a list {name[4..]}");
            else AddRecord(e, owner, context);
            return;
        }
        if (FindClass(name[5..], e, context) is not { } type) return;
        // The nth "with." of a class changes the nth inherited component of exactly that class,
        // and one beyond them adds a new component. With two inherited, the third makes another.
        int nth = met.GetValueOrDefault(type);
        met[type] = nth + 1;
        var component = inherited.Where(c => c.GetType() == type).ElementAtOrDefault(nth) ?? Make(type, o, context);
        foreach (var (key, value) in Attributes(e, context))
        {
            if (key == "on") component.isEnabled = value != "false";
            else Set(component, component, key, value, e, context);
        }
        foreach (var record in e.Elements()) AddRecord(record, component, context);
    }

    private Component Make(Type type, SceneObject o, Context context)
    {
        var made = o.Add((Component)Activator.CreateInstance(type)!);
        references.Made(made, context.Scope);
        return made;
    }

    /// <summary>None for a bare object.</summary>
    private static Type? FindClass(string name, XElement e, Context context)
    {
        if (name == "Node") return null;
        try
        {
            if (ComponentTypes.Find(name) is { } type) return type;
            Templates.Report($"{Where(e, context)}: no kit part or component class is called {name}");
        }
        catch (FormatException x) { Templates.Report($"{Where(e, context)}: {x.Message}"); }
        return null;
    }

    /// <summary>The attributes that count now, with the arguments of the kit part put in.</summary>
    private static Dictionary<string, string> Attributes(XElement e, Context context)
    {
        var found = new Dictionary<string, string>();
        foreach (var a in e.Attributes())
        {
            var name = a.Name.LocalName;
            if (name.StartsWith("tv."))
            {
                // An argument that only television uses is no mistake in the other layout.
                foreach (Match argument in Placeholder().Matches(a.Value)) context.Used.Add(argument.Groups[1].Value);
                if (!Templates.TvMode) continue;
                // From here "tv.size" counts as "size". The later entry overwrites the earlier, so
                // it wins over a plain "size" written before it.
                name = name[3..];
            }
            found[name] = !a.Value.Contains('{') ? a.Value : Placeholder().Replace(a.Value, m =>
            {
                // With w given as 30, "{w=20} 40" becomes "30 40"; without it the default makes
                // "20 40". A missing argument without a default leaves nothing in its place.
                var key = m.Groups[1].Value;
                context.Used.Add(key);
                return context.Arguments.TryGetValue(key, out var given) ? given : m.Groups[2].Value;
            });
        }
        return found;
    }

    [GeneratedRegex(@"\{(\w+)(?:=([^}]*))?\}")]
    private static partial Regex Placeholder();

    private void Apply(Dictionary<string, string> attributes, SceneObject o, XElement e, Context context)
    {
        placement.Apply(attributes, o, problem => Templates.Report($"{Where(e, context)}: {problem}"));
        foreach (var (key, value) in attributes)
        {
            if (key == "name")
            {
                // The first name becomes the object's own, and the object can be referred to by
                // each of them: "Title Header" is called Title and found under both.
                var names = value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                if (names.Length == 0) continue;
                o.Name = names[0];
                foreach (var name in names) references.Named(o, context.Scope, name);
                continue;
            }
            if (key == "on")
            {
                if (o.components.Count > 0) o.components[0].isEnabled = value != "false";
                continue;
            }
            // Placement has dealt with these above; going on would report them as unknown fields.
            if (TemplatePlacement.Knows(key)) continue;
            // For "attack.damage" the component is sought by its field attack; Set then follows
            // the rest of the key.
            int dot = key.IndexOf('.');
            var field = dot < 0 ? key : key[..dot];
            var taker = o.components.Find(c => FieldPlan.Find(c.GetType(), field) is not null);
            if (taker is null) Templates.Report($"{Where(e, context)}: nothing on <{e.Name}> takes {key}");
            else Set(taker, taker, key, value, e, context);
        }
    }

    /// <summary>
    /// Target moves down into records with each dot, while owner stays the component that holds
    /// them.
    /// </summary>
    private void Set(object target, Component owner, string key, string value, XElement e, Context context)
    {
        int dot = key.IndexOf('.');
        var plan = FieldPlan.Find(target.GetType(), dot < 0 ? key : key[..dot]);
        if (plan is null)
        {
            Templates.Report($"{Where(e, context)}: {target.GetType().Name} has no field {key}");
            return;
        }
        if (dot >= 0)
        {
            var record = plan.Field.GetValue(target) ?? Activator.CreateInstance(plan.Type)!;
            Set(record, owner, key[(dot + 1)..], value, e, context);
            // Written back because the record may be new or, for a struct, a boxed copy that the
            // field doesn't see.
            plan.Field.SetValue(target, record);
            return;
        }
        references.Set(new(target, owner, plan, value, context.Scope, Where(e, context)));
    }

    private void AddRecord(XElement e, Component owner, Context context)
    {
        var name = e.Name.LocalName;
        var plan = name.StartsWith("add.") ? FieldPlan.Find(owner.GetType(), name[4..]) : null;
        // Also true when plan is null, so a child without "add." or with an unknown list name is
        // reported here.
        if (plan?.What != FieldPlan.Kind.ListOfRecords)
        {
            Templates.Report($"{Where(e, context)}: {owner.GetType().Name} has no list of records {name}");
            return;
        }
        var record = Activator.CreateInstance(plan.Type)!;
        foreach (var (key, value) in Attributes(e, context)) Set(record, owner, key, value, e, context);
        references.Add(owner, plan, record);
    }
}
