namespace Tests;

using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

/// <summary>The texts that stand in the client's code.</summary>
internal static class ClientTexts
{
    private static readonly HashSet<string> All = Read(typeof(GameClient.Client).Assembly.Location);

    /// <summary>Whether the code names something, whole or up to a number: "Trial_" and "_Played" name "Trial_3_Played".</summary>
    public static bool Name(string something) =>
        All.Contains(something) || something.Index().Any(letter => letter.Item == '_' && All.Contains(something[..(letter.Index + 1)]));

    private static HashSet<string> Read(string program)
    {
        using PEReader file = new(File.OpenRead(program));
        var reader = file.GetMetadataReader();
        HashSet<string> texts = [];
        for (var text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = reader.GetNextHandle(text)) texts.Add(reader.GetUserString(text));
        return texts;
    }
}
