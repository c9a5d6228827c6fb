namespace GameUI;

/// <summary>The confirm box. Questions wait in one queue and are shown one after another.</summary>
public class NoticeTip
{
    private static List<NoticeTipData>? tipDatas;

    public static List<NoticeTipData> TipDatas => tipDatas ??= [];

    public static void Show(NoticeTipData data) => TipDatas.Add(data);
}
