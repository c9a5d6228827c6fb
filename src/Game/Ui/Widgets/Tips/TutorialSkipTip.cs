/*
 * Puts a skip button on the screen and tells the game which kind of scene was skipped. Show stores
 * the kind in the static SkipType, and SkipTutorial translates it into an event, sends it and
 * closes the tip.
 */
namespace GameUI;

using GameClient;

public enum SkipTutotialType { TutorialLevel, CG, SkipCameraShow, SkipTurial }

/// <summary>A button that ends a lesson or a scene of the story early.</summary>
public class TutorialSkipTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/TutorialSkipTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_TutorialSkip, [ITEM_NAME]);

    public static SkipTutotialType SkipType { get; private set; }

    public static void Show(SkipTutotialType type)
    {
        // There is one kind for the whole game: the latest Show decides which event the button
        // sends.
        SkipType = type;
        UI.Tip.ShowUI<TutorialSkipTip>(ThisInfo);
    }

    public static void Close() => UI.Tip.CloseUI<TutorialSkipTip>(ThisInfo);

    public void SkipTutorial()
    {
        Client.EventMgr.SendEvent(SkipType switch
        {
            SkipTutotialType.TutorialLevel => EventEnum.TutorialLevel_END,
            SkipTutotialType.CG => EventEnum.CG_END,
            SkipTutotialType.SkipCameraShow => EventEnum.CG_SkipCameraShow,
            SkipTutotialType.SkipTurial => EventEnum.CG_SkipTutorial,
            _ => EventEnum.None,
        });
        Close();
    }
}
