/*
 * Drives an InputField the way a player does, with taps, letters, keys and the unfinished words of
 * an input method. Input is fed to the static Input and takes effect when World.Tick runs a frame;
 * Type and Press do both, while some tests feed several events before one tick to check their
 * order. A field takes letters only after a tap or Tab has given it the focus, so most tests begin
 * with Tap(200, 40), which lies on the shared field.
 */
namespace Tests;

using Engine;

public sealed class TypingTests : UiTest
{
    private readonly InputField field;

    /// <summary>
    /// The image and the child text are there before the field is added; the tests read what that
    /// text shows through field.label.
    /// </summary>
    public TypingTests()
    {
        var o = Box(canvas, 0, 0, 400, 80);
        o.Add<Image>();
        Box(o, 20, 0, 360, 80).Add<Text>();
        field = o.Add<InputField>();
    }

    [Fact]
    public void Typed_text_goes_through_the_rules_of_the_field()
    {
        field.characterLimit = 6;
        List<string> changes = [], ends = [];
        field.change.Add(changes.Add);
        field.end.Add(ends.Add);

        Tap(200, 40);
        Assert.True(field.IsEditing);
        // The zero-width space and the control character are dropped and do not count towards the
        // limit. 沈青岚<b> fills the six places, so the rest is lost, and the label shows <b> as
        // letters, not as a tag.
        Type("沈\u200B青\u0007岚<b>云中君");
        Assert.Equal(("沈青岚<b>", "沈青岚<b>"), (field.Value, field.label!.Value));
        // The caret goes between b and >, so Backspace takes the b.
        Press(Key.Left);
        Press(Key.Backspace);
        Assert.Equal("沈青岚<>", field.Value);
        Press(Key.SelectAll);
        Press(Key.Cut);
        Press(Key.Paste);
        // Five of six places are taken by now, so only the first character of the clipboard still
        // fits.
        Press(Key.Paste);
        Assert.Equal("沈青岚<>沈", field.Value);
        Press(Key.Confirm);
        Assert.Equal((false, 1), (field.IsEditing, ends.Count));
        // Setting the value it already has must not tell of a change; the list below would have a
        // sixth entry.
        field.Value = field.Value;
        Assert.Equal(["沈青岚<b>", "沈青岚<>", "", "沈青岚<>", "沈青岚<>沈"], changes);

        // Wherever a tap puts the caret, a character of two halves stays whole.
        for (int x = 2; x < 400; x += 4)
        {
            field.Value = "😀😀";
            Tap(x, 40);
            Type("云");
            Assert.Contains(field.Value, (string[])["云😀😀", "😀云😀", "😀😀云"]);
        }

        // A number drops letters, and a minus counts only at the front: of -1a2-3 the a and the
        // second minus go.
        field.kind = InputKind.Number;
        field.Value = "";
        Tap(200, 40);
        Type("-1a2-3");
        Assert.Equal("-123", field.Value);
        Tap(900, 900);
        Assert.Equal("-123", ends[^1]);
    }

    /// <summary>A slow frame holds all that a quick hand has done.</summary>
    [Fact]
    public void One_frame_takes_letters_and_keys_in_their_order()
    {
        var next = Seen(Box(canvas, 0, 100, 400, 80));
        Tap(200, 40);
        // The second Backspace finds an empty field and does nothing. Later the press and its
        // repeat take 军 and 中, 山 stays, and Tab sends 河 to the next field. Handling all letters
        // before all keys, or the reverse, would give another result.
        Input.FeedText("云");
        foreach (var key in (Key[])[Key.Backspace, Key.Backspace])
        {
            Input.FeedKey(key, true);
            Input.FeedKey(key, false);
        }
        Input.FeedText("中军");
        Input.FeedKey(Key.Backspace, true);
        Input.FeedKey(Key.Backspace, true, isRepeat: true);
        Input.FeedText("山");
        Input.FeedKey(Key.Tab, true);
        Input.FeedText("河");
        World.Tick(0.2f);
        Assert.Equal(("山", "河"), (field.Value, next.Value));
    }

