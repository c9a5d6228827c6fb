namespace GameUI;

/// <summary>The heroes that the player has; for now the page of one of them, who stands among the others.</summary>
public static class HeroListBoard
{
    public static void Show() => Show(0);

    public static void Show(int index)
    {
        if (UI.Dialog.CurrentMenu != UIType.Menu_Character) CharacterBoard.Show(null, 0, false);
    }
}
