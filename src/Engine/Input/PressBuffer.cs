using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Buffers presses between two reads, so that short ones aren't missed. Each press is reported for one frame at its
/// position, and then as released before the next one.
/// </summary>
internal sealed class PressBuffer
{
    /// <summary>
    /// Maximum number of buffered presses of the same key. A player who keeps pressing while the game doesn't respond
    /// doesn't mean all of them.
    /// </summary>
    private const int MaxPressesPerKey = 2;

    private readonly byte[] _pressCounts = new byte[(int)Key.StickDown + 1];
    private readonly KeySet _reportedKeys = new();
    private readonly Queue<Vector2> _clicks = new(MaxPressesPerKey);

    /// <summary>Last reported position of the mouse.</summary>
    private Vector2 _position;
    private bool _isDown;
    private bool _hasJustClicked;

    public void Add(Key key) => _pressCounts[(int)key] = (byte)Math.Min(MaxPressesPerKey, _pressCounts[(int)key] + 1);

    public void AddClick(Vector2 position)
    {
        if (_clicks.Count < MaxPressesPerKey) _clicks.Enqueue(position);
    }

    /// <param name="keys">Keys that are down now; changed to those that the game sees as down.</param>
    public void Read(KeySet keys)
    {
        for (var key = Key.None; key <= Key.StickDown; key++)
        {
            if (_pressCounts[(int)key] == 0) continue;
            keys[key] = !_reportedKeys[key];
            if (keys[key]) _pressCounts[(int)key]--;
        }
        _reportedKeys.CopyFrom(keys);
    }

    /// <summary>The same for the left mouse button.</summary>
    public (Vector2 Place, bool IsDown) Read(Vector2 position, bool isDown)
    {
        var hasClick = !_isDown && _clicks.Count > 0;
        if (hasClick) position = _clicks.Dequeue();
        // The button was released between two reads.
        else if (_isDown && (_clicks.Count > 0 || _hasJustClicked && !isDown)) (position, isDown) = (_position, false);
        (_position, _isDown, _hasJustClicked) = (position, hasClick || isDown, hasClick);
        return (_position, _isDown);
    }
}
