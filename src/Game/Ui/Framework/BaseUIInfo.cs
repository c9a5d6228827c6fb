namespace GameUI;

using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;

/// <summary>
/// What a layer must know of a screen before it exists. Each screen class keeps one in its static field <c>ThisInfo</c>.
/// </summary>
public sealed record BaseUIInfo
{
    private static readonly BaseUIInfo?[] BaseUIInfos = new BaseUIInfo?[Enum.GetValues<UIType>().Length];

    public UIType Type { get; }

    /// <summary>Paths of the parts, the lowest first. One of them carries the screen's own class.</summary>
    public IReadOnlyList<string> ItemNames { get; }

    /// <summary>Below 0 a dialog over the current menu, else a menu that starts an entry of the back stack.</summary>
    public int SortIndex { get; init; } = -1;

    /// <summary>The menu takes the place of the current entry of the back stack.</summary>
    public bool IsChangeStack { get; init; }

    /// <summary>Parts that aren't there yet are loaded in the background.</summary>
    public bool IsAsync { get; init; }

    /// <summary>The screen is kept when another one hides it. A step back releases it all the same.</summary>
    public bool IsNotCloseClear { get; init; }

    /// <summary>The menu becomes the only entry of the back stack.</summary>
    public bool IsInBottomStack { get; init; }

    /// <summary>For a window that comes by itself: it waits until others of its kind have been closed.</summary>
    public NewsTurn Turn { get; init; }

    public BaseUIInfo(UIType type, IReadOnlyList<string> names)
    {
        Type = type;
        ItemNames = names;
        BaseUIInfos[(int)type] ??= this;
    }

    public BaseUIInfo(UIType type, IReadOnlyList<string> names, int sort, bool changeStack = false, bool async = false) : this(type, names)
    {
        SortIndex = sort;
        IsChangeStack = changeStack;
        IsAsync = async;
    }

    /// <summary>A menu with the bars of the main screen.</summary>
    public static BaseUIInfo Menu(UIType type, string part, bool hasBorder = true, bool isNotCloseClear = false)
    {
        var ground = hasBorder ? UIItemName.MENU_BACKGROUND_NOCLICK : UIItemName.MENU_BACKGROUND_NOCLICK_NO_BORDER;
        return new(type, [ground, UIItemName.DIALOG_MAIN_TOP, UIItemName.DIALOG_MAIN_BOTTOM, part], 0) { IsNotCloseClear = isNotCloseClear };
    }

    /// <summary>The first descriptor made for a type; it is the one by which a step back opens the screen again.</summary>
    public static BaseUIInfo? Get(UIType type) => BaseUIInfos[(int)type];

    /// <summary>The descriptor that a screen class keeps.</summary>
    public static BaseUIInfo? Of(Type screen) =>
        screen.GetField("ThisInfo", BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly)?.GetValue(null) as BaseUIInfo;

    /// <summary>
    /// Makes the descriptors of all screen classes. A step back may need one whose class nobody has used yet, and the
    /// order must not depend on what the player opened first.
    /// </summary>
    public static IReadOnlyList<BaseUIInfo> RegisterAll()
    {
        foreach (var type in ScreenClasses) RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        return [.. BaseUIInfos.OfType<BaseUIInfo>()];
    }

    /// <summary>Every screen class of the game, in a fixed order.</summary>
    public static IEnumerable<Type> ScreenClasses =>
        typeof(BaseUIInfo).Assembly.GetTypes()
            .Where(t => t is { IsAbstract: false, ContainsGenericParameters: false } && t.IsAssignableTo(typeof(BaseUI)))
            .OrderBy(t => t.FullName, StringComparer.Ordinal);
}
