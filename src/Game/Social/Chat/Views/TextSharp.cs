/*
 * Shows text with emoji as pictures laid over gaps in the line. ShownText has MatchEmoji turn each
 * known code into a quad tag and note its index; OnLateFrame then reads the finished mesh and puts
 * a copy of the picture on each quad. The result is kept until Value changes.
 */
namespace GameUI;

using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using GameClient;

/// <summary>A player's words: the codes of emoji become pictures, and nothing else in them means anything.</summary>
public partial class TextSharp : Text
{
    private const float picMultiple = 1.44f;
    private const int VerticesOfALetter = 6, LowerRight = 2;

    /// <summary>A hidden child, copied for each emoji.</summary>
    public Image picture;

    [State] private readonly List<(int Index, EmojiData Emoji)> emojis = [];
    [State] private string written = "", RcacheText = "";
    [State] private Vector2? placedFor;

    protected override string ShownText => written == Value ? RcacheText : MatchEmoji(Value);

    /// <summary>
    /// Cut to a whole number: a font size of 20 gives 28.
    /// </summary>
    private int Side => (int)(picMultiple * FontSize);

    /// <summary>For an ordinary label.</summary>
    public static string WithoutPictures(string words) =>
        Code().Replace(ChatMsg.Plain(words), code => Client.Emoji.MatchEmoji(code.Value) is null ? code.Value : "[表情]");

    protected override void OnLateFrame()
    {
        if (placedFor == Host.Rect!.Size && written == Value) return;
        var vertices = Mesh.Vertices;
        // Noted after the mesh is read, since a rebuild through MatchEmoji would set it to null
        // again.
        placedFor = Host.Rect.Size;
        Host.ShowCopies(picture, emojis, (image, found) =>
        {
            // Six vertices belong to a letter: quad 5 starts at vertex 30, and the picture's
            // centre lies midway between 30 and its opposite corner, 32.
            int first = FindQuad(found.Index) * VerticesOfALetter;
            image.Sprite = found.Emoji.Sprite();
            image.Host.Rect!.Size = new Vector2(Side);
            image.Host.LocalPosition = new Vector3((vertices[first].Position + vertices[first + LowerRight].Position) / 2, 0);
        });
    }

    [GeneratedRegex(@"(\\[0-9]+)")]
    private static partial Regex Code();

    private string MatchEmoji(string text)
    {
        var built = new StringBuilder();
        emojis.Clear();
        // The pattern's group makes Split keep the codes: "hi\12!" yields "hi", "\12" and "!". If
        // \12 is known, its quad is noted at index 2; an unknown code stays as text.
        foreach (string piece in Code().Split(ChatMsg.Plain(text)))
        {
            var emoji = Client.Emoji.MatchEmoji(piece);
            if (emoji is not null) emojis.Add((built.Length, emoji));
            built.Append(emoji is null ? piece : $"<quad size={Side} width=1 hight=1/>");
        }
        written = text;
        placedFor = null;
        return RcacheText = built.ToString();
    }
}
