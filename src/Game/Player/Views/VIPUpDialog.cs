namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>Announces a new VIP level with its privileges.</summary>
public class VIPUpDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Player/VIPUpDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_VipUp, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME])
    {
        IsNotCloseClear = true,
        Turn = NewsTurn.Level,
    };

    public Text txtTitle;
    public SceneObject table;

    /// <summary>The entry that carries a line.</summary>
    public ListItemName item = ListItemName.VIPInfoItem;
    [State] private bool isFilled;

    public static void Show(int vipLevel) => UI.Dialog.ShowUI<VIPUpDialog>(ThisInfo, dialog => dialog.SetData(vipLevel));

    /// <summary>A step back opens the dialog without a caller.</summary>
    public override void SetData()
    {
        base.SetData();
        if (!isFilled) SetData(Client.Me.VIPLevel);
    }

    public void SetData(int vipLevel)
    {
        isFilled = true;
        ClearTable();
        txtTitle.Value = $"VIP{vipLevel} 特权";
        // The first line is a heading.
        var lines = Client.VIP.VIPList[vipLevel].Description.Split('\n');
        for (int i = 1; i < lines.Length; i++) AddItem(i + 1, lines[i]);
        if (DiamondDialog.instance.Exists()) DiamondDialog.instance.RefreshVipData();
    }

    public void AddItem(int index, string context)
    {
        if (UI.Ins.LoadMenuAsObject(item.ToString()) is not { } template) return;
        var line = Templates.CopyInto(template, table);
        line.LocalScale = Vector3.One;
        line.Get<VIPInfoItem>()!.SetInfo(index, context);
    }

    public void ClearTable()
    {
        foreach (var line in table.Children.ToArray()) line.DestroyNow();
    }
}

/// <summary>A privilege; every second line has a stripe behind it.</summary>
public class VIPInfoItem : Component
{
    public Text labInfo;
    public SceneObject goBackGround;

    public void SetInfo(int index, string info)
    {
        goBackGround.Active = index % 2 != 0;
        labInfo.Value = info;
    }
}
