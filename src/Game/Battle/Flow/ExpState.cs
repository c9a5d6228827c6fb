namespace GameClient;

/// <summary>A level as it was at one moment, for the bars that show what a battle brought.</summary>
public struct ExpState
{
    public int Level;
    public long Exp;
    public long NowLevelExp;
    public long NowLevelMaxExp;

    public void Reset() => this = new ExpState { Level = 1 };
}
