namespace GameUI;

using Engine;

public static class UISceneName
{
    public const string SCENE_MENU = "MenuScene";
    public const string SCENE_MENU3D_DAY = "zhuchengDayTime";
    public const string SCENE_MENU3D_NIGHT = "zhuchengNight";
    public const string SCENE_EMPTY = "EmptyScene";
    public const string SCENE_CG = "CGScene";
    public const string SCENE_BOSSSHOW = "BossShow";
    public const string SCENE_CHOOSE_CHARACTER = "xuanren";

    /// <summary>The main city by day from 8 to 19 o'clock of the device, else by night.</summary>
    public static string SCENE_MENU3D => Clock.Now.Hour is >= 8 and < 19 ? SCENE_MENU3D_DAY : SCENE_MENU3D_NIGHT;
}
