namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// The player's heroes, and pages about the one who is looked at: 0 himself and what he wears, 1 skills, 2 meridians, 3 rating,
/// 4 talents. A page that isn't open yet has no tab.
/// </summary>
public class CharacterBoard : DialogUI
{
    /// <summary>Heroes further down the list are scrolled into view.</summary>
    private const int FarDown = 5, Above = 2;

    public const string ITEM_NAME = "UI/Dialog/Character/CharacterBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Character, ITEM_NAME, hasBorder: false);

    private static HeroInfo? showHeroInfo;

    public static CharacterBoard? instance => Newest.Of<CharacterBoard>();

    /// <summary>The page that is shown, or was last.</summary>
    public static int ShowCharacterIndex;

    /// <summary>Before and after the last new rank; the dialog that tells of it reads them.</summary>
    public static HeroRankState? ShowHeroOldRank, ShowHeroNewRank;
    public static HeroRatingState? ShowHeroOldRating, ShowHeroNewRating;

    /// <summary>Lists only those with something to do on the page.</summary>
    public static bool isEnterFromLv;

    /// <summary>Who is looked at; until somebody was chosen, the player's first hero.</summary>
    public static HeroInfo? ShowHeroInfo
    {
        get => showHeroInfo ??= Client.Me.GetMyHeros().FirstOrDefault();
        set => showHeroInfo = value;
    }

    public SceneObject Context;
    public LoopListContent loopListHero;
    public Text txtTitle;
    public CharacterPage characterPage;
    public HeroRatingUpEffect ratingUpEffect;
    public CommonRedPoint? redPointCharacter, redPointSkill, redPointMeridian, redPointRating, redPointTalent;

    /// <summary>The tabs of the pages that open late.</summary>
    public SceneObject goMeridianTop, goRatingTop, goTalentTop;

    /// <summary>By page: the look of its tab while it is chosen, and the page itself.</summary>
    public SceneObject[] GoSelecteds = [], GoPages = [];

    /// <param name="hero">Null for the player's first.</param>
    public static void Show(HeroInfo? hero, int page, bool _isEnterFromLv)
    {
        if (!CheckFunc(page)) return;
        ShowHeroInfo = hero;
        ShowCharacterIndex = page;
        isEnterFromLv = _isEnterFromLv;
        UI.Dialog.ShowUI<CharacterBoard>(ThisInfo);
    }

    /// <summary>Whether a page is open to the player. If not, he reads what it takes.</summary>
    public static bool CheckFunc(int index) => (index switch
    {
        1 => Client.Hero.GetSkillFunc(),
        2 => Client.Hero.GetMeridianFunc(),
        3 => Client.Hero.GetRatingFunc(),
        4 => Client.Hero.GetTalentFunc(),
        _ => null,
    }).CheckUnlocked();

    protected override void OnDestroyed() => AudioController.Instance?.StopCharacterAudio();

    public override void SetData()
    {
        base.SetData();
        SetInfo(ShowHeroInfo);
        ShowNowPage();
        SetHeroList();
        goMeridianTop.Active = Client.Hero.GetMeridianFunc() is null or { Unlocked: true };
        goRatingTop.Active = Client.Hero.GetRatingFunc() is null or { Unlocked: true };
        goTalentTop.Active = Client.Hero.GetTalentFunc() is null or { Unlocked: true };
    }

    /// <summary>Celebrates a new rating.</summary>
    public void ShowHeroRatingUpEffect(bool isShow)
    {
        if (isShow) AudioController.Instance?.PlayUISfx(AudioName.Audio_Ranking_Up);
        ratingUpEffect.Host.Active = true;
    }

    public void SetInfo(HeroInfo? info)
    {
        if ((info ?? Client.Me.GetMyHeros().FirstOrDefault()) is not { } hero) return;
        ShowHeroInfo = hero = hero.Data.MyInfo ?? hero;
        txtTitle.Value = hero.Data.Data.Name + hero.Rating.Suffix;
        Follow(redPointCharacter, hero.CharacterNotifyMark);
        Follow(redPointSkill, hero.SkillNotifyMark);
        Follow(redPointMeridian, hero.MeridianNotifyMark);
        Follow(redPointRating, hero.RatingNotifyMark);
        Follow(redPointTalent, hero.TalentNotifyMark);
        loopListHero.RefreshItemData();
        Client.Hero.SetNewHeroRead(hero.Data.Data.ID, false);

        static void Follow(CommonRedPoint? point, NotifyMark? mark)
        {
            if (point.Exists()) point.SetData(mark);
        }
    }