    [Fact]
    public void Keys_belong_to_an_input_method_until_its_word_is_done()
    {
        field.Value = "云山";
        Tap(200, 40);
        // Home and Right put the caret between 云 and 山, where the unfinished word is to appear.
        Press(Key.Home);
        Press(Key.Right);
        Input.FeedUnfinished("qi");
        foreach (var key in (Key[])[Key.Backspace, Key.Left, Key.Delete, Key.Tab, Key.Escape, Key.Confirm]) Press(key);
        // The unfinished letters show in the label only. The value stays as it was, and none of
        // the six keys moves the caret, deletes, or leaves the field.
        Assert.Equal((true, "云山", "云qi山"), (field.IsEditing, field.Value, field.label!.Value));

        // Some systems tell of the key that ends a word, too, and before the word.
        Input.FeedKey(Key.Confirm, true);
        Input.FeedText("起");
        // An empty unfinished text closes the word; until then Confirm belongs to the input method
        // and must not end the editing.
        Input.FeedUnfinished("");
        Input.FeedKey(Key.Confirm, false);
        World.Tick(1 / 60f);
        Assert.Equal((true, "云起山", "云起山"), (field.IsEditing, field.Value, field.label.Value));

        // Leaving the field in the middle of a word drops the unfinished letters.
        Input.FeedUnfinished("he");
        World.Tick(1 / 60f);
        Tap(900, 900);
        Assert.Equal((false, "云起山", "云起山"), (field.IsEditing, field.Value, field.label.Value));
    }

    [Fact]
    public void A_password_is_neither_seen_nor_copied_but_replaced()
    {
        field.kind = InputKind.Password;
        field.Value = "remembered";
        Clipboard.Text = "";
        Tap(200, 40);
        // The first letter after the tap replaces the whole old password, and the second is added
        // to it. Cut neither fills the clipboard nor removes anything.
        Type("云");
        Type("山");
        foreach (var key in (Key[])[Key.SelectAll, Key.Copy, Key.Cut]) Press(key);
        Assert.Equal(("云山", "●●", ""), (field.Value, field.label!.Value, Clipboard.Text));
    }

    /// <summary>Or the game would close what lies under the text as well.</summary>
    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Confirm)]
    [InlineData(Key.PadBack)]
    public void The_key_that_ends_the_editing_does_nothing_else(Key key)
    {
        Tap(200, 40);
        Input.FeedKey(key, true);
        Input.FeedKey(key, true, isRepeat: true);
        World.Tick(1 / 60f);
        Assert.False(field.IsEditing);
        // The field uses up the press and its repeat, so the game sees the key neither pressed nor
        // held. The release is kept back as well, and the next press counts again.
        Assert.False(Input.IsPressed(key) || Input.IsHeld(key));
        Input.FeedKey(key, false);
        World.Tick(1 / 60f);
        Assert.False(Input.IsReleased(key));
        Input.FeedKey(key, true);
        World.Tick(1 / 60f);
        Assert.True(Input.IsPressed(key));
    }

    [Fact]
    public void Tab_goes_round_the_fields_that_can_be_typed_in()
    {
        InputField[] fields = [field, .. Enumerable.Range(1, 2).Select(i => Seen(Box(canvas, 0, i * 100, 400, 80)))];
        // The middle field is passed over, so Tab goes from 0 to 2 and then round to 0.
        fields[1].Interactable = false;
        Tap(200, 40);
        Assert.Equal(PointerLook.Caret, UiInput.Look);
        foreach (int next in (int[])[2, 0])
        {
            Input.FeedKey(Key.Tab, true);
            Input.FeedKey(Key.Tab, false);
            World.Tick(0.02f);
            World.Tick(0.02f);
            Assert.Same(fields[next], InputField.Focused);
        }
    }

    private static InputField Seen(SceneObject o)
    {
        o.Add<Image>();
        return o.Add<InputField>();
    }

    private static void Type(string text)
    {
        Input.FeedText(text);
        World.Tick(1 / 60f);
    }

    /// <summary>
    /// Down and up fall in separate frames, so the key is released before the next one is pressed.
    /// </summary>
    private static void Press(Key key)
    {
        Input.FeedKey(key, true);
        World.Tick(1 / 60f);
        Input.FeedKey(key, false);
        World.Tick(1 / 60f);
    }
}
