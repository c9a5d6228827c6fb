namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;
using NorPlugin.UI;

/// <summary>What a card is. These are not the codes of a floor's map.</summary>
public enum MazeType { Trap, NoWay, RewardBox, CantSee, Boss, Way, Monster }

/// <summary>A card of the maze. The grid keeps it in a pool, and gives it another cell again and again.</summary>
public class MazeCard : Component, IPointerClick
{
    public const int WallCode = 1, WayCode = 2, MonsterCode = 3, ChestCode = 4, TrapCode = 5, BossCode = 6;

    /// <summary>The small motions count this much for each frame, however long it took.</summary>
    internal const float FrameStep = 0.02f;

    private const string altasName = "UI_Atlas_Maze", imgName = "UI_Atlas_Maze_";
    private const float SecondsAfterTurning = 0.5f, WallShakeTime = 0.3f, WallShakeWidth = 15, CrackTime = 1.5f, BossShakeWidth = 5;

    public Image imgIcon;
    public SceneObject imgCleared, imgRewarded, BossEffect;
    public Particles BossWinEffect;
    public TweenScale tweenScale, twnFadeScale;
    public TweenAlpha twnFadeAlpha;
    public TweenPosition twnWallShack;
    public TweenRotation tweRotation;
    public Material FlowLightMat;
    [Own] public FocusItem focus;
    [Own] public CanvasGroup group;

    /// <summary>Degrees a second.</summary>
    public float RotateSpeed = 100;

    /// <summary>The light of the beaten boss's card over the seconds of its crack.</summary>
    public Curve curve = Curve.Linear();

    public event Action<MazeCard>? OnSelected;

    [State] public CardItemEvent itemEvent { get; private set; } = new();
    [State] public float FadeTime { get; private set; }

    /// <summary>The code of its cell; negative while it lies face down.</summary>
    [State] public int GetMazeTypeInt { get; private set; }

    /// <summary>Its column from 1, and its line from 0.</summary>
    [State] public int Index { get; private set; }
    [State] public int Row { get; private set; }

    /// <summary>The numbers by which the server knows a monster and a chest.</summary>
    [State] public int CurrentWave { get; private set; }
    [State] public int BoxId { get; private set; }

    /// <summary>The monster was beaten or the chest opened in an earlier run.</summary>
    [State] public bool IsFightOrRewarded { get; private set; }

    public MazeType GetMazeType => GetMazeTypeInt switch
    {
        0 or WallCode => MazeType.NoWay,
        WayCode => MazeType.Way,
        MonsterCode => MazeType.Monster,
        ChestCode => MazeType.RewardBox,
        TrapCode => MazeType.Trap,
        < 0 => MazeType.CantSee,
        _ => MazeType.Boss,
    };

    private static MazeChallenge Grid => MazeChallenge.instance!;

    /// <summary>All that lie face down look alike; code 0 has no picture.</summary>
    public static Sprite? PictureOf(int code) => code == 0 ? null : AtlasManager.GetSprite(altasName, imgName + (code < 0 ? "-1" : $"{code}"));

    public void SetData(int type, int index, int row)
    {
        GetMazeTypeInt = type;
        Index = index;
        Row = row;
        Host.Name = $"{row}-{index}";
        itemEvent = MazeCardFactory.CreateCardItemEvent(type);
        SetImage();
    }

    private void SetImage()
    {
        imgIcon.Sprite = PictureOf(GetMazeTypeInt);
        if (GetMazeTypeInt == 0) imgIcon.Color = default;
        BossEffect.Active = GetMazeType == MazeType.Boss && Row == Grid.CurrentLine;
    }

    /// <summary>As it was made, and hidden.</summary>
    public void ReSet()
    {
        foreach (var tween in (ReadOnlySpan<Tween>)[tweenScale, twnFadeScale, twnFadeAlpha, twnWallShack, tweRotation]) tween.IsEnabled = false;
        Host.LocalScale = Vector3.One;
        Host.LocalAngles = Vector3.Zero;
        imgIcon.Host.LocalScale = Vector3.One;
        imgIcon.Material = null;
        Host.Active = imgCleared.Active = imgRewarded.Active = IsFightOrRewarded = false;
        SetRaycast(false);
    }

    public void SetRaycast(bool isOn) => group.interactable = focus.IsEnabled = isOn;

    public void OnPointerClick(PointerEvent e)
    {
        if (!group.interactable) return;
        AudioController.Instance?.PlayUISfx(AudioName.Maze_SelectCard);
        OnSelected?.Invoke(this);
    }

