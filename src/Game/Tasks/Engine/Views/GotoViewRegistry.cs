namespace GameUI;

using System.Reflection;

/// <summary>Screens by the name of their class, as far as they open without arguments.</summary>
public static class GotoViewRegistry
{
    public static Action? Find(string name) =>
        BaseUIInfo.ScreenClasses.FirstOrDefault(screen => screen.Name == name)
            ?.GetMethod("Show", BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly, [])?.CreateDelegate<Action>();
}
