namespace GameUI;

using Engine;
using GameClient;

/// <summary>One letter, with what is attached to it.</summary>
public class MailInfoDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MailInfo, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Mail/MailInfoDialog"]);

    public Text txtTitle, txtTime, txtSender, txtContent, txtRewardBtn;
    public LoopListContent listRewards;
    public SceneObject goRewards;
    private Mail? mMailData;

    public static void Show(Mail mailData) => UI.Dialog.ShowWith<MailInfoDialog>(ThisInfo, dialog => dialog.mMailData = mailData);

    public override void SetData()
    {
        if (mMailData is not { } mail)
        {
            UI.Dialog.AfterChange(CloseIfOnTop);
            return;
        }
        txtTitle.Value = "邮件名：" + Green(mail.Title);
        txtSender.Value = "发件人：" + Green(mail.Sender);
        txtTime.Value = "日期：" + Green($"{mail.SendTime:yyyy-MM-dd  HH:mm:ss}");
        txtContent.Value = mail.Content ?? "";
        goRewards.Active = mail.CanClaim;
        txtRewardBtn.Value = mail.CanClaim ? "领取" : "关闭";
        if (mail.CanClaim) listRewards.setData([.. mail.Attachment, .. mail.EquipAttach]);

        static string Green(string text) => UIData.StrColorDarkGreen + text + UIData.StrColorEnd;
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void MailButton()
    {
        if (mMailData is not { CanClaim: true } mail) UI.Dialog.CloseUI();
        else if (MailClaims.CheckRoom([mail], namesBag: false)) mail.GetAttachment(Completion.OnSuccess<MailGoods>(MailClaims.Show));
    }
}

/// <summary>What comes before and after claiming one mail or all.</summary>
internal static class MailClaims
{
    /// <summary>Whether the attachments fit; if not, the player is offered to extend the first bag that is too small.</summary>
    public static bool CheckRoom(List<Mail> mails, bool namesBag)
    {
        var bags = Client.Bag;
        (ItemClass Bag, int Rooms)[] lacks = [];

        // Whole pieces and those that come as items go into the same bag.
        int pieces = mails.Sum(mail => mail.EquipAttach.Count + mail.Attachment.Where(IsPiece).Sum(line => line.Amount))
            - bags.GetBagInfoByType(ItemClass.Equipment)!.RemainRoom;
        bags.CheckBagRooms(mails.SelectMany(mail => mail.Attachment), (_, equips, consumables, materials) =>
            lacks = [(ItemClass.Equipment, Math.Max(pieces, equips)), (ItemClass.Consumable, consumables), (ItemClass.Material, materials)]);
        if (Array.Find(lacks, lack => lack.Rooms > 0) is not { Rooms: > 0 } first) return true;
        var bag = bags.GetBagInfoByType(first.Bag)!;
        NoticeTip.Show(new(
            $"{(namesBag ? bag.Data.Name : "")}背包格子空余为{bag.RemainRoom}，需要扩展{first.Rooms}格空间，是否前往扩充或仅选择需要的物品领取", 2, "前往扩充", "我再想想",
            () => BagExtendDialog.Show(bag, first.Rooms, Completion.OnSuccess(() => TextTip.Show("背包扩展成功,点击领取")))));
        return false;
    }

    private static bool IsPiece(RewardItemInfo line) => line.Data?.ItemClass == ItemClass.Equipment;

    /// <summary>Many mails bring the same goods: one line for each. Heroes keep lines of their own, since each introduces himself.</summary>
    private static List<RewardItemInfo> Sum(List<RewardItemInfo> lines) =>
        [.. lines.Where(IsHero), .. RewardItemInfo.MergeRewardList(lines.FindAll(line => !IsHero(line)))];

    private static bool IsHero(RewardItemInfo line) => (line.OriginItem ?? line).Data is RewardHero;

    public static void Show(MailGoods goods)
    {
        if (goods.Lines.Count + goods.Equips.Count == 0) TextTip.Show("当前无奖励可以领取");
        else GetItemDialog.Show("成功领取", Sum(goods.Lines), goods.Equips);
    }
}
