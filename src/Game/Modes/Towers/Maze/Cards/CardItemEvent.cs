namespace GameUI;

using GameClient;

public static class MazeCardFactory
{
    /// <summary>A card that lies face down has the event of what it hides.</summary>
    public static CardItemEvent CreateCardItemEvent(int type) => Math.Abs(type) switch
    {
        MazeCard.MonsterCode => new MonsterCardItemEvent(),
        MazeCard.ChestCode => new RewardCardItemEvent(),
        MazeCard.BossCode => new BossCardItemEvent(),
        _ => new CardItemEvent(),
    };
}

/// <summary>What happens when the player steps towards a card that lies face up. This one lets him pass.</summary>
public class CardItemEvent
{
    /// <param name="onDone">Whether he may step on it; with false he stays where he is, and chooses again.</param>
    public virtual void SelectedFinished(Action<bool> onDone, MazeCard card)
    {
        TextTip.Show("前进！");
        onDone(true);
    }

    /// <summary>He has fled from it, or left the floor.</summary>
    public virtual void Cancel() { }
}

public class RewardCardItemEvent : CardItemEvent
{
    public override void SelectedFinished(Action<bool> onDone, MazeCard card) => Client.Maze.GetMazeBoxInfo(card.BoxId, (isKnown, isOpened) =>
    {
        if (isKnown && !isOpened)
        {
            Open(card.BoxId, onDone);
            return;
        }
        if (isKnown) TextTip.Show("宝箱已经领取过啦！");
        onDone(isKnown);
    });

    private static void Open(int boxId, Action<bool> onDone) => Client.Maze.GetMazeReward(boxId, (success, lines) =>
    {
        if (success) GetItemDialog.Show("镇妖塔奖励", lines, () => onDone(true), "发现宝藏！");
        else onDone(false);
    });
}

public class MonsterCardItemEvent : CardItemEvent
{
    protected MazeCard Card;
    private Action<bool> OnDone;

    public override void SelectedFinished(Action<bool> onDone, MazeCard card)
    {
        if (card.IsFightOrRewarded)
        {
            TextTip.Show("小妖已被打跑！");
            onDone(true);
            return;
        }
        Card = card;
        OnDone = onDone;
        Listen();
        Client.Maze.CurMazeInfo.FightMonster();
    }

    protected void Listen()
    {
        Cancel();
        Client.EventMgr.AddListener(EventEnum.Game_Maze_Fight, OnEvent);
    }

    public override void Cancel() => Client.EventMgr.RemoveListener(EventEnum.Game_Maze_Fight, OnEvent);

    /// <param name="args">The map, whether it was the boss, and whether the fight was won.</param>
    protected virtual void OnEvent(EventEnum type, object?[] args)
    {
        Cancel();
        if (args is [_, _, true]) MazeWinDialog.Show(StepOn);
    }

    private void StepOn()
    {
        UI.Dialog.CloseIfOnTop(UIType.Menu_MazePlay);
        Client.Maze.SetMazeMonsterInfo(Card.CurrentWave, isSaved =>
        {
            if (isSaved) TextTip.Show("打败拦路小妖！");
            OnDone(isSaved);
        });
    }
}

/// <summary>Nobody steps on the boss's card: won or lost, his fight ends the floor.</summary>
public class BossCardItemEvent : MonsterCardItemEvent
{
    public override void SelectedFinished(Action<bool> onDone, MazeCard card)
    {
        Card = card;
        Client.Maze.CurMazeInfo.FightMazeBoss(hasBegun =>
        {
            if (hasBegun) Listen();
            else onDone(false);
        });
    }

    protected override void OnEvent(EventEnum type, object?[] args)
    {
        if (args is not [_, true, bool isWon]) return;
        Cancel();
        if (!isWon) return;
        Client.Game.GameWin(0, false, isTaken =>
        {
            if (isTaken) AdventureWinDialog.Show(Crack);
        });
    }

    private void Crack()
    {
        MazeChallengeBoard.Show(isResume: true);
        if (MazeChallengeBoard.instance is not { } board) return;
        board.CloseQuit();
        Card.FightBossEffect(board.Leave);
    }
}
