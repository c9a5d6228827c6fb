namespace GameUI;

using Engine;
using GameClient;

/// <summary>A hero of the list. A tap looks at him, or chooses him while heroes are given up.</summary>
public abstract class ChosenHeroItem : BaseLoopListItem<HeroData>, IPointerClick
{
    public CommonHeroIconBase heroIcon;
    public SceneObject goSelect, goMultiSelect;
    public CommonRedPoint redPoint;
    [State] public bool IsSelect { get; private set; }

    protected override void Draw(HeroData data)
    {
        if (data.MyInfo is not { } hero) return;
        Host.Name = data.ID.ToString();
        heroIcon.SetData(hero);
        redPoint.SetData(hero.NotifyMark);
        ShowHero(hero);
        ShowChoice(hero);
    }

    protected abstract void ShowHero(HeroInfo hero);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        IsSelect = false;
    }

    public void SetSelected(bool isSelected) => goSelect.Active = IsSelect = isSelected;
    public void SetCanMutiSelcet(bool canMutiSelcet) => goMultiSelect.Active = canMutiSelcet && info?.MyInfo is { IsWorking: false, IsInHook: false };

    /// <summary>Chosen grades choose their heroes as far as they have been seen.</summary>
    private void ShowChoice(HeroInfo hero)
    {
        if (HeroListBoard.instance is not { IsDefuse: true } board)
        {
            SetCanMutiSelcet(false);
            SetSelected(false);
            return;
        }
        var isWanted = board.ChooseGrades.Contains(hero.Data.Data.InitRank);
        SetCanMutiSelcet(isWanted || board.ChooseGrades.Count == 0);
        if (isWanted && !board.IsSpared(hero) && Refusal(hero) is null) board.AddDefuseHero(hero);
        SetSelected(board.ContainsHero(hero));
    }

    /// <summary>Why a hero can't be given up.</summary>
    internal static string? Refusal(HeroInfo hero) =>
        hero.IsDefaultHero ? "初始英雄无法分解"
        : hero.IsInHook ? "英雄当前在主线战斗中"
        : hero.IsWorking ? "英雄当前在勤务殿任务中"
        : hero.isPractic ? "英雄正在修炼中"
        : Client.Arena.DefenceTeam?.IsInTeam(hero.Data.ID) == true ? "英雄当前在练武台防守阵容中"
        : null;

    public void OnPointerClick(PointerEvent e)
    {
        if (info?.MyInfo is not { } hero) return;
        if (HeroListBoard.instance is not { IsDefuse: true } board) CharacterBoard.Show(hero, 0, false);
        else if (Refusal(hero) is { } refusal) TextTip.Show(refusal);
        else
        {
            SetSelected(!IsSelect);
            if (IsSelect) board.AddDefuseHero(hero);
            else board.RemoveDefuseHero(hero);
        }
    }
}

/// <summary>A hero as a picture.</summary>
public class HeroListItem : ChosenHeroItem
{
    /// <summary>He is away or fights on the idle level; he defends; he is new.</summary>
    public SceneObject goWorking, goDefence, goNew;

    protected override void ShowHero(HeroInfo hero)
    {
        goWorking.Active = hero.IsWorking || hero.IsInHook;
        goDefence.Active = !goWorking.Active && hero.IsInDefence;
        goNew.Active = Client.Hero.IsShowNewHero(hero.Data.Data.ID);
    }
}

/// <summary>A hero as a row, with what he wears.</summary>
public class HeroInfoItem : ChosenHeroItem
{
    private static readonly Color Fits = Color.Parse("#5DC40D"), TooHigh = Color.Parse("#808080");

    public Text txtBattlePower;

    /// <summary>He fights on the idle level.</summary>
    public SceneObject goHooking;

    /// <summary>By slot: the piece, the plus of an empty one, the frame, and the sign that there is something better.</summary>
    public Image[] sprRuneStone, sprPlusSign, sprFrame, sprCanReplece;
    private ItemEffect?[] itemEffects = [];

    protected override void ShowHero(HeroInfo hero)
    {
        heroIcon.labName.SetText(hero.Data.NameColored + hero.Rating.Suffix);
        goHooking.Active = hero.IsInHook;
        txtBattlePower.Value = $"{UIData.StrColorDarkRed}{hero.BattlePoint}{UIData.StrColorEnd}";
        if (itemEffects.Length == 0) itemEffects = new ItemEffect?[sprFrame.Length];
        for (int slot = 0; slot < sprFrame.Length; slot++) ShowSlot(hero, slot);
    }

    private void ShowSlot(HeroInfo hero, int slot)
    {
        var (piece, state) = (hero.Equips[slot], hero.GetEquipState(slot));
        sprRuneStone[slot].IsEnabled = piece is not null;
        if (piece is not null) sprRuneStone[slot].ShowInFrame(piece.Data.Icon);
        sprFrame[slot].ShowGrade(piece?.Grade ?? 0);
        sprPlusSign[slot].IsEnabled = piece is null && state is EquipState.CanEquip or EquipState.RequireLevel;
        sprPlusSign[slot].Color = state == EquipState.CanEquip ? Fits : TooHigh;
        sprCanReplece[slot].Host.Active = piece is not null && state == EquipState.CanReplaced;
        itemEffects[slot] = itemEffects[slot].ShowLight(this, piece, sprRuneStone[slot], sprFrame[slot]);
    }
}
