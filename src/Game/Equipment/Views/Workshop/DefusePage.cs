/*
 * Lists the pieces that can be smelted and sends the chosen ones off for rewards. RefreshData
 * rebuilds the list and the choice from the level and the grades, then UpdateInfo shows them;
 * ListAnew runs both in that order, because rows ask IsSelected as they are drawn. Taps on rows
 * change the choice through OnSelected. BtnDefuse passes the choice to Smelt, which checks
 * stamina, may ask first, and answers only on success.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;
using NorPlugin.UI;

/// <summary>Smelts pieces that nobody wears, chosen one by one or by their grades.</summary>
public class DefusePage : Component
{
    private const int SmeltSeconds = 1, HighGrade = 3;

    public static DefusePage? instance => Newest.Of<DefusePage>();

    /// <summary>The choice of grades and levels.</summary>
    public SceneObject goSelect;
    public SceneObject goNoItems, goEffect;
    [Own] public UIEffect_Equip sparks;
    public LoopListContent looplistEquip;

    /// <summary>The first stands for grade 1.</summary>
    public Toggle[] toggles;
    public InputField inputLevel;

    /// <summary>
    /// The pieces on show, after the level and the grades have been applied.
    /// </summary>
    private readonly List<EquipInfo> canDefuseEquips = [];
    /// <summary>
    /// The chosen pieces by their ReadID. Rows are recycled, so the choice is kept here and not in
    /// them.
    /// </summary>
    private readonly Dictionary<string, EquipInfo> defuseEquips = [];
    /// <summary>
    /// The grades that are ticked. Empty means that no grade is left out.
    /// </summary>
    private readonly List<int> selectGrades = [];
    [State] private int maxLevel = EquipListPage.MaxLevel;

    /// <summary>
    /// Written only once: the level outlives closing and opening, since OnDisabled leaves it alone.
    /// </summary>
    protected override void OnCreated() => inputLevel.Value = maxLevel.ToString();

    protected override void OnEnabled()
    {
        ListAnew();
        // A piece can be put on from its tip. It must not stay among the chosen ones then.
        this.ListenWhileShown(ListAnew, EventEnum.Hero_WearEquipment, EventEnum.Hero_UnWearEquipment);
    }

    private void ListAnew()
    {
        RefreshData();
        UpdateInfo();
    }

    protected override void OnDisabled()
    {
        // Without raising the event, or each toggle would list everything anew while the page
        // closes.
        foreach (var toggle in toggles) toggle.Set(false, raise: false);
        selectGrades.Clear();
        defuseEquips.Clear();
        canDefuseEquips.Clear();
        goSelect.Active = goEffect.Active = false;
    }

    /// <summary>Works out what can be chosen. Of chosen grades, everything is.</summary>
    public void RefreshData()
    {
        // The choice goes as well, so pieces picked by hand are lost whenever the list is rebuilt.
        canDefuseEquips.Clear();
        defuseEquips.Clear();
        canDefuseEquips.AddRange(Client.Equip.allEquipList
            .Where(piece => piece.HeroLevel <= maxLevel && (selectGrades.Count == 0 || selectGrades.Contains(piece.Grade))));
        // Without a ticked grade all is listed and nothing chosen. With grades 1 and 2 ticked at
        // level 30, every piece of these grades up to level 30 is chosen. Add throws on a key that
        // is there already, so ReadID must be unique in the list.
        if (selectGrades.Count == 0) return;
        foreach (var piece in canDefuseEquips) defuseEquips.Add(GetEquipUniquID(piece), piece);
    }

    public void UpdateInfo()
    {
        goNoItems.Active = canDefuseEquips.Count == 0;
        // Passes a copy, since canDefuseEquips is cleared and filled again later.
        looplistEquip.setData([.. canDefuseEquips]);
    }

    public string GetEquipUniquID(EquipInfo info) => info.ReadID;

    /// <summary>Entries are recycled; they ask here what they show.</summary>
    internal bool IsSelected(string id) => defuseEquips.ContainsKey(id);

    public void OnSelected(EquipInfo info, bool isSelected)
    {
        // Choosing a piece twice or dropping one that isn't chosen does no harm.
        if (isSelected) defuseEquips.TryAdd(GetEquipUniquID(info), info);
        else defuseEquips.Remove(GetEquipUniquID(info));
    }

    public void BtnMutiSelect()
    {
        // Cleared before the rows are redrawn, since they read the choice from here.
        defuseEquips.Clear();
        looplistEquip.RefreshItemData();
        goSelect.Active = !goSelect.Active;
    }

    public void OnToggleChange(int grade)
    {
        // Removed first in either case, so a grade never stands in the list twice. The grade must
        // lie between 1 and the number of toggles.
        selectGrades.Remove(grade);
        if (toggles[grade - 1].IsOn) selectGrades.Add(grade);
        ListAnew();
    }

    public void OnLevelEditEnd()
    {
        var level = EquipListPage.ReadLevel(inputLevel, maxLevel);
        if (level == maxLevel) return;
        maxLevel = level;
        ListAnew();
    }

    public void BtnDefuse()
    {
        if (defuseEquips.Count == 0)
        {
            TextTip.Show("先去选择要熔炼的装备或者去打造装备吧！");
            return;
        }
        // Sends a copy, so the request keeps its pieces when the choice changes during the
        // question or before the reply.
        Smelt([.. defuseEquips.Values], false, (rewards, pieces) =>
        {
            // A page that was closed has emptied its lists and must not fill them again. The
            // rewards are shown all the same.
            if (this.Exists() && Host.ActiveInTree)
            {
                ListAnew();
                goEffect.Active = true;
                sparks.Play(null);
            }
            HelpShield.Show(SmeltSeconds, () =>
            {
                GetItemDialog.Show("熔炼获得", rewards, pieces);
                if (this.Exists()) goEffect.Active = false;
            });
        });
    }

    /// <param name="isAsked">Asks first, as it always does when there is a piece of a high grade among them.</param>
    internal static void Smelt(List<EquipInfo> chosen, bool isAsked, Action<List<RewardItemInfo>?, List<EquipInfo>?> onDone)
    {
        // The costs of all pieces are added up; one without data for its grade adds 0. A single
        // piece of grade 3 or above is enough to bring up the question.
        if (Client.Me.Stamina.NowValue < chosen.Sum(piece => piece.GetGradeData()?.DefuseStamin ?? 0))
        {
            TextTip.Show("活力不足，快去购买活力或等待恢复吧！");
            BuyStaminaDialog.Show();
        }
        else if (isAsked || chosen.Exists(piece => piece.Grade >= HighGrade)) NoticeTip.Show(new($"是否熔炼{chosen.Count}件装备", 2, "确认", "取消", Send));
        else Send();

        // A failed request ends here, so callers must not wait for onDone to clean up.
        void Send() => Client.Equip.Defuse(chosen, (success, rewards, pieces) =>
        {
            if (success) onDone(rewards, pieces);
        });
    }
}

/// <summary>A piece that a tap chooses and a long press explains.</summary>
public class EquipDefuseItem : BaseLoopListItem<EquipInfo>, IPointerDown, IPointerUp, IPointerClick
{
    public SceneObject goSelected;
    public CommonEquipIcon icon;
    public float delay = 0.5f;
    [State] private bool isSelected;

    /// <summary>The press is still a short one.</summary>
    [State] private bool isDown = true;

    /// <summary>
    /// Empty while the row has no piece.
    /// </summary>
    public string ID => info?.ReadID ?? "";

    protected override void OnCreated()
    {
        base.OnCreated();
        // Holding the focused entry explains it as well, without a pointer and without touching
        // isDown.
        this.Get<FocusItem>()?.OnHold += Explain;
    }

    protected override void Draw(EquipInfo piece)
    {
        icon.SetItemIconData(piece);
        isSelected = DefusePage.instance?.IsSelected(ID) == true;
        goSelected.Active = isSelected;
    }

    public void OnPointerDown(PointerEvent e)
    {
        isDown = true;
        // Runs OnDown after half a second by default, unless the pointer is lifted before.
        this.Delay(OnDown, delay);
    }

    public void OnPointerUp(PointerEvent e)
    {
        // After a long press the timer has run already. isDown then stays false until the next
        // press, which is how the click knows to do nothing.
        if (isDown) CancelCallFunc();
    }

    /// <summary>
    /// Finds the timer by the method's name, so OnPointerDown has to pass OnDown itself and not a
    /// lambda.
    /// </summary>
    public void CancelCallFunc() => this.CancelDelay(nameof(OnDown));

    public void OnDown()
    {
        isDown = false;
        Explain();
    }

    private void Explain()
    {
        if (info is not null) EquipInfoTipDialog.Show(info, null);
    }

    public void OnPointerClick(PointerEvent e)
    {
        // The end of a long press chooses nothing.
        if (isDown) OnClick(false);
    }

    /// <param name="isOnlyShow">The page knows already.</param>
    public void OnClick(bool isOnlyShow)
    {
        // Flips the row at once and then tells the page, which holds the choice that counts.
        isSelected = !isSelected;
        goSelected.Active = isSelected;
        if (!isOnlyShow && info is not null) DefusePage.instance?.OnSelected(info, isSelected);
    }
}

/// <summary>The player's smelting value. A tap makes more of it from iron.</summary>
[UiElement]
public class ShowDefuseValue : Component, IPointerClick
{
    public Text txtValue;

    /// <summary>
    /// Listens for as long as the object lives; OnEnabled catches up with the value each time it is
    /// shown.
    /// </summary>
    protected override void OnCreated() => this.ListenWhileAlive(Refresh, EventEnum.Player_DefuseValueChange);
    protected override void OnEnabled() => Refresh(EventEnum.Player_DefuseValueChange, []);

    public void Refresh(EventEnum type, object?[] args) => txtValue.Value = ModEquip.DefuseValue.ToString();

    public void OnPointerClick(PointerEvent e) => ChooseIron();

    /// <summary>
    /// Uses one iron for each choice. The texts follow through Player_DefuseValueChange, so no
    /// callback is passed.
    /// </summary>
    internal static void ChooseIron() => CommonChooseDialog.Show(BuildPage.Owned(ItemType.EquipTridhatuIron),
        iron => Client.Equip.UseEquipIron(iron.ID, 1, null), "使用道具增加熔炼值", "（小提示：熔炼值也可通过分解装备获得）");
}
