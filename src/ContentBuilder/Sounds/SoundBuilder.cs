/*
 * Lists one job for each score and plays it only when the job's delegate is called. The scores are
 * read while listing, so a mistake in their text shows there.
 */
namespace ContentBuilder.Sounds;

using System.Text;

/// <summary>Plays every score into a wave file with one channel of 16 bits.</summary>
public static class SoundBuilder
{
    public static IEnumerable<Job> Jobs(SourceTree files)
    {
        foreach (var (file, _) in files.Below("sounds", ".txt"))
            foreach (var score in Score.ReadAll(File.ReadAllText(file.FullName), files.Show(file)))
                yield return new("sound " + score.Name, [], () => [new($"Resources/Audio/{score.Name}.wav", Wave(score.Play()))]) { Settings = score.Text };
    }

    private static byte[] Wave(float[] track)
    {
        var stream = new MemoryStream(44 + track.Length * 2);
        using var wave = new BinaryWriter(stream, Encoding.ASCII);
        wave.Write("RIFF"u8);
        // The size counts what follows these first 8 bytes: 44 - 8 = 36 of header, then two bytes
        // a sample.
        wave.Write(36 + track.Length * 2);
        wave.Write("WAVEfmt "u8);
        wave.Write(16);
        wave.Write((short)1);
        wave.Write((short)1);
        wave.Write(Instruments.Rate);
        wave.Write(Instruments.Rate * 2);
        wave.Write((short)2);
        wave.Write((short)16);
        wave.Write("data"u8);
        wave.Write(track.Length * 2);
        // Full scale is 32767 on both sides, so -1 becomes -32767.
        foreach (var sample in track)
            wave.Write((short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
        return stream.ToArray();
    }
}
