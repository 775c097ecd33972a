namespace Eightfold.Engine;

/// <summary>A named animation clip for the objects of a template: members that change over time, and events.</summary>
public sealed class NamedClip
{
    private float _length;

    public string Name { get; set; } = "";

    /// <summary>Length in seconds. By default up to the last key or event.</summary>
    public float Length
    {
        get => _length > 0 ? _length : _length = CalculateLength();
        set => _length = value;
    }

    public bool Loop { get; set; }

    public List<Track> Tracks { get; } = [];

    public List<ClipCall> Events { get; } = [];

    private float CalculateLength()
    {
        var longest = (float)Clock.FrameLength;
        foreach (var track in Tracks) longest = Math.Max(longest, track.Length);
        foreach (var clipEvent in Events) longest = Math.Max(longest, clipEvent.Time);
        return longest;
    }
}

/// <summary>An event of a clip: a method that is called at a certain time.</summary>
public sealed class ClipCall
{
    public float Time { get; set; }

    public Action Call { get; set; } = () => { };
}
