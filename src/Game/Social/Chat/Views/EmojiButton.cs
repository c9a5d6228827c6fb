namespace GameUI;

using Engine;
using GameClient;

/// <summary>Opens a grid of emoji. A pick goes into the sentence that is being written.</summary>
public class EmojiButton : Component
{
    [Own] public ChatInputFiled inputFiled;
    public InputField labInput;
    public LoopListContent Content;

    /// <summary>The panel that holds the grid.</summary>
    public SceneObject emojiList;

    protected override void OnDisabled() => Close();

    public void Close() => emojiList.Active = false;

    public void Toggle()
    {
        emojiList.Active = !emojiList.Active;
        if (!emojiList.Active) return;
        if (inputFiled.panelAttach.Host.Active) inputFiled.ShowAttach(false);
        setContent();
    }

    public void setContent() => EmojiItem.Fill(Content, ClickEmoji);

    public void ClickEmoji(EmojiData data)
    {
        // Half a code would be read as words.
        if (labInput.Value.Length + data.MatchValue.Length <= labInput.characterLimit) labInput.Value += data.MatchValue;
    }
}
