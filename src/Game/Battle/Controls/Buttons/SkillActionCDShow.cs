namespace GameUI;

using Engine;

/// <summary>One rest that lies over several buttons at once.</summary>
public class SkillActionCDShow : Component
{
    public static SkillActionCDShow? instance => Newest.Of<SkillActionCDShow>();

    public Image[] actionCDTags = [];

    [State] private bool isCDing;
    [State] private float mCDTime, totalCDTime;

    protected override void OnEnabled() => OffCD();

    protected override void OnFrame()
    {
        if (!isCDing || mCDTime <= 0) return;
        mCDTime -= Clock.Delta;
        if (mCDTime > 0) Fill(mCDTime / totalCDTime);
        else OffCD();
    }

    /// <summary>Begins a rest unless one is running.</summary>
    public void ShowCD(float cdTime)
    {
        if (isCDing) return;
        mCDTime = totalCDTime = cdTime;
        ShowCD();
    }

    /// <summary>Covers the buttons until <see cref="OffCD()"/>.</summary>
    public void ShowCD()
    {
        isCDing = true;
        Fill(1);
    }

    /// <summary>A running rest begins anew, and ends after this time.</summary>
    public void OffCD(float cdTime)
    {
        if (isCDing) mCDTime = totalCDTime = cdTime;
    }

    public void OffCD()
    {
        isCDing = false;
        Fill(0);
    }

    private void Fill(float share)
    {
        foreach (var tag in actionCDTags) tag.FillAmount = share;
    }
}
