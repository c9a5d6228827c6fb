/*
 * Small views for what a chat line may carry or a player may pick. The cards and the emoji are
 * filled from outside through SetData, while the two list cells are filled by Draw for their entry
 * and answer a tap with Pick. An emoji cell passes its entry to the handler that Fill gave it; an
 * equipment cell looks for the attachment panel above it and sends through that.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A linked piece of equipment. Its picture opens its tip.</summary>
public class ChatEquipCard : Component
{
    public EquipSimplyItem piece;
    public Text txtCaption;

    public void SetData(EquipInfo info)
    {
        piece.SetData(info);
        txtCaption.Value = UIData.ColorText(info.EquipName, UIData.GradeColor(info.Grade));
    }
}

public class ChatHeroCard : Component, IPointerClick
{
    public CommonHeroIconBase face;
    public Text txtCaption;

    public void SetData(HeroInfo hero)
    {
        face.SetData(hero);
        txtCaption.Value = $"{hero.Data.Data.Name}\n<size=26>{(int)hero.Level}级</size>";
    }

    public void OnPointerClick(PointerEvent e)
    {
        // The face keeps the hero that SetData gave it, so a tap on a card without one does
        // nothing.
        if (face.info is { } hero) HeroInfoDetailsDialog.Show(hero);
    }
}

/// <summary>An emoji that is a line of its own. One with several frames goes round them.</summary>
public class ChatEmoji : Component
{
    [Own] public Image imgEmoji;

    [State] private Sprite?[] frames = [];
    [State] private int rate;

    public void SetData(EmojiData emoji)
    {
        // Loads all pictures at once, numbered from 0. Frame must be at least 1, since the first
        // picture is read just below.
        frames = [.. Enumerable.Range(0, emoji.Frame).Select(emoji.Sprite)];
        rate = emoji.FPS;
        imgEmoji.Sprite = frames[0];
    }

    protected override void OnFrame()
    {
        // The frame comes from the common clock and not from a counter: with 4 frames at rate 8,
        // 1.3 seconds give 10, and 10 % 4 shows frame 2.
        if (frames.Length > 1) imgEmoji.Sprite = frames[(int)(Clock.RealTime * rate) % frames.Length];
    }
}

/// <summary>An emoji to pick.</summary>
public class EmojiItem : BaseLoopListItem<EmojiData>
{
    public Image imgEmj;
    public Action<EmojiData>? OnClick;

    /// <summary>Offers the player's emoji.</summary>
    public static void Fill(LoopListContent list, Action<EmojiData> onClick) => list.setData([.. Client.Emoji.AllHaveEmojis], isIenum: false, () =>
    {
        foreach (var cell in list.GetItemList().OfType<EmojiItem>()) cell.OnClick = onClick;
    });

    protected override void Draw(EmojiData emoji) => imgEmj.Sprite = emoji.Sprite();

    public void Pick() => OnClick?.Invoke(info!);
}

/// <summary>A piece of equipment to pick.</summary>
public class ChatEquipItem : BaseLoopListItem<EquipInfo>
{
    public EquipSimplyItem piece;

    protected override void Draw(EquipInfo equip) => piece.SetData(equip);

    /// <summary>
    /// Without a panel above the cell the pick is dropped.
    /// </summary>
    public void Pick() => Host.GetAbove<ChatAttachInputPanel>()?.Send(line => line.AddEquipInfo(info));
}
