namespace Engine;

/// <summary>
/// Plays the clips of the figure on its object, below it or above it. A state is a slot of the figure ("run", "attack1"), or one
/// that <see cref="Assign"/> gave a clip. Flags hold a state while they are on, triggers play one once; a clip that has run out
/// goes back to what the flags hold, else to "stand". Only "death" keeps its last pose.
/// Clip events call the operation of their name on the components of the animator's object, else on the nearest object above that knows it.
/// </summary>
public sealed class Animator : Component
{
    private const string Rest = "stand", LastPose = "death";
    private const float FlagBlend = 0.12f, RestBlend = 0.2f;

    /// <summary>Beyond these a run would float or scurry, which looks worse than feet that slip a little.</summary>
    private const float SlowestPace = 0.55f, FastestPace = 1.9f;
    private const int MostLayers = 4;

    private struct Layer
    {
        internal Clip Clip;
        /// <summary>Seconds of the clip, counted on through all rounds of a loop.</summary>
        internal double Time;
        internal float Blended, BlendLength;

        internal readonly float Share => BlendLength <= 0 ? 1 : MathF.Min(1, Blended / BlendLength);
    }

    /// <summary>Goes on while the game is held or slowed.</summary>
    public bool realTime;
    /// <summary>0 holds the pose.</summary>
    public float speed = 1;

    /// <summary>Metres a second at which the figure is carried. Above 0, clips that stride keep pace with it instead of following the speed.</summary>
    [State] public float groundSpeed;

    [State] private readonly Layer[] layers = new Layer[MostLayers];
    [State] private int count;
    [State] private bool isShown;
    [State] private FigureRenderer? figure;
    [State] private Dictionary<string, Clip>? assigned;
    [State] private Dictionary<string, int>? numbers;
    [State] private List<string>? flags;

    /// <summary>The state that was started last; earlier ones may still be fading away under it.</summary>
    [State] public string State { get; private set; } = "";

    /// <summary>Counts up with every start of a state, so that a clip that begins anew can be told from one that goes on.</summary>
    [State] public int Starts { get; private set; }

    public Clip? Clip => count == 0 ? null : layers[count - 1].Clip;

    /// <summary>How often the clip has been played through: 0.9 near the first end; loops count on, others stay at 1.</summary>
    public float NormalizedTime => count == 0 ? 0 : (float)(layers[count - 1].Time / layers[count - 1].Clip.Length);

    public FigureRenderer? Figure =>
        figure = figure.IfExists() ?? Host.GetBelow<FigureRenderer>(hiddenToo: true) ?? Host.GetAbove<FigureRenderer>();

    /// <summary>The clip of a state, or null when the figure has none.</summary>
    public Clip? Find(string state)
    {
        if (assigned is not null && assigned.TryGetValue(state, out var own)) return own;
        return state.Length == 0 ? null : Figure?.Poser?.Model.FindClip(state);
    }

    /// <summary>Gives a state a clip of the figure, whatever the figure calls it. Null takes it away again.</summary>
    public void Assign(string state, Clip? clip)
    {
        if (clip is null) assigned?.Remove(state);
        else (assigned ??= [])[state] = clip;
    }

    public void SetBool(string flag, bool on)
    {
        flags ??= [];
        if (flags.Contains(flag) == on) return;
        if (on)
        {
            flags.Add(flag);
            Start(flag, Variant(flag), FlagBlend);
        }
        else
        {
            flags.Remove(flag);
            if (State == flag) GoBack();
        }
    }

    public bool GetBool(string flag) => flags?.Contains(flag) == true;

    /// <summary>"IdleNum" 1 lets the flag "idle" play the figure's second "idle" clip, if it has several.</summary>
    public void SetInteger(string name, int value) => (numbers ??= [])[name] = value;

    /// <summary>Takes effect inside the call, so that there is nothing to take back later.</summary>
    public void SetTrigger(string trigger) => Start(trigger, Find(trigger), FlagBlend);

    /// <summary>Shows a state at once. One that is on its way already goes on.</summary>
    public void Play(string state)
    {
        if (State == state && Clip is { } clip && (clip.IsLooping || NormalizedTime < 1)) return;
        Start(state, Find(state), 0);
    }

    /// <summary>Starts a state anew while the pose flows over into it.</summary>
    /// <param name="share">How long that takes, as a share of the new clip.</param>
    public void CrossFade(string state, float share)
    {
        if (Find(state) is { } clip) Start(state, clip, share * clip.Length);
    }

    private Clip? Variant(string flag)
    {
        if (numbers is not null)
            foreach (var (name, value) in numbers)
                if (value > 0 && name.Length == flag.Length + 3 && name.StartsWith(flag, StringComparison.OrdinalIgnoreCase) && name.EndsWith("Num"))
                    return Find(flag + (value + 1));
        return Find(flag);
    }

