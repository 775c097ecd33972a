using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A text that the player writes.</summary>
public sealed class InputField : Control, IDragTarget
{
    private readonly Changing<string> _value = new("");
    private InputMarks _marks = null!;
    private int _caret;
    private int _anchor;

    /// <summary>What is written. Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public string Value
    {
        get => _value.Value;
        set
        {
            _value.Set(value);
            ShowValue();
        }
    }

    public Listeners<string> Changed => _value.Changed;

    /// <summary>Enter was pressed in it.</summary>
    public Listeners<string> Submitted { get; } = new();

    /// <summary>The player went on to something else.</summary>
    public Listeners<string> Left { get; } = new();

    /// <summary>The most characters that it takes; 0 for any number.</summary>
    public int Limit { get; set; }

    public InputKind Kind { get; set; }

    /// <summary>Decides in place of <see cref="Kind"/>: the text so far, where the character goes, and which one it is.</summary>
    public Func<string, int, char, bool>? Accepts { get; set; }

    /// <summary>Enter begins a new line.</summary>
    public bool SeveralLines { get; set; }

    public bool IsTyping { get; private set; }

    /// <summary>Where the next character goes.</summary>
    public int Caret
    {
        get => Math.Min(_caret, Value.Length);
        set => Select(value, value);
    }

    public (int Start, int End) Selection => (Math.Min(Caret, Anchor), Math.Max(Caret, Anchor));

    [FromTemplate] private Text Text { get; set; } = null!;

    /// <summary>Shown while nothing is written.</summary>
    [FromTemplate] private Text? Placeholder { get; set; }

    private int Anchor => Math.Min(_anchor, Value.Length);

    public void SetSilently(string value)
    {
        _value.SetSilently(value);
        ShowValue();
    }

    /// <summary>Marks a part of the text; the caret stands at its end.</summary>
    public void Select(int from, int to)
    {
        _anchor = Math.Clamp(from, 0, Value.Length);
        _caret = Math.Clamp(to, 0, Value.Length);
        ShowMarks();
    }

