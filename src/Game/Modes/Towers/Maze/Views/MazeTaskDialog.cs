/*
 * Lists the tasks of the maze tower, and opens only if the tower's function is unlocked. SetData
 * and ResumeUI both refill the list through UpdateTask, sorted by task ID, but only the first
 * animates it.
 */
namespace GameUI;

using GameClient;

/// <summary>The tasks of the tower.</summary>
public class MazeTaskDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MazeTask, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/MazeChallenge/MazeTaskDialog"]);

    public LoopListContent looplistDaily;

    public static void Show()
    {
        if (Client.Maze.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<MazeTaskDialog>(ThisInfo);
    }

    public override void SetData() => UpdateTask(isAnimated: true);

    /// <summary>This follows the rewards of a claim.</summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        UpdateTask(isAnimated: false);
    }

    private void UpdateTask(bool isAnimated)
    {
        // Read before the refill, so that the callback can return the list to where the player had
        // scrolled.
        var dialyBarValue = looplistDaily.BarValue;
        looplistDaily.setData([.. Client.Task.GetDisplayTask(TaskMode.MazeTower).OrderBy(task => task.Data.ID)], isAnimated,
            () => looplistDaily.BarValue = dialyBarValue);
    }
}
