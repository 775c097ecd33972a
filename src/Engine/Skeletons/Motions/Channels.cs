namespace Eightfold.Engine;

/// <summary>
/// The channels of a pose laid out in one row of numbers. The pose "neutral" lists them all; those that move the
/// figure as a whole are always there.
/// </summary>
internal sealed class Channels
{
    private static readonly Dictionary<string, float[]> Whole = new() { ["at"] = [0, 0], ["roll"] = [0], ["turn"] = [0], ["size"] = [1, 1] };

    private readonly Dictionary<string, (int Start, int Count)> _places = [];

    public Channels(IReadOnlyDictionary<string, float[]> neutral, MotionRules rules)
    {
        var all = neutral.Concat(Whole.Where(channel => !neutral.ContainsKey(channel.Key))).ToList();
        foreach (var (name, numbers) in all)
        {
            _places[name] = (Count, numbers.Length);
            Count += numbers.Length;
        }
        Neutral = [.. all.SelectMany(channel => channel.Value)];
        Lag = new float[Count];
        IsAngle = new bool[Count];
        foreach (var (name, (start, count)) in _places)
            for (var i = 0; i < count; i++)
            {
                Lag[start + i] = rules.Lag.TryGetValue(name, out var lag) ? lag.OrZero(i) : 0;
                IsAngle[start + i] = TurnsAround(name, i, rules);
            }
    }

    public int Count { get; }

    public float[] Neutral { get; }

    public float[] Lag { get; }

    /// <summary>The numbers that go the short way round between two animations.</summary>
    public bool[] IsAngle { get; }

    public bool Has(string name) => _places.ContainsKey(name);

    public (int Start, int Count) this[string name] => _places[name];

    /// <summary>Where a number stands, or −1 for a channel that this set doesn't have.</summary>
    public int Find(string name, int index = 0) => _places.TryGetValue(name, out var place) ? place.Start + index : -1;

    private static bool TurnsAround(string name, int index, MotionRules rules) =>
        name is "lean" or "weapon" or "weaponBack" or "roll" or "turn"
        || rules.Arms.ContainsKey(name) || rules.Turns.ContainsKey(name) || rules.Bends.ContainsKey(name)
        || rules.Legs.ContainsKey(name) && index == 2;
}
