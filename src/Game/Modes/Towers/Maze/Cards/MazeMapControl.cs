namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>The small map of a floor: the lines in sight as they lie, and behind them, paler and paler, how far it goes on.</summary>
public class MazeMapControl : Component
{
    private const float Margins = 40;

    public SceneObject mapPos;
    public SmallMapItem goSmallMapPrb;

    /// <summary>Rows in all, and those that show their cards.</summary>
    public int maxRow = 7, maxShowRaw = 3;

    public float offsetX = 46, offsetY = 55;

    /// <summary>How much paler each of the further rows is.</summary>
    public float changeFactor = 0.15f;

    public void SetData(int[,] maze, int currentLine)
    {
        var (rows, maxCol) = (Math.Min(maxRow, maze.GetLength(0) - currentLine), maze.GetLength(1));
        Host.Rect!.SizeOffset = Host.Rect.SizeOffset with { Y = Math.Max(1, rows) * offsetY + Margins };
        mapPos.ShowCopies(goSmallMapPrb, Enumerable.Range(0, rows * maxCol), (cell, number) =>
        {
            var (row, column) = Math.DivRem(number, maxCol);
            var (code, beyond) = (maze[currentLine + row, column], Math.Max(0, row - maxShowRaw + 1));
            cell.Host.LocalPosition = new Vector3(offsetX * (column - (maxCol - 1) / 2f), offsetY * row, 0);
            cell.SetData(beyond > 0 ? -Math.Abs(code) : code, 1 - changeFactor * beyond);
        });
    }
}

public class SmallMapItem : Component
{
    [Own] public Image icon;

    public void SetData(int type, float alpha)
    {
        icon.Sprite = MazeCard.PictureOf(type);
        icon.Color = Color.White.WithAlpha(type == 0 ? 0 : alpha);
    }
}