    private void Start(string state, Clip? clip, float blend)
    {
        if (clip is null) return;
        Starts++;
        State = state;
        isShown = false;
        // A loop that is left and taken up again before anything has moved simply goes on.
        if (clip.IsLooping && blend > 0 && count > 1 && layers[count - 1].Blended == 0 && layers[count - 2].Clip == clip && state != Rest)
        {
            count--;
            return;
        }
        // Started twice before it moved: the later call decides how it blends.
        if (count > 0 && layers[count - 1] is { Time: 0 } fresh && fresh.Clip == clip) count--;
        if (blend <= 0 || count == 0) count = 0;
        else if (count == MostLayers)
        {
            Array.Copy(layers, 1, layers, 0, MostLayers - 1);
            count--;
        }
        layers[count] = new Layer { Clip = clip, BlendLength = count == 0 ? 0 : blend };
        count++;
    }

    private void GoBack()
    {
        for (int i = (flags?.Count ?? 0) - 1; i >= 0; i--)
            if (Variant(flags![i]) is { IsLooping: true } held)
            {
                if (State != flags[i]) Start(flags[i], held, RestBlend);
                return;
            }
        if (State != Rest) StartRest(RestBlend);
    }

    /// <summary>Each at another point of the clip, so that a row of people doesn't breathe as one.</summary>
    private void StartRest(float blend)
    {
        if (Find(Rest) is not { } clip) return;
        Start(Rest, clip, blend);
        if (clip.IsLooping) layers[count - 1].Time = clip.Length * (serial * 0.37 % 0.8);
    }

    protected internal override void OnEnabled()
    {
        Animators.Running.Add(this);
        if (count > 0) return;
        if (flags is { Count: > 0 }) Start(flags[^1], Variant(flags[^1]), 0);
        if (count == 0) StartRest(0);
    }

    protected internal override void OnDisabled()
    {
        // Switched off, it holds its pose; hidden, it begins anew when shown again.
        if (!Host.ActiveInTree)
        {
            count = 0;
            State = "";
        }
    }

    internal void Step() => Advance(realTime ? Clock.RealDelta : Clock.Delta);

    /// <summary>Plays on by some seconds; 0 only brings the figure into its pose.</summary>
    public void Advance(float seconds)
    {
        float passed = seconds * speed;
        if (count == 0 || passed == 0 && isShown) return;

        ref var top = ref layers[count - 1];
        bool wasOver = !top.Clip.IsLooping && top.Time >= top.Clip.Length;
        double from = top.Time;
        for (int i = 0; i < count; i++)
        {
            ref var layer = ref layers[i];
            layer.Time += groundSpeed > 0 && passed > 0 && layer.Clip.Strides ? seconds * Pace(layer.Clip) : passed;
            if (!layer.Clip.IsLooping) layer.Time = Math.Clamp(layer.Time, 0, layer.Clip.Length);
            layer.Blended += MathF.Abs(passed);
        }
        if (top.Share >= 1 && count > 1)
        {
            layers[0] = top;
            count = 1;
        }

        // The end of a clip stands for one whole frame, so that nobody who watches for it can miss it.
        if (wasOver && passed > 0 && State != LastPose) GoBack();
        else if (passed > 0) RaiseEvents(layers[count - 1], from);
        Show();
    }

    private float Pace(Clip clip) => Figure?.Poser?.Model.GroundSpeed(clip) * Figure?.Host.Scale.Z is > 0 and float own
        ? Math.Clamp(groundSpeed / own, SlowestPace, FastestPace)
        : speed;

    private void RaiseEvents(in Layer played, double from)
    {
        var clip = played.Clip;
        double to = played.Time;
        if (clip.Events.Count == 0 || to <= from) return;
        int before = Starts;
        int round = clip.IsLooping ? (int)(from / clip.Length) : 0, last = clip.IsLooping ? (int)(to / clip.Length) : 0;
        for (; round <= last; round++)
            for (int i = 0; i < clip.Events.Count; i++)
            {
                double at = clip.Events[i].Time + round * (double)clip.Length;
                if (at > to || at < from || at == from && from > 0) continue;
                Operations.CallNearest(Host, clip.Events[i].Operation);
                // An operation may have started something else; the rest of this clip is then never reached.
                if (Starts != before || !this.Exists()) return;
            }
    }

    private void Show()
    {
        isShown = true;
        if (Figure?.Poser is not { } poser) return;
        poser.Clear();
        for (int i = 0; i < count; i++)
        {
            float weight = layers[i].Share;
            for (int above = i + 1; above < count; above++) weight *= 1 - layers[above].Share;
            poser.Add(layers[i].Clip, (float)layers[i].Time, weight);
        }
    }
}
