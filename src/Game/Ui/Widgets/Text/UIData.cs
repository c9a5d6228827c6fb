namespace GameUI;

using Engine;
using GameClient;

/// <summary>Colour tags, colours and sprite names that all screens share. A start tag is closed by <see cref="StrColorEnd"/>.</summary>
public static class UIData
{
    public const string StrColorEnd = "</color>";

    // Dark tones read on paper, bright ones on dark grounds.
    public const string StrColorBisque = "<color=\"#FFE4C4\">";
    public const string StrColorRed = "<color=\"#FF0000\">";
    public const string StrColorGreen = "<color=\"#00FF00\">";
    public const string StrColorOrange = "<color=\"#FF5000\">";
    public const string StrColorGray = "<color=\"#707070\">";
    public const string StrColorSkyBlue = "<color=\"#00FFFF\">";
    public const string StrColorBrown = "<color=\"#4D3325\">";
    public const string StrColorLightBrown = "<color=\"#A97B52\">";
    public const string StrColorDarkRed = "<color=\"#E84138\">";
    public const string StrColorDarkGreen = "<color=\"#00680F\">";
    public const string StrColorBrightGreen = "<color=\"#359040\">";
    public const string StrColorDiamondRed = "<color=\"#D24B5AFF\">";
    public const string StrColorDkBrown = "<color=\"#7C3F13\">";
    public const string StrColorDkGreen = "<color=\"#005B22\">";
    public const string StrColorDkPurple = "<color=\"#B800F9\">";
    public const string StrColorDkBlue = "<color=\"#29566E\">";
    public const string StrColorLightGreen = "<color=\"#5DC40D\">";
    public const string StrColorLightBlue = "<color=\"#00B5FF\">";
    public const string StrColorLightRed = "<color=\"#FF7252\">";
    public const string StrColorWhite = "<color=\"#FFFFFF\">";

    /// <summary>Followed by the grade of a rune stone; 0 is one that the player doesn't have.</summary>
    public const string RuneStoneFrameName = "Frame_FG_RuneStone_";

    public static readonly Color
        BlueFont1 = new(0.2f, 0.38f, 0.48f), BlueFont4 = new(0.08f, 0.3f, 0.47f), Red1 = new(0.67f, 0.19f, 0.18f), White = Color.White,
        Gray = new(0.2f, 0.2f, 0.2f), GrayAlpha = new(0.2f, 0.2f, 0.2f, 0.5f), mInvisible = Color.Clear,
        GreyForPlus = Color.FromBytes(254, 244, 235), BisqueForPlus = Color.FromBytes(255, 228, 196),
        CyanForLight = Color.FromBytes(0, 255, 255), BisqueForLight = Color.FromBytes(255, 194, 36),
        DarkRedForText = Color.FromBytes(184, 91, 66), ComBrown = Color.FromBytes(77, 51, 37), ComLightBrown = Color.FromBytes(197, 180, 155),
        ComDarkGreen = Color.FromBytes(0, 104, 15), ComLightGreen = Color.FromBytes(141, 255, 49), ComGreen = Color.FromBytes(0, 255, 0),
        ComDarkRed = Color.FromBytes(232, 65, 56);

    /// <summary>The picture of a currency.</summary>
    public static string GetIconName(ItemType type) => type switch
    {
        ItemType.Gem => "Icon_UI_Diamond",
        ItemType.Score => "Icon_UI_Score",
        ItemType.TalentLock => "Icon_UI_Talent_Lock",
        ItemType.SoulStuff => "Icon_UI_SoulStonePowder",
        _ => "Icon_UI_Coin",
    };

    /// <summary>The sprite of the dot that shows how full a server is.</summary>
    public static string GetServerStateTag(ServerState state) => state switch
    {
        ServerState.Full => "Icon_UI_Point_Red",
        ServerState.Repairing => "Icon_UI_Point_Grey",
        _ => "Icon_UI_Point_Green",
    };

    public static Color GradeColor(int rating) => rating switch
    {
        1 => new(0.5f, 0.5f, 0.5f),
        2 => Color.Green,
        3 => Color.Blue,
        4 => new(1, 135 / 255f, 1),
        5 => new(1, 190 / 255f, 115 / 255f),
        6 => Color.Red,
        _ => Color.Black,
    };

    /// <param name="color">Hexadecimal digits.</param>
    public static string ColorText(string text, string color) => $"<color=\"#{color}\">{text}{StrColorEnd}";
    public static string ColorText(string text, Color color) => ColorText(text, Get16Color(color));

    /// <summary>How a figure stands out in a sentence.</summary>
    public static string InDarkGreen(object value) => $"{StrColorDarkGreen}{value}{StrColorEnd}";

    /// <summary>Red, green and blue as six digits, each rounded down; the opacity is left out.</summary>
    public static string Get16Color(Color color)
    {
        return $"{Byte(color.R):X2}{Byte(color.G):X2}{Byte(color.B):X2}";

        static int Byte(float channel) => (int)(Math.Clamp(channel, 0, 1) * 255);
    }
}
