/*
 * Shows the agreement page by page and holds the step that follows it. Show either runs that step
 * at once or opens the panel, whose callback hands it to SetData and so to actNext. Agree stores
 * the consent and goes on through CloseAgreement, which runs actNext or, without one, opens
 * EnterServer.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The user agreement, page by page. Who doesn't agree doesn't play.</summary>
public class UserAgreement : LoadUI
{
    public const string ITEM_NAME = "UI/Load/UserAgreement";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_UserAgreement, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);
    private const string ReadKey = "ReadUserAgreement";

    public Text txtAgreement, txtPageNum;
    public SceneObject goChooseButtons, goCloseButton;

    [State] private int currentPageNum;
    [State] private string[] userAgreements = [];
    [State] private Action? actNext;

    /// <summary>On the way into the game it opens only when it must; without a next step the player wants to read it.</summary>
    public static void Show(Action? next)
    {
        // A missing setting counts as "true", so the agreement is required unless the config says
        // otherwise or IsInReview is set.
        var isRequired = Client.Config.GetValue("ShowAgreement", "true") == "true" && !Client.Config.IsInReview;
        var hasRead = Preferences.GetInt(ReadKey) == 1;
        if (next is not null && (hasRead || !isRequired)) next();
        else UI.Load.ShowUI<UserAgreement>(ThisInfo, ui => ui.SetData(hasRead, next));
    }

    public override void SetData()
    {
        // Fills the panel only while it has no pages, so a next step already given by Show is not
        // overwritten with null.
        if (userAgreements.Length == 0) SetData(Preferences.GetInt(ReadKey) == 1, null);
    }

    public void SetData(bool hasRead, Action? next)
    {
        actNext = next;
        userAgreements = Client.Words.GetUserProtocal();
        ShowAgreementPage(0);
        goChooseButtons.Active = !hasRead;
        goCloseButton.Active = hasRead;
    }

    public void ShowAgreementPage(int pageNum)
    {
        // Pages count from 0. Steps past either end are ignored, so NextPage on the last page and
        // LastPage on the first change nothing.
        if (pageNum < 0 || pageNum >= userAgreements.Length) return;
        currentPageNum = pageNum;
        txtAgreement.Value = userAgreements[pageNum];
        txtAgreement.GetAbove<ScrollView>()?.Position = Vector2.One;
        txtPageNum.Value = $"{pageNum + 1}/{userAgreements.Length}";
    }

    public void NextPage() => ShowAgreementPage(currentPageNum + 1);
    public void LastPage() => ShowAgreementPage(currentPageNum - 1);

    public void Agree()
    {
        Preferences.SetInt(ReadKey, 1);
        Preferences.Save();
        CloseAgreement();
    }

    public void Refuse() => NoticeTip.Show(new("是否确定拒绝协议，退出游戏？", World.Quit));

    public void CloseAgreement()
    {
        if (actNext is not null) actNext();
        else EnterServer.Show();
    }
}