    void IDragTarget.OnTouch(Pointer pointer) { }

    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move) => Reacts;

    void IDragTarget.OnDrag(Pointer pointer, Vector2 move) => Select(_anchor, IndexAt(pointer));

    void IDragTarget.OnDragEnd(Pointer pointer) { }

    protected internal override void OnCreated()
    {
        Text.Rich = false;
        _marks = InputMarks.Below(Text);
        ShowValue();
    }

    protected internal override void OnEveryFrame()
    {
        // It was switched off meanwhile.
        if (IsTyping && !Reacts) FocusChanged();
        if (!IsTyping) return;
        var input = World.Input;
        var (shift, control) = (input.IsHeld(Key.Shift), input.IsHeld(Key.Control));
        foreach (var typed in input.Typed)
        {
            if (typed == '\b') Delete(back: true, control);
            else if (typed == '\r') Enter();
            else Insert(typed.ToString());
            if (!IsTyping) return;
        }
        // With Alt it writes letters, as ą.
        if (control && !input.IsHeld(Key.Alt)) FollowShortcuts(input);
        if (input.Repeats(Key.Delete)) Delete(back: false, control);
        if (input.Repeats(Key.Left)) Move(Next(Caret, -1, control), shift);
        if (input.Repeats(Key.Right)) Move(Next(Caret, 1, control), shift);
        if (input.Repeats(Key.Home)) Move(0, shift);
        if (input.Repeats(Key.End)) Move(Value.Length, shift);
        if (SeveralLines && input.Repeats(Key.Up)) Move(Line(-1), shift);
        if (SeveralLines && input.Repeats(Key.Down)) Move(Line(1), shift);
        // Out of a single line the arrows lead as Tab does.
        if (input.WentDown(Key.Tab) || !SeveralLines && (input.WentDown(Key.Up) || input.WentDown(Key.Down)))
            World.Pointers.Focus.Move(input.IsHeld(Key.Up) || shift ? Vector2.UnitY : -Vector2.UnitY);
        if (input.WentDown(Key.Escape)) World.Pointers.Focus.Set(null);
    }

    internal override void FocusChanged()
    {
        base.FocusChanged();
        var isTyping = ReferenceEquals(World.Pointers.Focus.Control, this) && Reacts;
        if (isTyping == IsTyping) return;
        IsTyping = World.Input.IsTyping = isTyping;
        if (isTyping && World.Pointers.Focus.IsShown)
        {
            Select(0, Value.Length);
            World.Input.Forget();
        }
        ShowMarks();
        if (!isTyping) Left.Tell(Value);
    }

    protected override void OnPressed(Pointer? pointer)
    {
        if (pointer is not null) Move(IndexAt(pointer), keepsAnchor: World.Input.IsHeld(Key.Shift));
    }

    private void FollowShortcuts(InputState input)
    {
        var (start, end) = Selection;
        if (input.WentDown(input.KeyOf('A'))) Select(0, Value.Length);
        if (input.Repeats(input.KeyOf('V'))) Insert(input.Clipboard);
        var cuts = input.WentDown(input.KeyOf('X'));
        if (!cuts && !input.WentDown(input.KeyOf('C')) || start == end || Kind == InputKind.Password) return;
        input.Clipboard = Value[start..end];
        if (cuts) Replace(start, end, "");
    }

    private void Enter()
    {
        if (SeveralLines)
        {
            Insert("\n");
            return;
        }
        // Whoever has more to write takes the focus back.
        World.Pointers.Focus.Set(null);
        // Where nobody waits for the line, a button may.
        if (Submitted.AreAny) Submitted.Tell(Value);
        else World.Pointers.Focus.Press(Key.Enter);
    }

    /// <summary>Writes as much of a text as is allowed in the place of the selection.</summary>
    private void Insert(string text)
    {
        var (start, end) = Selection;
        var (before, after) = (Value[..start], Value[end..]);
        // Where there is room for one line, the words of several stay apart.
        if (!SeveralLines && text.Contains('\n'))
            text = string.Join(' ', text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        var written = before;
        foreach (var character in text)
        {
            if (!IsAccepted(written + after, written.Length, character)) continue;
            var longer = Append(written, character);
            // Half a sign is none.
            var other = char.IsHighSurrogate(character) ? 1 : 0;
            if (Limit > 0 && longer.Length + other + after.Length > Limit) break;
            written = longer;
        }
        if (written != before) Replace(0, end, written);
    }

    /// <summary>A mark becomes one with its letter, as most keyboards write it: else a name looks like another, and isn't found.</summary>
    private static string Append(string text, char character) =>
        IsMark(character) && text.Length > 0 && char.IsLetter(text[^1]) && $"{text[^1]}{character}".Normalize() is [var letter]
            ? text[..^1] + letter
            : text + character;

    private static bool IsMark(char character) => char.GetUnicodeCategory(character) == UnicodeCategory.NonSpacingMark;

    private bool IsAccepted(string text, int at, char character)
    {
        if (character == '\n' ? !SeveralLines : char.IsControl(character)) return false;
        if (char.IsLowSurrogate(character) && (at == 0 || !char.IsHighSurrogate(text[at - 1]))) return false;
        if (Accepts is { } accepts) return accepts(text, at, character);
        return Kind switch
        {
            InputKind.Letters => char.IsLetterOrDigit(character) || IsMark(character),
            InputKind.Digits => char.IsAsciiDigit(character),
            InputKind.Number => char.IsAsciiDigit(character) || character == '-' && at == 0 && !text.StartsWith('-') || character == '.' && !text.Contains('.'),
            InputKind.Email => char.IsAsciiLetterOrDigit(character) || "@.!#$%&'*+-/=?^_`{|}~".Contains(character),
            _ => true,
        };
    }

    private void Delete(bool back, bool wholeWord)
    {
        var (start, end) = Selection;
        if (start == end)
        {
            var other = Next(Caret, back ? -1 : 1, wholeWord);
            (start, end) = (Math.Min(start, other), Math.Max(end, other));
        }
        if (start < end) Replace(start, end, "");
    }

    private void Replace(int start, int end, string text)
    {
        var changed = Value[..start] + text + Value[end..];
        _caret = _anchor = start + text.Length;
        Value = changed;
    }

    private void Move(int to, bool keepsAnchor) => Select(keepsAnchor ? Anchor : to, to);

    /// <summary>The next place for the caret: letters with their marks count as one.</summary>
    private int Next(int from, int step, bool wholeWord)
    {
        var starts = StringInfo.ParseCombiningCharacters(Value);
        var at = Array.BinarySearch(starts, from);
        if (at < 0) at = ~at;
        at += step;
        if (wholeWord)
            while (at > 0 && at < starts.Length && !(char.IsWhiteSpace(Value[starts[at] - 1]) && !char.IsWhiteSpace(Value[starts[at]])))
                at += step;
        return at < 0 ? 0 : at >= starts.Length ? Value.Length : starts[at];
    }

    private int Line(int step)
    {
        var here = Text.Caret(Caret);
        return Text.IndexAt(here.Center - new Vector2(0, here.Height * step));
    }

    private int IndexAt(Pointer pointer)
    {
        var point = Text.Transform.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0));
        return Math.Clamp(Text.IndexAt(new Vector2(point.X, point.Y)), 0, Value.Length);
    }

    private void ShowValue()
    {
        if (Stage < ComponentStage.Created) return;
        Text.Content = Kind == InputKind.Password ? new string('•', Value.Length) : Value;
        if (Placeholder is { } placeholder) placeholder.Object.ActiveSelf = Value == "";
        ShowMarks();
    }

    private void ShowMarks()
    {
        if (Stage < ComponentStage.Created) return;
        _marks.Show(Selection, Caret, IsTyping);
    }
}
