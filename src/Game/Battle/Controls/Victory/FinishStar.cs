namespace GameUI;

using Engine;
using GameClient;

/// <summary>The stars of a victory pop up one by one, as many as it was worth, and then go to their places.</summary>
public class FinishStar : Component
{
    private const int Slides = 2;

    public StarTween[] boomStar = [];

    /// <summary>Shown at the end, when the caption steps aside by <see cref="offsetX"/>.</summary>
    public SceneObject[] stars = [];
    public SceneObject? starTip;
    public float offsetX;

    /// <summary>Real seconds between two stars, and until the end.</summary>
    public float starInterval = 0.25f, timeStep1 = 1;

    [State] private int starCount, starIndex;
    [State] private float curTime;

    protected override void OnEnabled() => Show(Client.Game.GameInfo.ClearRank);

    public void Show(int count)
    {
        starCount = Math.Min(count, boomStar.Length);
        starIndex = 0;
        curTime = 0;
        foreach (var star in boomStar) star.Host.Active = false;
        foreach (var star in stars) star.Active = false;
    }

    protected override void OnFrame()
    {
        curTime += Clock.RealDelta;
        if (starIndex < starCount)
        {
            if (curTime > starInterval * starIndex) boomStar[starIndex++].Host.Active = true;
        }
        else if (starIndex == starCount && curTime >= timeStep1) EndDisplayStar();
    }

    private void EndDisplayStar()
    {
        starIndex++;
        foreach (var star in boomStar.Take(starCount)) star.Step = Slides;
        foreach (var star in stars.Take(starCount)) star.Active = true;
        starTip?.LocalPosition = new(-offsetX, 0, 0);
    }
}
