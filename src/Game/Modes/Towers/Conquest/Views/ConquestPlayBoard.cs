namespace GameUI;

using Engine;
using GameClient;

/// <summary>The menu over a fight of the conquest. Its <see cref="ConquestPlayPage"/> does the work.</summary>
public class ConquestPlayBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Conquest/ConquestPlayBoard";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_ConquestPlay, [ITEM_NAME], 0);

    public static void Show() => UI.Dialog.ShowUI<ConquestPlayBoard>(ThisInfo);

    protected override void OnDisabled() => AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
}

/// <summary>A duel with the number of its stage. The bars measure against the life with which each side came, wounds and all.</summary>
public class ConquestPlayPage : DuelPlayPage
{
    public Text labLevelName;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Client.Game.MapInfo is not ConquestInfo stage) return;
        labLevelName.Value = $"第{CommonUtil.GetChineseNum(stage.Data.MapID)}重";
        AudioController.Instance?.PlayBGM(stage.Data.BgMusic, true);
    }
}
