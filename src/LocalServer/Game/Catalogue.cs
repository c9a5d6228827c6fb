namespace LocalServer.Game;

using System.Reflection;

/// <summary>The modules that a server has, and their routes.</summary>
internal sealed class Catalogue
{
    public static readonly Catalogue Own = new(typeof(Module).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Module)) && !type.IsAbstract));

    public Catalogue(IEnumerable<Type> modules)
    {
        Modules = [.. modules.OrderBy(type => type.Name, StringComparer.Ordinal)];
        Routes = Modules.SelectMany(RoutesOf).ToDictionary(route => route.Name);
    }

    /// <summary>By name, which is the order in which their hooks run.</summary>
    public IReadOnlyList<Type> Modules { get; }

    public IReadOnlyDictionary<string, Route> Routes { get; }

    private static IEnumerable<Route> RoutesOf(Type module) =>
        from method in module.GetMethods(BindingFlags.Public | BindingFlags.Instance)
        where method.GetParameters().FirstOrDefault()?.ParameterType == typeof(Player) && method.GetBaseDefinition().DeclaringType != typeof(Module)
        select new Route(module, method);
}
