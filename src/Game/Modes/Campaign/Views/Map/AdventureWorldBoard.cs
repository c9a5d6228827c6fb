/*
 * Shows a chapter of the campaign with its neighbours and its levels. Show hands the wanted level
 * to the board, SetData finds the chapter of that level or else of the idle one, and ShowLevels
 * draws the islands and the list. A tap on an island calls ShowLevels again with another chapter
 * but leaves battleLevel as it was, so the mark stays with its level while the player browses.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The map of the campaign: one chapter among its neighbours, over the list of its levels.</summary>
public class AdventureWorldBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/AdventureWorldBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_AdventureWorld, ITEM_NAME, hasBorder: false);

    public Text txtChapterName;
    public LoopListContent loopLevelList;
    public ChapterIconItem[] IconItemList;

    /// <summary>The level that the player was sent to, if any.</summary>
    public CampaignInfo? battleLevel { get; private set; }

    public static void Show() => Show(null);

    /// <param name="level">Is marked; without one the map opens at the idle level.</param>
    public static void Show(CampaignData? level, bool isAudio = false)
    {
        // When Uncover succeeds, the sound and the unlock check are skipped. Without a level no
        // setter is passed, so this call doesn't overwrite the board's battleLevel.
        if (UI.Dialog.Uncover<AdventureWorldBoard>(ThisInfo, level is null ? null : SetLevel)) return;
        if (isAudio) AudioController.Instance?.PlayUISfx(AudioName.Audio_Normal_Button);
        if (!Client.Campaign.GetFunc().CheckUnlocked()) return;
        UIInfo.battleLevel = level?.MyInfo;
        UI.Dialog.ShowWith<AdventureWorldBoard>(ThisInfo, SetLevel);

        void SetLevel(AdventureWorldBoard board) => board.battleLevel = level?.MyInfo;
    }

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.Game_Campaign_Start);

    /// <summary>
    /// With neither a wanted nor an idle level the chapter is null, and ShowLevels leaves the board
    /// as it is.
    /// </summary>
    public override void SetData() => ShowLevels((battleLevel ?? Client.Campaign.GetNowHookCampaign())?.Data.Chapter);

    public void ShowLevels(ChapterData? chapter)
    {
        if (chapter is null) return;
        txtChapterName.Value = chapter.Name;
        foreach (var icon in IconItemList) icon.ShowChapter(chapter);
        var current = (battleLevel ?? Client.Campaign.GetNowHookCampaign())?.Data;
        // Index serves as the position in the list, so it has to agree with the order of
        // Campaigns.Values. A level with Index 7 is scrolled to row 7 in its own chapter; other
        // chapters open at row 0.
        int row = current?.Chapter == chapter ? current.Index : 0;
        loopLevelList.FocusRow = row;
        loopLevelList.setData([.. chapter.Campaigns.Values], () => loopLevelList.Index = row);
    }
}

/// <summary>Which chapter an island shows, counted from the one on display.</summary>
public enum ChapterIconType { Last2, Last1, Current, Next1, Next2 }

/// <summary>An island of the map.</summary>
[UiElement]
public class ChapterIconItem : Component
{
    public ChapterIconType Type;
    public Image imgIcon;
    public SceneObject goLand, goMask;
    public Text txtName;
    [Own] public AdventureWorldBoard? board;
    private ChapterData? data;

    public void ShowChapter(ChapterData shown)
    {
        // The distance from Current in the enum is the offset, so the order of its members
        // matters. With chapter 5 on display, Last2 asks for 3 and Next1 for 6. Where there is no
        // such chapter, the island is hidden.
        data = Client.Campaign.GetChapter(shown.CampaignType, shown.Index + (Type - ChapterIconType.Current));
        Host.Active = data is not null;
        if (data is null) return;
        imgIcon.Show(data.Icon);
        txtName.Value = data.Name;
        // The island in the middle is never masked, though its pictures are still dimmed while its
        // chapter is locked.
        goMask.Active = !data.Unlocked && Type != ChapterIconType.Current;
        foreach (var picture in goLand.AllBelow<Image>()) picture.Color = data.Unlocked ? Color.White : new Color(0.55f, 0.6f, 0.62f);
    }

    public void BtnShowChapter()
    {
        if (data is { Unlocked: true }) board?.ShowLevels(data);
        else TextTip.Show("章节未解锁");
    }
}
