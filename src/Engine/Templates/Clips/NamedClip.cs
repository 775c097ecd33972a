namespace Eightfold.Engine;

/// <summary>A named motion of a template's objects: members that change over time, and calls on the way.</summary>
public sealed class NamedClip
{
    private float _length;

    public string Name { get; set; } = "";

    /// <summary>In seconds; up to the last key or event unless written.</summary>
    public float Length
    {
        get => _length > 0 ? _length : _length = Longest();
        set => _length = value;
    }

    public bool Loop { get; set; }

    public List<Track> Tracks { get; } = [];

    public List<ClipCall> Events { get; } = [];

    private float Longest()
    {
        var longest = (float)Clock.FrameLength;
        foreach (var track in Tracks) longest = Math.Max(longest, track.Length);
        foreach (var happening in Events) longest = Math.Max(longest, happening.Time);
        return longest;
    }
}

/// <summary>A call in the course of a clip.</summary>
public sealed class ClipCall
{
    public float Time { get; set; }

    public Action Call { get; set; } = () => { };
}
