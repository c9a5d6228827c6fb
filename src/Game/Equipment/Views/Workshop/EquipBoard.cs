namespace GameUI;

using Engine;
using GameClient;

/// <summary>The workshop: 0 smelting, 1 gems, 2 the forge, 3 strengthening.</summary>
public class EquipBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/EquipBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Equip, ITEM_NAME, hasBorder: false);

    private static EquipBoard? instance => Newest.Of<EquipBoard>();

    public Text txtTitle;
    public SceneObject[] goPages;
    public Toggle[] toggles;
    [State] private int currentIndex;

    /// <summary>The page that was open last. A step back, which may have to make the workshop anew, returns to it.</summary>
    private static int lastIndex;

    public static void Show() => Show(0);

    /// <summary>While the workshop is open it turns to the page only when it is asked for from a dialog over it.</summary>
    public static void Show(int index) => Show(index, null);

    private static void Show(int index, Action<EquipBoard>? onShown)
    {
        if (!CheckFunc(index) || UI.Dialog.Uncover<EquipBoard>(ThisInfo, board => board.ShowPage(index))) return;
        lastIndex = index;
        UI.Dialog.ShowUI<EquipBoard>(ThisInfo, board =>
        {
            board.SetData(index);
            onShown?.Invoke(board);
        });
    }

    /// <summary>Closes the dialog that describes a piece and goes on to a page with it.</summary>
    internal static void ShowPiece(int index, EquipInfo? piece)
    {
        UI.Dialog.CloseUI();
        if (UI.Dialog.CurrentMenu != UIType.Menu_Equip) Show(index, Open);
        else if (instance.Exists()) Open(instance);

        void Open(EquipBoard board)
        {
            board.ShowPage(index);
            if (piece is not null && board.currentIndex == index) board.goPages[index].Get<EquipListPage>()?.SetData(piece);
        }
    }

    /// <summary>Whether a page is open to the player. If not, he reads what it takes.</summary>
    public static bool CheckFunc(int index) => (index switch
    {
        0 => Client.Equip.GetFunc(),
        1 => Client.Equip.GetInlayFunc(),
        2 => Client.Equip.GetBuildFunc(),
        3 => Client.Equip.GetIntensifyFunc(),
        _ => null,
    }).CheckUnlocked();

    public override void SetData()
    {
        base.SetData();
        txtTitle.Value = Client.Equip.GetFunc()?.DisplayName ?? "";
        ShowPage(lastIndex);
    }

    public void SetData(int index)
    {
        SetData();
        ShowPage(index);
    }

    public void ShowPage(int index)
    {
        if (index == currentIndex || index < 0 || index >= goPages.Length || !CheckFunc(index)) return;
        currentIndex = index;
        lastIndex = index;
        toggles[index].IsOn = true;
        for (int i = 0; i < goPages.Length; i++)
            if (i != index) goPages[i].Active = false;
        goPages[index].Active = true;
    }

    /// <summary>A tab went on or off. One whose page is shut gives way to the last.</summary>
    public void OnTab(int index)
    {
        if (!toggles[index].IsOn) return;
        ShowPage(index);
        toggles[currentIndex].IsOn = true;
    }

    public void BtnShowRule()
    {
        if (Client.Equip.GetFunc() is { } func) CommonRuleDialog.Show(func);
    }
}

/// <summary>The workshop's entry on the main screen.</summary>
public class EquipOperationName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Equip.GetFunc();
    public override NotifyMark? GetNotifyMark() => Client.Equip.notifyMark;
    public void Show() => EquipBoard.Show();
}
