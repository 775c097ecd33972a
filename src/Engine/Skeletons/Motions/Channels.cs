namespace Eightfold.Engine;

/// <summary>
/// Layout of a pose, which is an array of numbers. Each channel, such as an arm or "roll", is a named range of it. The
/// pose "neutral" defines the channels. Those that move the whole figure always exist.
/// </summary>
internal sealed class Channels
{
    private static readonly Dictionary<string, float[]> FigureChannels = new() { ["at"] = [0, 0], ["roll"] = [0], ["turn"] = [0], ["size"] = [1, 1] };

    private readonly Dictionary<string, (int Start, int Count)> _ranges = [];

    public Channels(IReadOnlyDictionary<string, float[]> neutral, MotionRules rules)
    {
        var all = neutral.Concat(FigureChannels.Where(channel => !neutral.ContainsKey(channel.Key))).ToList();
        foreach (var (name, values) in all)
        {
            _ranges[name] = (NumberCount, values.Length);
            NumberCount += values.Length;
        }
        NeutralPose = [.. all.SelectMany(channel => channel.Value)];
        Delays = new float[NumberCount];
        IsAngle = new bool[NumberCount];
        foreach (var (name, (start, count)) in _ranges)
            for (var i = 0; i < count; i++)
            {
                Delays[start + i] = rules.Lag.TryGetValue(name, out var lag) ? lag.AtOrZero(i) : 0;
                IsAngle[start + i] = IsAngleNumber(name, i, rules);
            }
    }

    public int NumberCount { get; }

    public float[] NeutralPose { get; }

    /// <summary>Frames by which each number lags behind the animation.</summary>
    public float[] Delays { get; }

    /// <summary>Whether each number is an angle. Angles are blended along the shortest rotation.</summary>
    public bool[] IsAngle { get; }

    public bool Contains(string name) => _ranges.ContainsKey(name);

    public (int Start, int Count) this[string name] => _ranges[name];

    /// <summary>Returns the index of a channel's number in the pose, or −1 if the channel doesn't exist.</summary>
    public int IndexOf(string name, int index = 0) => _ranges.TryGetValue(name, out var range) ? range.Start + index : -1;

    private static bool IsAngleNumber(string name, int index, MotionRules rules) =>
        name is "lean" or "weapon" or "weaponBack" or "roll" or "turn"
        || rules.Arms.ContainsKey(name) || rules.RotatedParts.ContainsKey(name) || rules.BentParts.ContainsKey(name)
        || rules.Legs.ContainsKey(name) && index == 2;
}
