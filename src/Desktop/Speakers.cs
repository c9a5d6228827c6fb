/*
 * Mirrors the engine's voices in raylib, frame by frame. Play walks the audio sources, starts a
 * Player for a voice it hasn't met, passes on changes of volume and pause, and ends the players
 * whose voice didn't turn up. Looping voices become music streams that read from pinned file
 * bytes; the others become aliases of a decoded sound that is kept per clip until Dispose.
 * Meanwhile the device's thread sends the mixed sum through the limiter. Without a device, Play
 * and Dispose return at once.
 */
namespace Desktop;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

/// <summary>Lets the engine's voices be heard. Without a sound device it does nothing.</summary>
internal sealed unsafe class Speakers : IDisposable
{
    /// <summary>Samples read ahead for what loops, so that a slow frame isn't heard.</summary>
    private const int ReadAhead = 16384;

    /// <summary>
    /// Static, since the device calls Limit without an instance to reach it through.
    /// </summary>
    private static readonly Limiter Limiter = new();

    /// <summary>A decoded clip; each voice plays a copy that shares the samples.</summary>
    private readonly Dictionary<AudioClip, Sound> clips = [];
    /// <summary>
    /// A voice whose clip can't be read has an empty player here, too, so reading isn't tried again
    /// in each frame while the voice lasts.
    /// </summary>
    private readonly Dictionary<Voice, Player> players = [];
    private readonly List<Voice> over = [];
    private readonly bool hasDevice;
    private int frame;

    private sealed class Player
    {
        public Sound Sound;
        public Music Music;
        public GCHandle Data;
        public bool IsMusic, IsHeld;
        public int LastSeen;
        /// <summary>
        /// Below any real volume, so the first pass sets one.
        /// </summary>
        public float Volume = -1;
    }

    public Speakers()
    {
        if (!MayHaveDevice) return;
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        // The size holds for streams made later, so it is set before any is loaded. At 44100
        // frames a second, 16384 of them last about 0.37 s.
        Raylib.SetAudioStreamBufferSizeDefault(ReadAhead);
        Raylib.InitAudioDevice();
        hasDevice = Raylib.IsAudioDeviceReady();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (hasDevice) Raylib.AttachAudioMixedProcessor(&Limit);
    }

    /// <summary>Called on the device's thread with the sum of all voices, left and right by turns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Limit(void* samples, uint frames) => Limiter.Apply(new Span<float>(samples, 2 * (int)frames));

    /// <summary>Linux has a page of complaints for whoever opens a device that isn't there.</summary>
    private static bool MayHaveDevice => !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
        || File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/nowhere", "pulse/native"));

    /// <summary>Starts, stops and tunes what changed since the last frame.</summary>
    public void Play()
    {
        if (!hasDevice) return;
        frame++;
        var sources = AudioSource.All;
        for (int i = 0; i < sources.Count; i++)
        {
            var voices = sources[i].Voices;
            for (int j = 0; j < voices.Count; j++) Play(voices[j], sources[i].Loudness * voices[j].Share);
        }
        // Each voice met above was stamped with the current frame: one last seen in frame 7 is
        // over when the count is 8.
        foreach (var (voice, player) in players)
            if (player.LastSeen != frame) over.Add(voice);
        foreach (var voice in over)
        {
            players.Remove(voice, out var player);
            End(player!);
        }
        over.Clear();
    }

    private void Play(Voice voice, float volume)
    {
        if (!players.TryGetValue(voice, out var player)) players[voice] = player = Start(voice);
        player.LastSeen = frame;
        if (player.Volume != volume)
        {
            player.Volume = volume;
            if (player.IsMusic) Raylib.SetMusicVolume(player.Music, volume);
            else Raylib.SetSoundVolume(player.Sound, volume);
        }
        // A new player counts as not held, so a voice that is held from the start is paused right
        // after Start has set it playing.
        if (player.IsHeld != voice.IsHeld)
        {
            player.IsHeld = voice.IsHeld;
            if (player.IsMusic && voice.IsHeld) Raylib.PauseMusicStream(player.Music);
            else if (player.IsMusic) Raylib.ResumeMusicStream(player.Music);
            else if (voice.IsHeld) Raylib.PauseSound(player.Sound);
            else Raylib.ResumeSound(player.Sound);
        }
        // The stream is refilled only here; without a call in time it runs dry.
        if (player.IsMusic) Raylib.UpdateMusicStream(player.Music);
    }

    private Player Start(Voice voice)
    {
        var player = new Player();
        if (voice.Loops) StartMusic(player, voice);
        else StartSound(player, voice);
        return player;
    }

    private static void StartMusic(Player player, Voice voice)
    {
        if (voice.Clip.Read() is not { Length: > 0 } file) return;
        // The stream reads from the file while it plays, so the file must stay where it is.
        player.Data = GCHandle.Alloc(file, GCHandleType.Pinned);
        using var type = new AnsiBuffer(".wav");
        player.Music = Raylib.LoadMusicStreamFromMemory(type.AsPointer(), (byte*)player.Data.AddrOfPinnedObject(), file.Length);
        player.IsMusic = Raylib.IsMusicValid(player.Music);
        if (player.IsMusic) Raylib.PlayMusicStream(player.Music);
        else Log.Error($"The sound {voice.Clip.Name} cannot be read");
    }

    private void StartSound(Player player, Voice voice)
    {
        if (!clips.TryGetValue(voice.Clip, out var clip))
        {
            // An empty clip isn't remembered and is read again for the next voice. One that can't
            // be decoded is remembered, so its error is logged once.
            if (voice.Clip.Read() is not { Length: > 0 } file) return;
            var wave = Raylib.LoadWaveFromMemory(".wav", file);
            clips[voice.Clip] = clip = Raylib.LoadSoundFromWave(wave);
            Raylib.UnloadWave(wave);
            if (!Raylib.IsSoundValid(clip)) Log.Error($"The sound {voice.Clip.Name} cannot be read");
        }
        if (!Raylib.IsSoundValid(clip)) return;
        player.Sound = Raylib.LoadSoundAlias(clip);
        if (voice.Pitch != 1) Raylib.SetSoundPitch(player.Sound, voice.Pitch);
        Raylib.PlaySound(player.Sound);
    }

    private static void End(Player player)
    {
        // The stream goes before the pin, since it reads from the pinned bytes. A FrameCount of 0
        // means that no alias was made; a stream that failed to load leaves just its pin to free.
        if (player.IsMusic) Raylib.UnloadMusicStream(player.Music);
        else if (player.Sound.FrameCount > 0) Raylib.UnloadSoundAlias(player.Sound);
        if (player.Data.IsAllocated) player.Data.Free();
    }

    public void Dispose()
    {
        if (!hasDevice) return;
        // Aliases share the samples of their clip, so they go first, then the clips, and the
        // device last.
        foreach (var player in players.Values) End(player);
        foreach (var clip in clips.Values)
            if (clip.FrameCount > 0) Raylib.UnloadSound(clip);
        Raylib.DetachAudioMixedProcessor(&Limit);
        Raylib.CloseAudioDevice();
    }
}
