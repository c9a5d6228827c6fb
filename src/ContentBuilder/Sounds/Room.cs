namespace ContentBuilder.Sounds;

/// <summary>The echo of a wooden hall: four feedback delays side by side, then two that blur them.</summary>
public static class Room
{
    public static void Fill(float[] track, float share)
    {
        if (share <= 0) return;
        var echo = new float[track.Length];
        foreach (var (delay, keep) in new[] { (811, .80f), (911, .78f), (1013, .76f), (1117, .74f) })
        {
            var line = new float[delay];
            var soft = 0f;
            for (var i = 0; i < track.Length; i++)
            {
                var old = line[i % delay];
                soft += (old - soft) * .6f;
                line[i % delay] = track[i] + soft * keep;
                echo[i] += old / 4;
            }
        }
        foreach (var delay in new[] { 277, 113 })
        {
            var line = new float[delay];
            for (var i = 0; i < echo.Length; i++)
            {
                var old = line[i % delay];
                line[i % delay] = echo[i] + old * .6f;
                echo[i] = old - echo[i] * .6f;
            }
        }
        for (var i = 0; i < track.Length; i++)
            track[i] += echo[i] * share;
    }
}
