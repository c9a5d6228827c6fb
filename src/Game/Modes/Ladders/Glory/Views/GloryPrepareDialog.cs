/*
 * Counts up for a random while each time it is activated, then fetches an opponent and starts the
 * fight. It hides itself when the start has been answered, whether it worked or not, or when no
 * opponent came.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Covers the board while an opponent is looked for, and starts the fight.</summary>
public class GloryPrepareDialog : Component
{
    public Text Time;
    public Image imgOwnGrade;
    [State] private float time, lastTime;

    protected override void OnEnabled()
    {
        time = 1;
        lastTime = Dice.Range(2, 6);
        imgOwnGrade.Show(Client.Glory.CurrentGloryData.Icon);
    }

    protected override void OnFrame()
    {
        // Once the end is passed, this stops the count, so the request below is sent once per
        // activation.
        if (time >= lastTime) return;
        time += Clock.Delta;
        Time.Value = CommonUtil.GetSimpleFormatTime(time);
        if (time >= lastTime) Client.Glory.RefreshEnemy(isFound =>
        {
            if (isFound && this.Exists()) Client.Glory.GloryInfo.StartGame(_ => Hide());
            else Hide();
        });
    }

    private void Hide()
    {
        if (this.Exists()) Host.Active = false;
    }
}
