namespace GameUI;

public class ChooseHeroBoard
{
    public static void Show(bool isGuide) { }
}
