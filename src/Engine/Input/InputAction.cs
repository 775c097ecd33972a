namespace Eightfold.Engine;

/// <summary>
/// Something the player can do, whatever key, stick or on-screen control does it. It is a button that is held or
/// not, and an axis for those who ask for the value.
/// </summary>
public sealed class InputAction
{
    private readonly List<ControlFeed> _feeds = [];
    private bool _waitsForRelease;

    /// <summary>−1 to 1; 0 while nothing is done.</summary>
    public float Value { get; private set; }

    public bool IsHeld { get; private set; }

    /// <summary>Begun in this frame.</summary>
    public bool WentDown { get; private set; }

    /// <summary>Ended in this frame.</summary>
    public bool WentUp { get; private set; }

    /// <summary>What does it, or pushes it upwards or to the right.</summary>
    public ReadOnlySpan<Key> Keys => Positive;

    /// <summary>What pushes it downwards or to the left.</summary>
    public ReadOnlySpan<Key> KeysBack => Negative;

    internal Key[] Positive { get; set; } = [];
    internal Key[] Negative { get; set; } = [];
    internal Stick Stick { get; set; }

    /// <summary>
    /// Gives an on-screen control a say in the action. From then on the action is possible only while one of its
    /// controls is on: keys and stick count no more than the button one sees.
    /// </summary>
    public ControlFeed AddControl()
    {
        var feed = new ControlFeed(_feeds);
        _feeds.Add(feed);
        return feed;
    }

    /// <summary>Whoever answers it takes it: others don't hear of it.</summary>
    /// <returns>False where it didn't begin now, or somebody has answered.</returns>
    public bool Take()
    {
        var isMeant = WentDown;
        WentDown = false;
        return isMeant;
    }

    internal void Settle(InputState input)
    {
        var value = input.Read(this);
        var isPossible = _feeds.Count == 0;
        foreach (var feed in _feeds)
        {
            if (!feed.IsOn) continue;
            isPossible = true;
            value += feed.Value;
        }
        // What is held across a time without control is no new press; a direction goes on at once.
        if (value == 0) _waitsForRelease = false;
        else if (!isPossible) _waitsForRelease = Negative.Length == 0 && Stick == Stick.None;

        var wasHeld = IsHeld;
        Value = isPossible && !_waitsForRelease ? Math.Clamp(value, -1, 1) : 0;
        IsHeld = Value != 0;
        WentDown = IsHeld && !wasHeld;
        WentUp = !IsHeld && wasHeld;
    }
}
