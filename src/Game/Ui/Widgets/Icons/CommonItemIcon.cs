namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>One item in its frame, wherever the game shows items. Every part may be missing.</summary>
public partial class CommonItemIcon : BaseLoopListItem
{
    /// <summary>The picture and its frame, which stand under one parent.</summary>
    public Image? sprIcon, sprFrame;
    public Image? sprMark, sprGreenPoint, sprRating;
    public Text? labAmount, labName;

    /// <summary>The plate under the amount; it goes with the number.</summary>
    public SceneObject? goAmount;
    public ClipImageEffect? clipEffect;
    public SceneObject? goStarPos, goStarBG;

    /// <summary>A mark that screens switch on and off.</summary>
    public SceneObject? goTag;

    [State] public ItemData? data { get; private set; }

    /// <summary>Shows an item. No item leaves everything as it is.</summary>
    /// <param name="amount">Shown when it is above 0.</param>
    /// <param name="topName">Put before the amount: "x" in lists of rewards.</param>
    public void SetItemIconData(ItemData? data, int? amount = null, string topName = "")
    {
        if (data is null) return;
        SetItemData(data);
        ShowAmount(amount, topName);
        sprGreenPoint.SetShown(false);
        SetEffect();
    }

    private void ShowAmount(int? amount, string topName)
    {
        var plate = goAmount ?? labAmount?.Host;
        if (!plate.Exists()) return;
        plate.Active = amount > 0;
        if (amount is not > 0 || !labAmount.Exists()) return;
        labAmount.Value = topName + (data!.ItemType == ItemType.Gem ? amount.ToString() : CommonUtil.GetAbbreviatedNumber(amount.Value));
    }

    /// <summary>For a frame that shows no item any more.</summary>
    public void HideAmount()
    {
        var plate = goAmount ?? labAmount?.Host;
        plate.SetShown(false);
    }

    /// <summary>Draws everything but the amount, the green dot and the light of the grade.</summary>
    public void SetItemData(ItemData data)
    {
        this.data = data;
        bool isHero = data.ItemType == ItemType.RewardHero, isStone = data.ItemType == ItemType.SoulStone;
        ShowPicture((data as RewardHero)?.Hero?.Icon.Frame ?? data.Icon.Frame);
        SwapIconFramePos(isIconOn: !isHero && !isStone);
        ChangeFrameType(isStone ? ImageKind.Sliced : ImageKind.Simple);
        if (data.ItemType == ItemType.PlayerHeadFrame) ShowAroundHead(data.Icon.Content);

        var artifact = (data as RewardArtifact)?.Artifact;
        sprRating.SetShown(artifact is { IsMat: false });
        if (artifact?.Grade is not { } grade) return;
        sprRating.Show(grade.Icon);
        sprFrame.Show(grade.Frame);
    }

    /// <summary>A frame for the player's head would look like an empty room without it.</summary>
    private void ShowAroundHead(SpriteData frame)
    {
        sprIcon.ShowInFrame(Client.Me.Avatar.Content);
        sprFrame.Show(frame);
        SwapIconFramePos(isIconOn: false);
    }

    private void ShowPicture(SpriteData frame)
    {
        var icon = data!.Icon;
        if (sprIcon.Exists())
        {
            sprIcon.ShowInFrame(icon.Content);
            sprIcon.Color = Color.White;
        }
        sprFrame.Show(frame);
        if (clipEffect.Exists()) clipEffect.IsEnabled = icon.IsClip;
        if (goStarPos.Exists()) SetStars();
        if (sprMark.Exists())
        {
            sprMark.IsEnabled = icon.Mark is not null;
            if (icon.Mark is { } mark) sprMark.Show(mark);
        }
        labName.SetText(data.Name);
    }

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        if (ReferenceEquals(obj, data)) return;
        data = (ItemData)obj;
        ShowPicture(data.Icon.Frame);
        sprGreenPoint.SetShown(false);
    }

    public void ShowTag(bool isShow) => goTag.SetShown(isShow);

    /// <summary>Draws the picture over the frame or, for hollow frames, under it.</summary>
    public void SwapIconFramePos(bool isIconOn)
    {
        if (!sprIcon.Exists() || !sprFrame.Exists()) return;
        int icon = sprIcon.Host.SiblingIndex, frame = sprFrame.Host.SiblingIndex;
        if (frame < icon == isIconOn) return;
        sprIcon.Host.SiblingIndex = frame;
        sprFrame.Host.SiblingIndex = icon;
    }

    public void ChangeFrameType(ImageKind type)
    {
        if (sprFrame.Exists() && sprFrame.Kind != type) sprFrame.Kind = type;
    }
}
