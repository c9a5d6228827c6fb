namespace ContentBuilder.Sounds;

/// <summary>The echo of a wooden hall: four feedback delays side by side, then two that blur them.</summary>
public static class Room
{
    public static void Fill(float[] track, float share)
    {
        if (share <= 0) return;
        var echo = new float[track.Length];
        // The boom of a drum would fill the room for long.
        var thin = new float[track.Length];
        float low = 0;
        for (int i = 0; i < track.Length; i++)
        {
            low += (track[i] - low) * .03f;
            thin[i] = track[i] - low;
        }
        foreach (var (delay, keep) in new[] { (811, .80f), (911, .78f), (1013, .76f), (1117, .74f) })
        {
            var line = new float[delay];
            var soft = 0f;
            for (int i = 0, at = 0; i < track.Length; i++, at = at + 1 == delay ? 0 : at + 1)
            {
                var old = line[at];
                soft += (old - soft) * .6f;
                line[at] = thin[i] + soft * keep;
                echo[i] += old / 4;
            }
        }
        foreach (var delay in new[] { 277, 113 })
        {
            var line = new float[delay];
            for (int i = 0, at = 0; i < echo.Length; i++, at = at + 1 == delay ? 0 : at + 1)
            {
                var old = line[at];
                line[at] = echo[i] + old * .6f;
                echo[i] = old - echo[i] * .6f;
            }
        }
        for (int i = 0; i < track.Length; i++)
            track[i] += echo[i] * share;
    }
}
