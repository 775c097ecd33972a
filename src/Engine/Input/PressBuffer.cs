using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Buffers presses between two polls, so that short ones aren't lost. Each press is reported as down for at least one
/// frame, and then as released before the next one.
/// </summary>
internal sealed class PressBuffer
{
    /// <summary>
    /// Maximum number of buffered presses of the same key. If the game doesn't respond, players press repeatedly, and
    /// not all of these presses are intended.
    /// </summary>
    private const int MaxPressesPerKey = 2;

    /// <summary>Presses that haven't been reported yet, in chronological order.</summary>
    private readonly List<Key> _presses = [];
    private readonly KeySet _reportedKeys = new();
    private readonly Queue<Vector2> _clicks = new(MaxPressesPerKey);

    /// <summary>Last reported position of the mouse.</summary>
    private Vector2 _position;
    private bool _isDown;
    private bool _hasJustClicked;

    /// <summary>Whether clicks wait for the next frame, because a key was pressed in this one.</summary>
    private bool _delaysClicks;

    public void Add(Key key)
    {
        if (_presses.Count(pressed => pressed == key) < MaxPressesPerKey) _presses.Add(key);
    }

    public void AddClick(Vector2 position)
    {
        if (_clicks.Count < MaxPressesPerKey) _clicks.Enqueue(position);
    }

    /// <param name="keys">In: the keys that are down. Out: the keys that are reported as down.</param>
    /// <param name="hasPolled">
    /// Whether the window has been polled since the last read. At low frame rates, several logic frames follow a poll. A
    /// short press lasts for all of them, since a jump would be too low after a single one.
    /// </param>
    /// <param name="keepsOrder">
    /// Whether presses of different keys are reported one after another, and then the clicks. For several logic frames
    /// that follow a poll: an attack right after a jump would otherwise replace it.
    /// </param>
    public void Read(KeySet keys, bool hasPolled, bool keepsOrder)
    {
        _delaysClicks = keepsOrder && _presses.Count > 0;
        if (!hasPolled) keys.Add(_reportedKeys);
        if (_presses.Count > 0)
            foreach (var (index, key) in _presses.Distinct().ToList().Index())
            {
                keys[key] = !_reportedKeys[key] && (index == 0 || !keepsOrder);
                if (keys[key]) _presses.Remove(key);
            }
        _reportedKeys.CopyFrom(keys);
    }

    /// <summary>
    /// Returns the mouse position and the state of the left button to report in this frame. Each buffered click is
    /// reported as down for one frame, at its position.
    /// </summary>
    public (Vector2 Position, bool IsDown) Read(Vector2 position, bool isDown)
    {
        if (_delaysClicks && _clicks.Count > 0) return (_position, _isDown);
        var hasClick = !_isDown && _clicks.Count > 0;
        if (hasClick) position = _clicks.Dequeue();
        // The button was released between two reads. The release is reported at the position of the press.
        else if (_isDown && (_clicks.Count > 0 || _hasJustClicked && !isDown)) (position, isDown) = (_position, false);
        (_position, _isDown, _hasJustClicked) = (position, hasClick || isDown, hasClick);
        return (_position, _isDown);
    }
}