    /// <summary>Gives a chest or a monster its number, and asks the server about it.</summary>
    public void CheckState()
    {
        // The card may stand for another cell by the time the answer comes.
        var asking = itemEvent;
        if (GetMazeType == MazeType.RewardBox)
        {
            BoxId = ++Grid.CurrentRewardIndex;
            Client.Maze.GetMazeBoxInfo(BoxId, (_, isOpened) =>
            {
                if (!this.Exists() || itemEvent != asking) return;
                imgRewarded.Active = IsFightOrRewarded = isOpened;
                imgIcon.Material = isOpened ? null : FlowLightMat;
            });
        }
        else if (GetMazeType == MazeType.Monster)
        {
            CurrentWave = Grid.CurrentMonster(Index);
            Client.Maze.GetMazeMonsterInfo(CurrentWave, (_, isBeaten) =>
            {
                if (this.Exists() && itemEvent == asking) imgCleared.Active = IsFightOrRewarded = isBeaten;
            });
        }
    }

    /// <param name="onDone">Whether the player has stepped on it, and whether it was a trap.</param>
    public void DoCardEvent(Action<bool, bool> onDone)
    {
        switch (GetMazeType)
        {
            case MazeType.CantSee: this.StartRoutine(Rotate(onDone)); break;
            case MazeType.NoWay: this.StartRoutine(ShakeSlowly(onDone)); break;
            case MazeType.Trap: this.StartRoutine(TrapRotate(onDone)); break;
            default: itemEvent.SelectedFinished(hasPassed => onDone(hasPassed, false), this); break;
        }
    }

    /// <summary>Turns to its edge and back, so that the face isn't mirrored.</summary>
    private IEnumerator Rotate(Action<bool, bool> onDone)
    {
        for (float turned = 0; turned < 180; turned += Clock.Delta * RotateSpeed)
        {
            if (turned > 90) TurnUp();
            Host.LocalAngles = new Vector3(0, MathF.Min(turned, 180 - turned), 0);
            yield return null;
        }
        TurnUp();
        Host.LocalAngles = Vector3.Zero;
        yield return Wait.Seconds(SecondsAfterTurning);
        if (Grid.CurrentIndex != 0) Grid.JudgeSideCardType();
        CheckState();
        DoCardEvent(onDone);
    }

    private void TurnUp()
    {
        if (GetMazeTypeInt >= 0) return;
        GetMazeTypeInt = -GetMazeTypeInt;
        SetImage();
    }

    private IEnumerator ShakeSlowly(Action<bool, bool> onDone)
    {
        var originWallPos = Host.LocalPosition;
        twnWallShack.from = originWallPos - WallShakeWidth * Vector3.UnitX;
        twnWallShack.to = originWallPos + WallShakeWidth * Vector3.UnitX;
        twnWallShack.Replay();
        for (float counter = 0; counter < WallShakeTime; counter += FrameStep) yield return null;
        twnWallShack.IsEnabled = false;
        Host.LocalPosition = originWallPos;
        TextTip.Show("此路不通！");
        onDone(false, false);
    }

    private IEnumerator TrapRotate(Action<bool, bool> onDone)
    {
        MazeChallengeBoard.instance?.ShowTrap(Host);
        tweRotation.Replay();
        while (tweRotation.IsEnabled) yield return null;
        TextTip.Show("进入陷阱，莫名其妙又来到起点！");
        onDone(true, true);
    }

    /// <summary>The player has crossed it. It is gone after <see cref="FadeTime"/>.</summary>
    public void FadeAway()
    {
        FadeTime = twnFadeScale.duration;
        imgCleared.Active = imgRewarded.Active = false;
        if (GetMazeType == MazeType.Monster) this.StartRoutine(Dissolve());
        else
        {
            twnFadeAlpha.Replay();
            twnFadeScale.Replay();
        }
    }

    private IEnumerator Dissolve()
    {
        var burning = imgIcon.Material = new Material();
        for (float burnt = FrameStep; burnt < 1 + FrameStep; burnt += FrameStep)
        {
            burning.Set("_Ins", burnt);
            yield return null;
        }
    }

    public void StartScaleTween(float step)
    {
        tweenScale.from = Host.LocalScale;
        tweenScale.to = Host.LocalScale + new Vector3(step);
        tweenScale.Replay();
    }

    /// <summary>The boss is beaten: his card trembles, flares and bursts.</summary>
    public void FightBossEffect(Action onDone)
    {
        FadeTime = CrackTime;
        BossEffect.Active = false;
        this.StartRoutine(CrackLight(onDone));
        this.StartRoutine(Shake());
    }

    private IEnumerator CrackLight(Action onDone)
    {
        var cracking = imgIcon.Material = new Material();
        for (float counter = 0; counter < FadeTime; counter += FrameStep)
        {
            cracking.Set("_Flow_Light", curve.At(counter) * 10);
            cracking.Set("_Ins", MathF.Max(0, 2 * counter / FadeTime - 1));
            yield return null;
        }
        onDone();
    }

    private IEnumerator Shake()
    {
        var offset = -BossShakeWidth;
        for (float counter = 0; counter < FadeTime / 2; counter += FrameStep)
        {
            offset = -offset;
            Host.LocalPosition += offset * Vector3.UnitX;
            yield return null;
        }
        BossWinEffect.Play();
    }
}
