using System.Globalization;

/// <summary>Counts as texts.</summary>
public static class CommonUtil
{
    public static string GetAbbreviatedNumber(int number) => Abbreviate(number, 10000);
    public static string GetAbbreviatedNumber(long number) => Abbreviate(number, 100000);

    private static string Abbreviate(long number, int limit) =>
        number < limit ? number.ToString("#,0", CultureInfo.InvariantCulture) : $"{number / 10000}万";
}
