/*
 * Pages through the spots by band and area. Tabs, arrows and the other views end in ShowInfo,
 * which asks ModMine for the page; Fill then shows the answer and calls OnLoaded. NowPage0 and
 * NowPage1 name the page on display and change only through Choose, normally when its spots have
 * come. MineSpot draws one cell and opens the details of its spot.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The spots of one area of one band of levels, and the tabs that choose them. A new page fades in.</summary>
public class MinePageController : Component
{
    public Text txtArea;
    public SceneObject goPreButton, goNextButton;
    public TweenCanvasGroupAlpha twnAlpha;
    public MineSpot[] MineInfos;

    /// <summary>The bands and the areas.</summary>
    public Toggle[] tagPages0, tagPages1;

    /// <summary>
    /// Both count from 1, so 0 in NowPage0 can stand for no page chosen.
    /// </summary>
    [State] private int NowPage0, NowPage1;

    /// <summary>A page has come, and with it the news of the own spot.</summary>
    [State] public Action? OnLoaded { get; set; }

    /// <summary>No page has been chosen yet.</summary>
    public bool IsInit => NowPage0 == 0;

    private static ModMine Mine => Client.Mine;

    protected override void OnCreated()
    {
        // The tabs are indexed from 0 and the bands from 1, hence the added 1.
        foreach (var (index, tag) in tagPages0.Index())
            foreach (var label in tag.AllBelow<Text>(hiddenToo: true))
                label.Value = $"{Mine.GetRequireLevelMin(index + 1)}-{Mine.GetRequireLevelMax(index + 1)}级";
    }

    public void OnTagChange(bool isOn)
    {
        // Changing a tab also turns another off, and only the one turned on should ask for a page.
        // Events before the first page are ignored.
        if (isOn && !IsInit) ShowInfo(Array.FindIndex(tagPages0, tag => tag.IsOn) + 1, Array.FindIndex(tagPages1, tag => tag.IsOn) + 1);
    }

    /// <summary>
    /// At the first or last area the number stays put, so the same page is loaded again.
    /// </summary>
    public void PrePage() => ShowInfo(NowPage0, Math.Max(ModMine.MinePageMin, NowPage1 - 1));
    public void NextPage() => ShowInfo(NowPage0, Math.Min(ModMine.MinePageMax, NowPage1 + 1));
    public void Reload() => ShowInfo(NowPage0, NowPage1);
    public void ShowPageOf(MineInfo spot) => ShowInfo(Mine.MineMapDatas[spot.ID].Page0, Mine.MineMapDatas[spot.ID].Page1);

    public void ShowInfo(int band, int area)
    {
        if (Mine.GetFunc() is not { Unlocked: true }) return;
        // The first page is chosen before its answer, which ends IsInit and gives a later Reload a
        // page to ask for. Later pages are chosen only in Fill.
        if (IsInit) Choose(band, area);
        Mine.InitInfo(band, area, (_, spots) =>
        {
            // The controller may be gone by the time the answer comes.
            if (!this.Exists()) return;
            // Without an answer the tabs go back to the page that is still there.
            if (spots is null) Choose(NowPage0, NowPage1);
            else Fill(band, area, spots);
        });
    }

    private void Fill(int band, int area, List<MineInfo> spots)
    {
        // Compared before Choose overwrites the old page. A reload of the same page does not fade,
        // nor does the first page, which ShowInfo has already chosen.
        if ((band, area) != (NowPage0, NowPage1)) twnAlpha.Replay();
        Choose(band, area);
        // Cells beyond the end of the list get null and hide: with 3 spots, the fourth cell
        // disappears.
        foreach (var (index, cell) in MineInfos.Index()) cell.SetData(spots.ElementAtOrDefault(index));
        OnLoaded?.Invoke();
    }

    private void Choose(int band, int area)
    {
        NowPage0 = band;
        NowPage1 = area;
        // The tabs are set without raising their event, which would otherwise lead through
        // OnTagChange to another request.
        foreach (var (index, tag) in tagPages0.Index()) tag.Set(index + 1 == band, raise: false);
        foreach (var (index, tag) in tagPages1.Index()) tag.Set(index + 1 == area, raise: false);
        txtArea.Value = $"第{CommonUtil.GetChineseNum(area)}区域";
        goPreButton.Active = area > ModMine.MinePageMin;
        goNextButton.Active = area < ModMine.MinePageMax;
    }
}

/// <summary>A spot in the valley, with its owner.</summary>
public class MineSpot : Component
{
    public Image imgMine;
    public Text txtLevel, txtName;
    public Color ownColor, otherColor;
    public CommonPlayerIcon playerIcon;
    public SceneObject goOwner;
    [State] private MineInfo? info;

    public void SetData(MineInfo? spot)
    {
        // Kept for Open, also when null, so that a hidden cell does not hold on to the spot of an
        // earlier page.
        info = spot;
        Host.Active = spot is not null;
        if (spot is null) return;
        imgMine.Show(spot.Data.Icon);
        txtLevel.Value = spot.Data.Name;
        goOwner.Active = spot.IsOccupied;
        // A free spot ends here; its owner group has just been hidden, so the old name and icon
        // need no clearing.
        if (spot.CurrentOwner is not { } owner) return;
        playerIcon.SetData(owner);
        txtName.Value = $"{owner.GetNickName()}[{owner.ServerName}]";
        txtName.Color = spot.IsMyMine ? ownColor : otherColor;
    }

    public void Open()
    {
        if (info is not null) MineInfoDialog.Show(info);
    }
}
