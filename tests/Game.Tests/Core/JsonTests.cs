/*
 * Pins how JSON text turns into typed tokens, how tokens are read strictly or leniently, and how
 * objects keep their members in order. Parsing, reading, changing and writing are checked mostly
 * by comparing the written text, which shows type, order and names at once.
 */
namespace Tests.Core;

using System.Text.Json;
using NorPlugin.Data.Json;

public class JsonTests
{
    /// <summary>
    /// A number takes the first kind that can hold it: 2147483648 is one above int.MaxValue and
    /// becomes a JLong, and 1e39 exceeds the float range and becomes a JDouble. A decimal point or
    /// exponent rules out JInt for values in range, so 1.0 is written back with its point. Of two
    /// members with one name, the later value wins in the earlier place, and text behind the closed
    /// object is ignored.
    /// </summary>
    [Theory]
    [InlineData("1", JType.Number, typeof(JInt), "1")]
    [InlineData("1.0", JType.Number, typeof(JFloat), "1.0")]
    [InlineData("2147483648", JType.Number, typeof(JLong), "2147483648")]
    [InlineData("1e39", JType.Number, typeof(JDouble), "1E+39")]
    [InlineData("1e400", JType.Number, typeof(JInt), "0")]
    [InlineData("99999999999999999999999", JType.Number, typeof(JInt), "0")]
    [InlineData("1.23456789", JType.Number, typeof(JFloat), "1.234568")]
    [InlineData("1e8", JType.Number, typeof(JFloat), "1E+08")]
    [InlineData("-7", JType.Number, typeof(JInt), "-7")]
    [InlineData("\"\\u4e2da\\\"/\\n\\u007f\"", JType.String, typeof(JString), "\"\\u4E2Da\\\"/\\n\\u007F\"")]
    [InlineData("\"cut \\ud83d\"", JType.String, typeof(JString), "\"cut \\uD83D\"")]
    [InlineData("true", JType.Bool, typeof(JBool), "true")]
    [InlineData("null", JType.Null, typeof(JNull), "null")]
    [InlineData(" {\"a\" : [1, 2.5, {}], \"b\":null, \"a\": 3} trailing", JType.Object, typeof(JObject), "{\"a\":3,\"b\":null}")]
    public void Text_becomes_typed_tokens_and_is_written_back(string text, JType type, Type kind, string written)
    {
        // Wrapped in an array, so the token is written as a member and the expected text gains
        // brackets.
        JArray holder = [JToken.Parse(text)!];
        Assert.Equal(type, holder[0].Type);
        Assert.IsType(kind, holder[0]);
        Assert.Equal($"[{written}]", holder.ToString());
    }

    [Fact]
    public void Unreadable_text_raises_or_gives_the_fallback()
    {
        foreach (var text in new[] { "{\"a\":", "[1,", "nonsense", "9223372036854775808" })
        {
            Assert.ThrowsAny<JsonException>(() => JToken.Parse(text));
            // Without a fallback of its own the caller gets an empty object; a null given as
            // fallback is handed back as it is.
            Assert.Equal(0, JObject.OptParse(text).Count);
            Assert.Null(JArray.OptParse(text, null));
        }
        // Blank text and a root of the wrong kind give null and do not raise.
        Assert.Null(JToken.Parse(" "));
        Assert.Null(JObject.Parse("[]"));
        Assert.Equal(0, JObject.OptParse("").Count);
    }

