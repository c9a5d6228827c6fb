/*
 * Gathers small independent helpers: colours by enum, setters that report a change, and folder
 * creation. The setters write through a ref and return true only when the value differed, so a
 * caller can skip work after false.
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

/// <summary>Setters that tell whether anything changed.</summary>
public static class SetPropertyUtilityExt
{
    public static bool SetColor(ref Color currentValue, Color newValue)
    {
        if (currentValue == newValue) return false;
        currentValue = newValue;
        return true;
    }

    public static bool SetClass<T>(ref T? currentValue, T? newValue) where T : class
    {
        // The static Equals copes with null on either side and honours an overridden Equals, so an
        // equal but distinct object is not stored and the old reference stays.
        if (Equals(currentValue, newValue)) return false;
        currentValue = newValue;
        return true;
    }
}

[ClosedToScripts]
public static class DirUtil
{
    /// <summary>Makes every folder of a path; one without "/" names none.</summary>
    public static void CreateDir(string path)
    {
        if (path.Contains('/')) Directory.CreateDirectory(path);
    }

    /// <summary>
    /// Cuts at the last "/": "a/b/c.txt" asks for "a/b". The path must contain a slash.
    /// </summary>
    public static void CreateDirForFile(string file) => CreateDir(file[..file.LastIndexOf('/')]);
}
