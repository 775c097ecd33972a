/*
 * Keeps the keys, pointers, sticks and typed characters that code sets, until Read copies them
 * into a snapshot. Keys, sticks and the mouse persist from read to read, while typed characters
 * are handed over once and a lifted finger is reported one last time. The pointer methods go
 * through Set, which changes only what they pass.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Input that code makes: for tests, and when there is no window.</summary>
public sealed class ScriptedInput : IInputSource
{
    private readonly KeySet _held = new();
    private readonly List<(int Id, Vector2 Position, bool IsDown)> _pointers = [(0, default, false)];
    private readonly List<char> _typed = [];

    public string Clipboard { get; set; } = "";

    /// <summary>Where a keyboard differs from an English one.</summary>
    public Dictionary<Key, char> Printed { get; } = [];

    public bool HasGamepad { get; set; } = true;

    public Vector2 LeftStick { get; set; }

    public Vector2 RightStick { get; set; }

    public char? PrintedOn(Key key) => Printed.TryGetValue(key, out var printed) ? printed : null;

    public void Hold(Key key)
    {
        // Both keys also type a control character, but only on going down: holding Enter twice
        // without a Release adds one '\r'.
        if (key is Key.Backspace or Key.Enter && !_held[key]) _typed.Add(key == Key.Enter ? '\r' : '\b');
        _held[key] = true;
    }

    public void Release(Key key) => _held[key] = false;

    public void Type(string text) => _typed.AddRange(text);

    /// <summary>Moves the mouse (0) or a finger, without pressing.</summary>
    public void MoveTo(float x, float y, int pointer = 0) => Set(pointer, new Vector2(x, y), null);

    public void PressAt(float x, float y, int pointer = 0) => Set(pointer, new Vector2(x, y), true);

    /// <summary>Lifts it where it is.</summary>
    public void Lift(int pointer = 0) => Set(pointer, null, false);

    public void Read(InputSnapshot into)
    {
        into.Keys.CopyFrom(_held);
        into.Pointers.AddRange(_pointers);
        into.Typed.AddRange(_typed);
        into.HasGamepad = HasGamepad;
        into.LeftStick = LeftStick;
        into.RightStick = RightStick;
        _typed.Clear();
        // Must follow the copy, so that a lifted finger is still reported once as up. The mouse,
        // id 0, stays.
        _pointers.RemoveAll(pointer => pointer is { Id: > 0, IsDown: false });
    }

    /// <summary>
    /// Null keeps the old value. An unknown id starts at (0, 0) and up, so MoveTo(5, 5, 1) adds a
    /// finger that isn't down.
    /// </summary>
    private void Set(int id, Vector2? position, bool? isDown)
    {
        var at = _pointers.FindIndex(pointer => pointer.Id == id);
        var old = at < 0 ? (id, default, false) : _pointers[at];
        var changed = (id, position ?? old.Item2, isDown ?? old.Item3);
        if (at < 0) _pointers.Add(changed);
        else _pointers[at] = changed;
    }
}
