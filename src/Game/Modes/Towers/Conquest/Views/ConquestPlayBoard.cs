namespace GameUI;

using Engine;
using GameClient;

/// <summary>The board of every duel, with the number of the stage under its clock.</summary>
public class ConquestPlayBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Conquest/ConquestPlayBoard";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_ConquestPlay, [ITEM_NAME], 0);

    public Text labLevelName;

    public static void Show() => UI.Dialog.ShowUI<ConquestPlayBoard>(ThisInfo);

    public override void SetData()
    {
        if (Client.Game.MapInfo is not ConquestInfo stage) return;
        labLevelName.Value = $"第{CommonUtil.GetChineseNum(stage.Data.MapID)}层";
        AudioController.Instance.PlayBGM(stage.Data.BgMusic, true);
    }
}
