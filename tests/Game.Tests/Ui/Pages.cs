namespace Tests.Ui;

using System.Text;
using Engine;
using GameUI;

/// <summary>Screens with nothing on them but their background, of types that no screen of the game has.</summary>
public abstract class Page : DialogUI
{
    public static List<string> Story { get; } = [];

    private protected static BaseUIInfo Describe<T>(UIType type, params string[] under) =>
        new(type, [.. under, "UI/Test/" + typeof(T).Name], type.ToString().StartsWith("Menu_", StringComparison.Ordinal) ? 0 : -1);

    public string? argument;
    public override void SetData() => Story.Add($"{GetType().Name}({argument})");

    /// <summary>The depth of the canvas on which a screen stands, and whether it is on top.</summary>
    public override string ToString() => $"{GetType().Name}@{Host.Parent!.Name} {State}";
}

public class Home : Page { public static readonly BaseUIInfo ThisInfo = Describe<Home>(UIType.Menu_Adventure) with { IsInBottomStack = true }; }
public class Board : Page { public static readonly BaseUIInfo ThisInfo = Describe<Board>(UIType.Menu_AdventureLevel, UIItemName.DIALOG_BACKGROUND_NOCLICK); }
public class Detour : Page { public static readonly BaseUIInfo ThisInfo = Describe<Detour>(UIType.Menu_RaidVictory) with { IsChangeStack = true }; }
public class Question : Page { public static readonly BaseUIInfo ThisInfo = Describe<Question>(UIType.Dialog_HeroChose, UIItemName.DIALOG_BACKGROUND); }
public class Details : Page { public static readonly BaseUIInfo ThisInfo = Describe<Details>(UIType.Dialog_GoldContinue, UIItemName.DIALOG_BACKGROUND); }

/// <summary>Its own part is missing.</summary>
public class Torn : Page { public static readonly BaseUIInfo ThisInfo = Describe<Torn>(UIType.Menu_HomeMineBoard); }

/// <summary>Answers its closing by closing what lies under it.</summary>
public class Chained : Page
{
    public static readonly BaseUIInfo ThisInfo = Describe<Chained>(UIType.Dialog_GuildMember, UIItemName.DIALOG_BACKGROUND);

    public override void HideUI()
    {
        base.HideUI();
        UI.Dialog.CloseUI();
    }
}

/// <summary>The templates of the pages.</summary>
public sealed class PageFiles : AssetSource
{
    public override IEnumerable<string> Files => [];

    public override byte[]? Read(string file) =>
        file.StartsWith("UI/Test/", StringComparison.Ordinal) && !file.Contains(nameof(Torn))
            ? Encoding.UTF8.GetBytes($"<{Path.GetFileNameWithoutExtension(file)}/>")
            : null;
}
