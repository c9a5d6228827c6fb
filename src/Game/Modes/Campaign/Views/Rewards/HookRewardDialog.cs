/*
 * Presents a finished account of idle earnings, namely time, place, gold, experience, stamina and
 * items. Show hands the account to the dialog, and SetData draws it. The first drawing plays the
 * sound and reports the items as received, while later ones only repeat the figures.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What the team has earned while the player was away, or in the time that he has bought.</summary>
public class HookRewardDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Hook/HookRewardDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HookReward, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { Turn = NewsTurn.Reward };

    public Text txtTime, txtPlace, txtGetGold, txtGetExp, txtGetStamina;
    public Image imgPlace;
    public SceneObject goRate;
    public SpoilsShelf spoils;
    private HookRewardInfo info = new();
    private List<EquipInfo> equips = [];
    [State] private bool isNew;

    public static void Show(HookRewardInfo info, List<EquipInfo> equips)
    {
        // Captured by the lambda and so counted per call of Show: the first run finds 0 and marks
        // the account as new, and any further run for the same call doesn't.
        var times = 0;
        UI.Dialog.ShowWith<HookRewardDialog>(ThisInfo, dialog =>
        {
            dialog.info = info;
            dialog.equips = equips;
            dialog.isNew = times++ == 0;
        });
    }

    public override void SetData()
    {
        if (isNew) AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        var stamina = Client.Me.Stamina;
        txtTime.Value = info.TimeDesc;
        txtPlace.Value = info.CampaignDesc;
        // A level that can't be found leaves the picture as it is.
        if (Client.Campaign.Item(info.CampaignId)?.Data.Chapter is { } chapter) imgPlace.Show(chapter.Icon);
        txtGetGold.Value = CommonUtil.GetAbbreviatedNumber(info.GetGold);
        txtGetExp.Value = CommonUtil.GetAbbreviatedNumber(info.GetExp);
        // It has been added already, as far as there was room.
        txtGetStamina.Value = stamina.IsReachMax ? "活力充盈" : $"{info.GetStamina}";
        goRate.Active = info.IsRate;
        spoils.Show(info.RewardList, equips, isNew);
        // Cleared only after the sound and the shelf have used it.
        isNew = false;
    }
}
