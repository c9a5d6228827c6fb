/*
 * Maps a colour name from an enum to the engine's colour value; Gray and Grey are separate members
 * with one result, and a number outside the enum gives Color.Clear.
 */
using Engine;

public enum ColorEnum { Black, Blue, Cyan, Gray, Green, Grey, Magenta, Red, White, Yellow }

public static class ColorEx
{
    public static Color GetColorByEnum(ColorEnum color) => color switch
    {
        ColorEnum.Black => Color.Black,
        ColorEnum.Blue => Color.Blue,
        ColorEnum.Cyan => Color.Cyan,
        ColorEnum.Gray or ColorEnum.Grey => Color.Grey,
        ColorEnum.Green => Color.Green,
        ColorEnum.Magenta => Color.Magenta,
        ColorEnum.Red => Color.Red,
        ColorEnum.White => Color.White,
        ColorEnum.Yellow => Color.Yellow,
        _ => Color.Clear,
    };
}
