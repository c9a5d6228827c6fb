namespace GameUI;

using Engine;
using GameClient;

/// <summary>What the dialogs show of a talent, be it a hero's or an artifact's.</summary>
/// <param name="Index">Its slot, or its place among the discarded ones.</param>
/// <param name="Level">Empty for an artifact's.</param>
public sealed record TalentCard(int Index, SpriteData? Icon, SpriteData? Frame, string Name, string Level, string Effect)
{
    public static TalentCard Of(TalentInfo talent) =>
        new(talent.Index, talent.Data?.Icon, talent.LevelData?.Frame, talent.Data?.Name ?? "", LevelText(talent, "Lv."), talent.GetDetail(""));

    public static TalentCard Of(ArtifactSkillData talent, int index) =>
        new(index, talent.Skill.Data?.Icon, talent.Rating.NormalFrame, talent.Skill.Data?.Name ?? "", "", talent.Skill.GetDescription());

    public static string LevelText(TalentInfo talent, string prefix) =>
        talent.Unlocked ? prefix + talent.Level : UIData.ColorText("未解锁", UIData.DarkRedForText);
}

/// <summary>A talent's picture in its frame, with its name.</summary>
[UiElement]
public class ResetTalentNoticeItem : Component
{
    public Image imgIcon, imgFrame;
    public Text txtName;

    /// <summary>Null hides it.</summary>
    public void Show(TalentCard? talent)
    {
        Host.Active = talent is not null;
        if (talent is null) return;
        imgIcon.Show(talent.Icon);
        imgFrame.Show(talent.Frame);
        txtName.Value = talent.Name;
    }
}

/// <summary>A hero's talent as a small picture. Held, it says what it gives.</summary>
public class TalentSimplyItem : ResetTalentNoticeItem
{
    public Text txtLevel;
    [Own] public CharacterSkillInfoButton tip;

    public void SetData(TalentInfo info)
    {
        Show(TalentCard.Of(info));
        txtLevel.Value = $"Lv.{info.Level}";
        tip.SetText(info.attrName);
    }
}

/// <summary>The picture and the name of a row of the talent page.</summary>
public class CharacterTalentButton : Component
{
    public Image icon, frame;
    public Text txtName;

    [State] private TalentInfo? info;

    public TalentInfo? Info
    {
        get => info;
        set
        {
            info = value;
            icon.Show(info?.Data?.Icon);
            frame.Show(info?.LevelData?.Frame);
            txtName.Value = info?.Data?.Name ?? "";
        }
    }
}

/// <summary>What the screens of heroes' and of artifacts' talents ask the player alike.</summary>
internal static class TalentOffers
{
    /// <summary>Whether he has so much soul dust; if not, he is offered to grind some.</summary>
    public static bool CheckDust(int cost)
    {
        if (Client.Me.CommonSoulStuff.Amount >= cost) return true;
        NoticeTip.Show(new("当前魂晶不足，是否前往化魂？", SoulStonePowderDialog.Show));
        return false;
    }

    /// <summary>Whether he has a lock besides those in use; if not, he is offered to buy some.</summary>
    public static bool CheckFreeLock(int used)
    {
        if (used < Client.Me.TalentLock.Amount) return true;
        NoticeTip.Show(new("当前天赋锁不足，是否购买天赋锁？", BuyTalentLockDialog.Show));
        return false;
    }

    /// <summary>Opens all locks, and says so, when there are more in use than he has.</summary>
    public static void OpenUnpaidLocks<T>(HashSet<T> locked)
    {
        if (locked.Count <= Client.Me.TalentLock.Amount) return;
        TextTip.Show("天赋锁不足，已打开被锁天赋！");
        locked.Clear();
    }

    public static void ShowLock(this Image image, bool isLock) =>
        image.Sprite = AtlasManager.GetSprite(isLock ? "Icon_UI_Talent_Lock" : "Icon_UI_Talent_Unlock");

    public static void ShowCurrency(this Image image, ItemType currency) => image.Sprite = AtlasManager.GetSprite(UIData.GetIconName(currency));
}
