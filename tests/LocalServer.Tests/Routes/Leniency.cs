namespace Tests.Routes;

internal static class Leniency
{
    public static bool Covers(string route, string parameter, Flaw flaw) => false;
    public static bool IsKeptAsSent(string path) => false;
}
