namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// A new player looks at the two leads and chooses his name. In the guide's form it opens with some verses over the dark
/// scene, and the leads come when they are over.
/// </summary>
public partial class ChooseHeroBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_ChooseHero, ["UI/Dialog/Misc/ChooseHeroBoard"], 0, changeStack: true);

    public InputField InputField;

    /// <summary>The male lead, then the female one.</summary>
    public int[] heroID = [];
    public Text[] txtLeadNames = [];
    public SceneObject[] goLookedAt = [];
    public SceneObject GoThis;
    [State] private SceneObject? posHero;
    [State] private int currentHeroID;
    [State] private bool isGuide, isChosen;

    public static ChooseHeroBoard? Ins => Newest.Of<ChooseHeroBoard>();

    [State] public int ShowIndex { get; private set; }

    public static void Show(bool isGuide) => UI.Dialog.ShowUI<ChooseHeroBoard>(ThisInfo, board => board.isGuide = isGuide);

    protected override void OnCreated() => imgBg.Color = Color.Clear;

    public override void SetData()
    {
        base.SetData();
        posHero = ChooseHeroCamera.instance?.posHero;
        Client.Words.InitRandomNickName();
        SetRandomName();
        foreach (var (label, id) in txtLeadNames.Zip(heroID)) label.Value = Client.Hero.GetBaseData(id)?.Name ?? "";
        ShowIndex = 0;
        isChosen = false;
        GoBlack.Active = false;
        if (isGuide)
        {
            twePoem.PlayForward();
            return;
        }
        GoThis.Active = true;
        ShowNanzhu();
    }

    public void SetRandomName() => InputField.Value = Client.Words.GetFilteredNickName();

    public void ShowNanzhu() => LookAt(0, ChooseHeroCamera.instance is { } stage ? stage.ShowNanzhu : null);
    public void Shownvzhu() => LookAt(1, ChooseHeroCamera.instance is { } stage ? stage.ShowNvzhu : null);

    private void LookAt(int index, Action? present)
    {
        if (index < heroID.Length && currentHeroID == heroID[index]) return;
        ResetData();
        for (int i = 0; i < goLookedAt.Length; i++) goLookedAt[i].Active = i == index;
        present?.Invoke();
        ShowHeroInfo(index < heroID.Length ? heroID[index] : 0);
    }

    public void ShowHeroInfo(int id)
    {
        if (heroID.Length == 0) Log.Error("当前可选英雄为空");
        else currentHeroID = id;
    }

    /// <summary>The stage makes the models itself; this only tells of a hero that is missing.</summary>
    public void MakeHero(BaseHeroData? heroData)
    {
        if (heroData is null) Log.Error("***** Hero is null !*****");
    }

    public void ShowHeros(bool isShow)
    {
        ChooseHeroCamera.instance?.InitHeros(isShow);
        GoThis.Active = isShow;
    }

    /// <summary>Creates the role under the chosen name and goes into the game.</summary>
    public void ChangeName()
    {
        // The board stays until the game behind it is ready, and an impatient player taps on.
        if (isChosen) return;
        var name = UIInputRegex.IgnoreSpecialCharacters(InputField.Value);
        InputField.Value = name;
        bool isSensitive = false;
        Client.Words.Filter(name, ref isSensitive);
        if (isSensitive)
        {
            TextTip.Show("您输入的昵称中包含敏感字符，请检查");
            return;
        }
        if (name.Length == 0)
        {
            TextTip.Show("请输入昵称!");
            return;
        }
        isChosen = true;
        Client.Hero.FirstUnlock(name, success =>
        {
            isChosen = success;
            if (!success) return;
            AudioController.Instance?.StopCharacterAudio();
            GameUIInterface.EnterFirstGame(UI.Dialog.CloseUI);
        });
    }
}