    [Fact]
    public void A_missing_member_is_read_as_strictly_as_the_caller_asks()
    {
        var json = JObject.Parse("""{"a":[{"b":5}],"text":"42","real":"4.5","flag":" TRUE ","half":-2.5}""")!;
        var none = json["b"];
        // A missing member is a token that knows the name asked for, not null. Opt then yields the
        // fallback, Get yields null and As raises with that name.
        Assert.True(none.IsNone && none != null!);
        Assert.Equal(5, none.OptInt(5));
        Assert.Null(none.GetInt());
        var error = Assert.Throws<JInvalidTypeException>(() => none.AsInt());
        Assert.Equal("Try to do AsInt() on None token! (name=\"b\")", error.Message);
        // Indexing goes no deeper than one missing member, while a path given to Get may run
        // through several.
        Assert.Contains("Get[string]", Assert.Throws<JInvalidTypeException>(() => none["c"]).Message);

        // A numeric part of the path indexes an array.
        Assert.Equal(5, json.Get("a.0.b").AsInt());
        Assert.Equal("0", new JObject().Get("a.0.b").Name);
        Assert.Equal("Index 7 out of array range! (count=1,name=\"a\")",
            Assert.Throws<JIndexOutOfRangeException>(() => json["a"][7]).Message);

        var text = json["text"];
        // Opt converts the text 42 to a number; Get and As want a token that already is one.
        Assert.Equal((42, null), (text.OptInt(), text.GetInt()));
        Assert.Throws<JInvalidTypeException>(() => text.AsInt());
        // 4.5 is no whole number, so OptInt falls back to 7 instead of cutting it.
        Assert.Equal((7, 4.5f), (json["real"].OptInt(7), json["real"].OptFloat()));
        Assert.True(json["flag"].OptBool());
        // -2.5 becomes -2, not -3.
        Assert.Equal((-2, -2L, "-2.5"), (json["half"].AsInt(), json["half"].AsLong(), json["half"].OptString()));
        Assert.Equal(DayOfWeek.Tuesday, json["none"].OptEnum(DayOfWeek.Tuesday));
    }

    [Fact]
    public void Members_keep_their_place_and_follow_the_last_name_of_a_shared_token()
    {
        var many = new JObject();
        for (int i = 0; i < 30; i++) many[$"k{i}"] = i;
        // Setting an existing name keeps its place. k0 is removed first and so returns at the end,
        // leaving k1 in front and the count at 30.
        many["k3"] = "new";
        many.Remove("k0");
        many["k0"] = null;
        Assert.Equal(30, many.Count);
        Assert.Equal(["k1", "k2", "k3"], many.Keys.Take(3));
        Assert.Equal("new", many["k3"].AsString());
        Assert.True(many["k0"].IsNull);

        // The name is kept in the token itself, so adding it to a second object also renames it in
        // the first.
        JToken shared = 1;
        var first = new JObject { ["x"] = shared };
        _ = new JObject { ["y"] = shared };
        Assert.Equal("{\"y\":1}", first.ToString());
    }

    [Theory]
    [InlineData(3)]
    [InlineData(20)]
    public void Objects_that_were_read_with_the_same_keys_change_apart(int size)
    {
        // The tripled braces give one literal brace around the joined members: size 3 yields
        // {"k0":0,"k1":1,"k2":2}.
        var text = $"{{{string.Join(',', Enumerable.Range(0, size).Select(i => $"\"k{i}\":{i}"))}}}";
        var read = JArray.Parse($"[{text},{text},{text},{text}]")!.Cast<JObject>().ToList();
        Assert.Equal(1, read[0]["k1"].AsInt());
        // Three of the four equal objects are changed in different ways; the fourth must still be
        // written as it was read.
        read[0].Remove("k1");
        read[1]["new"] = 7;
        read[2].Clear();
        Assert.Equal(text.Replace("\"k1\":1,", ""), $"{read[0]}");
        // The closing brace is cut off so that the new member can follow the last one.
        Assert.Equal($"{text[..^1]},\"new\":7}}", $"{read[1]}");
        Assert.Equal(text, $"{read[3]}");
        Assert.True(read[0]["k1"].IsNone && read[3]["new"].IsNone);
        Assert.Equal((2, 7, 1), (read[0]["k2"].AsInt(), read[1]["new"].AsInt(), read[3]["k1"].AsInt()));
    }

    [Fact]
    public void Plain_values_become_tokens()
    {
        Assert.Equal("[1,\"a\",null,[true]]", JToken.Create(new List<object?> { 1, "a", null, new[] { true } }).ToString());
        Assert.Contains("Can not cast from", Assert.Throws<JInvalidTypeException>(() => JToken.Create(new Dictionary<string, int>())).Message);
        // The kind counts in a comparison, so an int 1 and a long 1 differ, while missing members
        // are equal whatever their names.
        Assert.NotEqual<JToken>(1, 1L);
        Assert.Equal<JToken>(new JNone { Name = "a" }, new JNone { Name = "b" });
        Assert.Contains("\n", ((JToken)JObject.Parse("""{"名":[1]}""")!).ToFormatString());
    }
}
