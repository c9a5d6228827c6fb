using Engine;

/// <summary>The scene's markers for aiming; passes what a skill button does on to the one in use.</summary>
public class SkillRune : Singleton<SkillRune>
{
    private const float AssistSector = 10, AssistLine = 5;

    public RuneBase circle, fixCircle, sector, line;

    [State] public RuneBase? currentRuneBase;

    /// <summary>The finger has left the button. Kept here too, since it may do so before a marker is chosen.</summary>
    [State] private bool isOut;

    /// <summary>Called in every frame while a button is held; the marker appears once the finger has left it.</summary>
    public void ShowRune(SkillRuneInfo runeInfo, bool isAssistHero, bool isLeft, Hero character)
    {
        if (runeInfo.runeType == SkillRuneType.None) return;
        var (marker, size) = runeInfo.runeType switch
        {
            SkillRuneType.Sector => (sector, isAssistHero ? AssistSector : runeInfo.reachRadius),
            SkillRuneType.Line => (line, isAssistHero ? AssistLine : runeInfo.reachRadius),
            SkillRuneType.Fixed => (fixCircle, runeInfo.reachRadius),
            _ => (circle, runeInfo.reachRadius),
        };
        if (isAssistHero) marker = circle;
        if (currentRuneBase != marker) currentRuneBase?.OnRuneIn();
        currentRuneBase = marker;
        if (!isOut) return;
        marker.OnRuneOut();
        if (!marker.Host.Active) marker.Show(runeInfo, size, character);
    }

    /// <summary>Casts at the point aimed at; false if it was not handed to the hero.</summary>
    public bool ReleaseSkill(int skillIndex) => currentRuneBase?.ReleaseSkill(skillIndex) == true;

    public void OnRuneIn()
    {
        isOut = false;
        currentRuneBase?.OnRuneIn();
    }

    public void OnRuneOut() => isOut = true;

    public void Hide() => currentRuneBase?.Hide();
}
