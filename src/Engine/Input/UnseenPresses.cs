using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// What was pressed since the game last looked, and is perhaps over: each press is seen for a frame where it was made, and that
/// it ended before the next one.
/// </summary>
internal sealed class UnseenPresses
{
    /// <summary>Who presses on and on while nothing answers doesn't mean all of it.</summary>
    private const int Most = 2;

    private readonly byte[] _keys = new byte[(int)Key.StickDown + 1];
    private readonly KeySet _seen = new();
    private readonly Queue<Vector2> _clicks = new(Most);

    /// <summary>Where the mouse was seen last.</summary>
    private Vector2 _place;
    private bool _isDown;
    private bool _hasJustClicked;

    public void Add(Key key) => _keys[(int)key] = (byte)Math.Min(Most, _keys[(int)key] + 1);

    public void AddClick(Vector2 place)
    {
        if (_clicks.Count < Most) _clicks.Enqueue(place);
    }

    /// <param name="keys">Those that are down now, and then what the game sees of them.</param>
    public void Read(KeySet keys)
    {
        for (var key = Key.None; key <= Key.StickDown; key++)
        {
            if (_keys[(int)key] == 0) continue;
            keys[key] = !_seen[key];
            if (keys[key]) _keys[(int)key]--;
        }
        _seen.CopyFrom(keys);
    }

    /// <summary>The same for the mouse.</summary>
    public (Vector2 Place, bool IsDown) Read(Vector2 place, bool isDown)
    {
        var isNext = !_isDown && _clicks.Count > 0;
        if (isNext) place = _clicks.Dequeue();
        // It was let go unseen.
        else if (_isDown && (_clicks.Count > 0 || _hasJustClicked && !isDown)) (place, isDown) = (_place, false);
        (_place, _isDown, _hasJustClicked) = (place, isNext || isDown, isNext);
        return (_place, _isDown);
    }
}
