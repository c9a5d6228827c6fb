namespace Engine;

using System.Runtime.InteropServices;

/// <summary>Two volumes that touch, seen from one of them.</summary>
/// <param name="Own">The volume through which the listener is touched.</param>
public readonly record struct Contact(Volume Own, Volume Other)
{
    /// <summary>The body that the other volume belongs to, if any.</summary>
    public Body? Body => Other.Body;
}

/// <summary>
/// For components on the object of a volume, or on the object of its body: another volume came in. At least one of the two is
/// a trigger; both sides are told, at the physics step. A volume that is switched on around another reports it as come in;
/// one that is switched off or destroyed just stops being there, without a farewell.
/// </summary>
public interface IContactEnter { void OnContactEnter(Contact contact); }

/// <summary>At every physics step while they touch, from the one after the first.</summary>
public interface IContactStay { void OnContactStay(Contact contact); }

public interface IContactExit { void OnContactExit(Contact contact); }

/// <summary>Works out which volumes touch, once per physics step, and tells the components on both sides.</summary>
internal static class Contacts
{
    private enum Change { Enter, Stay, Exit, Gone }

    private static readonly List<Volume> volumes = [];
    private static readonly Dictionary<(Volume, Volume), (int step, int switches)> touching = [];
    private static readonly List<(Volume a, Volume b, Change change)> news = [];
    private static readonly int[] partners = Partners();
    private static int step;

    internal static ReadOnlySpan<Volume> Volumes => CollectionsMarshal.AsSpan(volumes);

    internal static void Add(Volume v)
    {
        volumes.Add(v);
        v.switches++;
    }

    internal static void Remove(Volume v) => volumes.Remove(v);

    /// <summary>Ground, marks to choose a target by and the city's buildings are there for rays only, and skills don't touch each other.</summary>
    private static int[] Partners()
    {
        var masks = new int[32];
        int forRays = LayerNames.Mask("t4m", "landLine", "enemySelect", "13_MenuBGScene"), skill = LayerNames.Find("skill");
        for (int layer = 0; layer < 32; layer++) masks[layer] = (forRays >> layer & 1) != 0 ? 0 : ~forRays;
        masks[skill] &= ~(1 << skill);
        return masks;
    }

    internal static void Step()
    {
        step++;
        Find();
        foreach (var (pair, seen) in touching)
            if (seen.step != step) news.Add((pair.Item1, pair.Item2, seen.switches == Switches(pair.Item1, pair.Item2) ? Change.Exit : Change.Gone));
        foreach (var (a, b, change) in news)
        {
            if (change >= Change.Exit) touching.Remove((a, b));
            // Those told before may have switched off or destroyed others.
            if (change == Change.Gone || !IsThere(a) || !IsThere(b)) continue;
            Tell(a, b, change);
            Tell(b, a, change);
        }
        news.Clear();
    }

    /// <summary>Differs as soon as one of the two was switched on anew: then they meet for the first time again.</summary>
    private static int Switches(Volume a, Volume b) => a.switches + b.switches;

    private static bool IsThere(Volume v) => v.Exists() && v.IsEnabled && v.Host.ActiveInTree;

    private static void Find()
    {
        var all = Volumes;
        foreach (var v in all)
            if (partners[v.Host.Layer] != 0) v.now = v.Shape;
        for (int i = 0; i < all.Length; i++)
        {
            var a = all[i];
            int mask = partners[a.Host.Layer];
            if (!a.trigger || mask == 0) continue;
            for (int k = 0; k < all.Length; k++)
            {
                var b = all[k];
                // Two triggers meet once, through the first of them.
                if (k == i || b.trigger && k < i || (mask >> b.Host.Layer & 1) == 0 || !Shape.Touch(a.now, b.now)) continue;
                if (a.Body is { } body && body == b.Body) continue;
                ref var seen = ref CollectionsMarshal.GetValueRefOrAddDefault(touching, (a, b), out bool known);
                news.Add((a, b, known && seen.switches == Switches(a, b) ? Change.Stay : Change.Enter));
                seen = (step, Switches(a, b));
            }
        }
    }

    private static void Tell(Volume own, Volume other, Change change)
    {
        if (change == Change.Stay && !HearsOfStays(own)) return;
        var contact = new Contact(own, other);
        Tell(own.Host, contact, change);
        if (own.Body is { } body && body.Host != own.Host) Tell(body.Host, contact, change);
    }

    /// <summary>Hardly anybody does, and fighters stand in the segments of their road all the time.</summary>
    private static bool HearsOfStays(Volume v)
    {
        for (var o = v.Host; o is not null; o = o.Parent)
            if ((o.callbacks & CallbackKinds.Stay) != 0) return true;
        return false;
    }

    private static void Tell(SceneObject o, in Contact contact, Change change)
    {
        for (int i = 0; i < o.components.Count; i++)
        {
            var c = o.components[i];
            try
            {
                switch (change)
                {
                    case Change.Enter: (c as IContactEnter)?.OnContactEnter(contact); break;
                    case Change.Stay: (c as IContactStay)?.OnContactStay(contact); break;
                    default: (c as IContactExit)?.OnContactExit(contact); break;
                }
            }
            catch (Exception e) { Log.Exception(e, c); }
        }
    }

    internal static void Reset()
    {
        volumes.Clear();
        touching.Clear();
        news.Clear();
    }
}