    /// <summary>Something about the hero has changed.</summary>
    public void DataUpdate() => SetInfo(ShowHeroInfo);

    public void ShowNowPage() => ShowPage(ShowCharacterIndex);

    public void ShowPage(int index)
    {
        if (!CheckFunc(index)) return;
        // A link may name any number.
        if (index < 0 || index >= GoPages.Length) index = 0;
        for (int i = 0; i < GoPages.Length; i++)
        {
            if (i < GoSelecteds.Length)
            {
                GoSelecteds[i].Active = i == index;
                // A remote control begins on the open tab, also when the board is made anew.
                if (GoSelecteds[i].GetAbove<FocusItem>() is { } tab) tab.FirstFocus = i == index;
            }
            GoPages[i].Active = false;
        }
        // Every page reads the hero when it comes up.
        GoPages[index].Active = true;
        ShowCharacterIndex = index;
    }

    public void SetHeroList()
    {
        var heroes = Client.Me.GetMyHeros();
        if (isEnterFromLv && heroes.FindAll(hero => PageMark(hero)) is { Count: > 0 } busy) heroes = busy;
        loopListHero.setData([.. heroes], true, () =>
        {
            var place = heroes.IndexOf(ShowHeroInfo!);
            if (place >= FarDown) ScrollTo(place - Above, heroes.Count);
        });
    }

    private void ScrollTo(int first, int count)
    {
        var isVertical = loopListHero.listDirection == LoopListContent.ListDirection.Vertical;
        var shown = loopListHero.PanelLength / (isVertical ? loopListHero.cellHeight : loopListHero.cellWidth);
        if (count <= shown || loopListHero.GetAbove<ScrollView>() is not { } scroll) return;
        var share = Math.Min(1, first / (count - shown));
        scroll.Position = isVertical ? new(scroll.Position.X, 1 - share) : new(share, scroll.Position.Y);
    }

    private static NotifyMark? PageMark(HeroInfo hero) => ShowCharacterIndex switch
    {
        1 => hero.SkillNotifyMark,
        2 => hero.MeridianNotifyMark,
        3 => hero.RatingNotifyMark,
        4 => hero.TalentNotifyMark,
        _ => hero.CanEquipNotify,
    };

    public void BtnChangeTeam() => CampaignPreparation.Open();

    public override void ResumeUI()
    {
        DataUpdate();
        base.ResumeUI();
    }

    public override void HideUI()
    {
        base.HideUI();
        Client.Me.SyncTotalBattlePower();
        Client.DataPack.AddAllWait();
    }

    /// <summary>Puts a piece on the hero who is looked at, even when somebody else wears it.</summary>
    public void Equip(EquipInfo info) => characterPage.Equip(info);

    /// <param name="unInlay">Its gems come off, too.</param>
    public void UnEquip(EquipInfo info, bool unInlay) => characterPage.UnEquip(info, unInlay);
}

/// <summary>A hero of the list. A tap looks at him.</summary>
public class CharacterListItem : BaseLoopListItem<HeroInfo>, IPointerClick
{
    public CommonHeroIconBase heroIcon;
    public CommonRedPoint redPoint;

    /// <summary>He fights on the idle level.</summary>
    public SceneObject goWorking;
    public SceneObject imgSelect;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        this.ListenWhileShown(RefreshData, EventEnum.Hero_UpgradeRank);
    }

    protected override void Draw(HeroInfo hero)
    {
        heroIcon.SetData(hero);
        Host.Name = hero.Data.ID.ToString();
        redPoint.SetData(hero.NotifyMark);
        goWorking.Active = hero.IsInHook;
        imgSelect.Active = CharacterBoard.ShowHeroInfo == hero;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info is null || !CharacterBoard.instance.Exists()) return;
        CharacterBoard.instance.SetInfo(info);
        CharacterBoard.instance.ShowNowPage();
    }
}
