/*
 * Shows a defeat in up to two steps: first the earnings of automatic boss fights, if there are
 * any, then shortcuts to other screens. Show picks the variant, UpdateInfo fills the earnings and
 * ShowGuides replaces them with the shortcuts. Which panel is active is the only record of the
 * current step, and SetData, Continue and HideUI all rely on it. A DefeatGuide button leaves the
 * defeat and jumps to its screen.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;
using Vesk;

/// <summary>The end of a lost fight, with ways to grow stronger. After a run of automatic fights it first shows what they have earned.</summary>
public class DefeatBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/DefeatBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_Defeat, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME])
    {
        IsNotCloseClear = true,
        Turn = NewsTurn.Result,
    };

    public SceneObject goDamageInfo, goItems, goTips, goNoItems, goLooplist, goSimpleItems;
    public Text txtHead, txtTip;
    public DefeatGuide[] gotoButtons;
    public LoopListContent scrollContent;
    public RewardListItem[] itemList;

    public static void Show()
    {
        // During this help nothing opens, and the collected rewards stay in the campaign's list.
        if (UI.Help.CurrentHelp == UIType.Help_MainStory) return;
        if (Client.Campaign.AutoFightBossRewards.Count > 0) Show(Client.Campaign.AutoFightBossRewards);
        else Open(null);
    }

    public static void Show(List<RewardItemInfo> rewards)
    {
        // The copy matters: the caller may pass the campaign's own list, which UpdateInfo clears
        // before its delayed step walks the rewards.
        if (UI.Help.CurrentHelp != UIType.Help_StoryGuide) Open(board => board.UpdateInfo([.. rewards]));
    }

    private static void Open(Action<DefeatBoard>? onOpen)
    {
        UI.Dialog.ShowUI(ThisInfo, onOpen);
        AudioController.Instance?.PlayBGM(AudioName.Audio_Adventure_Fail, false);
    }

    protected override void OnStarted() =>
        Client.EventMgr.SendEvent(EventEnum.UI_GameOver_Fail, Client.Game.Mode, Client.Game.MapData?.MapID ?? 0, Client.Game.GameInfo.ClearRank);

    public override void SetData()
    {
        goDamageInfo.Active = Client.Game.Pvp;
        // The world boss can't be beaten: his round only ends.
        txtHead.Value = Client.Game.Mode == GameMode.WorldBoss ? "封印生效" : "战败";
        txtTip.Value = Client.Config.IsTVMode ? "点击确认键继续" : "点击任意位置继续";
        // Either panel being active means that earnings are on view, so the guides wait for
        // Continue.
        if (!goItems.Active && !goNoItems.Active) ShowGuides();
    }

    public override void HideUI()
    {
        // Left active, these would make the next SetData on this board skip the guides.
        goItems.Active = goNoItems.Active = false;
        base.HideUI();
        AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
    }

    private void UpdateInfo(List<RewardItemInfo> rewards)
    {
        goTips.Active = false;
        goItems.Active = rewards.Count > 0;
        goNoItems.Active = rewards.Count == 0;
        if (rewards.Count == 0) return;
        // Gathers everything before the campaign's lists are emptied below; clearing them keeps
        // the same earnings from being shown again after the next defeat.
        List<object> earned = [.. rewards, .. Client.Campaign.AutoFightBossEquips];
        Client.Campaign.AutoFightBossRewards.Clear();
        Client.Campaign.AutoFightBossEquips.Clear();

        // With 8 cells, up to 8 entries use the fixed cells and 9 go to the scrolling list.
        goSimpleItems.Active = earned.Count <= itemList.Length;
        goLooplist.Active = !goSimpleItems.Active;
        if (goLooplist.Active) scrollContent.setData(earned);
        else
            foreach (var (index, cell) in itemList.Index())
            {
                // Cells beyond the last entry are hidden and not filled, as there is nothing at
                // their index.
                cell.Host.Active = index < earned.Count;
                if (cell.Host.Active) cell.OnSetItemData(index, earned[index]);
            }
        // Only the rewards get this call; the equips are merely displayed.
        this.Delay(() => rewards.ForEach(line => line.OnUIGet()), 0.05f);
    }

    /// <summary>Ends the showing of what was earned.</summary>
    public void ShowGuides()
    {
        goTips.Active = true;
        goItems.Active = false;
        goNoItems.Active = false;
        var guides = Client.Guide.GuideList;
        guides.Shuffle();
        // With fewer guides than buttons the lookup gives null, on which SetData hides the button.
        foreach (var (index, button) in gotoButtons.Index()) button.SetData(guides.ElementAtOrDefault(index));
    }

    /// <summary>
    /// The first call after earnings only turns to the guides; the next one leaves. Outside the
    /// campaign that ends the game, within it the board closes and the HUD returns.
    /// </summary>
    public void Continue()
    {
        if (!goTips.Active) ShowGuides();
        else if (Client.Game.Mode != GameMode.Campaign) UI.Interface.ExitGame(UIBackType.Back);
        else
        {
            CloseIfOnTop();
            UI.HUD.ShowUI();
        }
    }

    public void BtnShowDamageDialog() => DamageDialog.Show(UIInterface.MineDamageStatis, UIInterface.EnemyDamageStatis);
}

/// <summary>Leads from a defeat to a screen on which the player can grow stronger.</summary>
public class DefeatGuide : Component, IPointerClick
{
    public Image Icon;
    public Text txtName;

    [State] public string strGotoViewName = "", strGotoViewArgs = "";

    public void SetData(GuideData? guide)
    {
        Host.Active = guide is not null;
        if (guide is null) return;
        strGotoViewName = guide.GotoViewName;
        strGotoViewArgs = guide.GotoViewArgs;
        txtName.Value = guide.Name;
        Icon.Show(guide.Icon);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Client.Game.Mode != GameMode.Campaign)
        {
            // The jump is handed over as a callback, since the way to the main screen comes first.
            UI.Interface.BackToMainToGuide(Guide);
            return;
        }
        // The way back leads to the campaign, not to this defeat again.
        UI.Dialog.CloseIfOnTop(UIType.Menu_Defeat);
        Guide();
    }

    public void Guide() => TaskGoToButton.GoTo(strGotoViewName.Trim(), strGotoViewArgs);
}
