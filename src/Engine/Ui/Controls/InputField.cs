using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Text input field.</summary>
public sealed class InputField : Control, IDragTarget
{
    private readonly ObservableValue<string> _value = new("");
    private CaretGraphic _caretGraphic = null!;
    private int _caretIndex;
    private int _anchorIndex;

    /// <summary>The entered text. <see cref="Changed"/> is raised whenever it changes, also by code.</summary>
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

    /// <summary>Raised when Enter is pressed in a single-line field.</summary>
    public Listeners<string> Submitted { get; } = new();

    /// <summary>Maximum number of characters; 0 for no limit.</summary>
    public int MaxLength { get; set; }

    /// <summary>Returns whether a character is accepted; null for all. Gets the text so far, the insertion index and the character.</summary>
    public Func<string, int, char, bool>? CharacterFilter { get; set; }

    /// <summary>Whether the text can have several lines. Enter then inserts a line break.</summary>
    public bool IsMultiLine { get; set; }

    public bool IsTyping { get; private set; }

    /// <summary>Index at which the next character is inserted.</summary>
    public int CaretIndex
    {
        get => Math.Min(_caretIndex, Value.Length);
        set => Select(value, value);
    }

    public (int Start, int End) Selection => (Math.Min(CaretIndex, AnchorIndex), Math.Max(CaretIndex, AnchorIndex));

    [FromTemplate] private Text Text { get; set; } = null!;

    /// <summary>Label that is shown while the field is empty.</summary>
    [FromTemplate] private Text? Placeholder { get; set; }

    /// <summary>Index at which the selection began. Its other end is the caret.</summary>
    private int AnchorIndex => Math.Min(_anchorIndex, Value.Length);

    public void SetSilently(string value)
    {
        _value.SetSilently(value);
        ShowValue();
    }

    /// <summary>Selects a range of the text, with the caret at <paramref name="to"/>.</summary>
    public void Select(int from, int to)
    {
        _anchorIndex = Math.Clamp(from, 0, Value.Length);
        _caretIndex = Math.Clamp(to, 0, Value.Length);
        UpdateCaret();
    }

    void IDragTarget.OnTouch(Pointer pointer) { }

    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move) => IsUsable;

    void IDragTarget.OnDrag(Pointer pointer, Vector2 move) => Select(_anchorIndex, IndexAt(pointer));

    void IDragTarget.OnDragEnd(Pointer pointer) { }

    protected internal override void OnCreated()
    {
        Text.Rich = false;
        _caretGraphic = CaretGraphic.AddBehind(Text);
        ShowValue();
    }

    protected internal override void OnEveryFrame()
    {
        // The field was disabled while it had the focus.
        if (IsTyping && !IsUsable) OnFocusChanged();
        if (!IsTyping) return;
        var input = World.Input;
        var (shift, control) = (input.IsHeld(Key.Shift), input.IsHeld(Key.Control));
        foreach (var typed in input.TypedCharacters)
        {
            if (typed == '\b') Delete(backwards: true, control);
            else if (typed == '\r') HandleEnter();
            else Insert(typed.ToString());
            if (!IsTyping) return;
        }
        // Control with Alt is AltGr, which types letters such as ą.
        if (control && !input.IsHeld(Key.Alt)) HandleShortcuts(input);
        if (input.WentDownOrRepeats(Key.Delete)) Delete(backwards: false, control);
        if (input.WentDownOrRepeats(Key.Left)) MoveCaret(NextCaretIndex(CaretIndex, -1, control), shift);
        if (input.WentDownOrRepeats(Key.Right)) MoveCaret(NextCaretIndex(CaretIndex, 1, control), shift);
        if (input.WentDownOrRepeats(Key.Home)) MoveCaret(0, shift);
        if (input.WentDownOrRepeats(Key.End)) MoveCaret(Value.Length, shift);
        if (IsMultiLine && input.WentDownOrRepeats(Key.Up)) MoveCaret(CaretIndexInAdjacentLine(-1), shift);
        if (IsMultiLine && input.WentDownOrRepeats(Key.Down)) MoveCaret(CaretIndexInAdjacentLine(1), shift);
        // In a single-line field, Up and Down move the focus, as Tab does.
        if (input.WentDown(Key.Tab) || !IsMultiLine && (input.WentDown(Key.Up) || input.WentDown(Key.Down)))
            World.Pointers.Focus.Move(input.IsHeld(Key.Up) || shift ? Vector2.UnitY : -Vector2.UnitY);
        if (input.WentDown(Key.Escape)) World.Pointers.Focus.Set(null);
    }

    internal override void OnFocusChanged()
    {
        base.OnFocusChanged();
        var isTyping = ReferenceEquals(World.Pointers.Focus.Control, this) && IsUsable;
        if (isTyping == IsTyping) return;
        IsTyping = World.Input.IsTyping = isTyping;
        if (isTyping && World.Pointers.Focus.IsVisible)
        {
            Select(0, Value.Length);
            World.Input.ConsumePresses();
        }
        UpdateCaret();
    }

    protected override void OnPressed(Pointer? pointer)
    {
        if (pointer is not null) MoveCaret(IndexAt(pointer), extendsSelection: World.Input.IsHeld(Key.Shift));
    }

    private void HandleShortcuts(InputState input)
    {
        var (start, end) = Selection;
        if (input.WentDown(input.KeyForLetter('A'))) Select(0, Value.Length);
        if (input.WentDownOrRepeats(input.KeyForLetter('V'))) Insert(input.Clipboard);
        var isCut = input.WentDown(input.KeyForLetter('X'));
        if (!isCut && !input.WentDown(input.KeyForLetter('C')) || start == end) return;
        input.Clipboard = Value[start..end];
        if (isCut) Replace(start, end, "");
    }

    private void HandleEnter()
    {
        if (IsMultiLine)
        {
            Insert("\n");
            return;
        }
        // Removes the focus before the listeners are called, because one of them may focus the field again for the next line.
        World.Pointers.Focus.Set(null);
        // Without a listener, Enter presses the control that has it as a shortcut.
        if (Submitted.HasAny) Submitted.Notify(Value);
        else World.Pointers.Focus.Press(Key.Enter);
    }

    /// <summary>Replaces the selection with the allowed characters of a text.</summary>
    private void Insert(string text)
    {
        var (start, end) = Selection;
        var (before, after) = (Value[..start], Value[end..]);
        // Several pasted lines are joined with spaces in a single-line field.
        if (!IsMultiLine && text.Contains('\n'))
            text = string.Join(' ', text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        var result = before;
        foreach (var character in text)
        {
            if (!IsAccepted(result + after, result.Length, character)) continue;
            var extended = Append(result, character);
            // Never inserts half of a surrogate pair.
            var missingHalf = char.IsHighSurrogate(character) ? 1 : 0;
            if (MaxLength > 0 && extended.Length + missingHalf + after.Length > MaxLength) break;
            result = extended;
        }
        if (result != before) Replace(0, end, result);
    }

    /// <summary>
    /// Appends a character. A combining mark is composed with its letter, as most keyboards do: otherwise equal-looking
    /// names would differ, and wouldn't be found.
    /// </summary>
    private static string Append(string text, char character) =>
        IsCombiningMark(character) && text.Length > 0 && char.IsLetter(text[^1]) && $"{text[^1]}{character}".Normalize() is [var letter]
            ? text[..^1] + letter
            : text + character;

    private static bool IsCombiningMark(char character) => char.GetUnicodeCategory(character) == UnicodeCategory.NonSpacingMark;

    private bool IsAccepted(string text, int index, char character)
    {
        if (character == '\n' ? !IsMultiLine : char.IsControl(character)) return false;
        if (char.IsLowSurrogate(character) && (index == 0 || !char.IsHighSurrogate(text[index - 1]))) return false;
        return CharacterFilter is null || CharacterFilter(text, index, character);
    }

    private void Delete(bool backwards, bool wholeWord)
    {
        var (start, end) = Selection;
        if (start == end)
        {
            var deletionEnd = NextCaretIndex(CaretIndex, backwards ? -1 : 1, wholeWord);
            (start, end) = (Math.Min(start, deletionEnd), Math.Max(end, deletionEnd));
        }
        if (start < end) Replace(start, end, "");
    }

    private void Replace(int start, int end, string text)
    {
        var changed = Value[..start] + text + Value[end..];
        _caretIndex = _anchorIndex = start + text.Length;
        Value = changed;
    }

    private void MoveCaret(int to, bool extendsSelection) => Select(extendsSelection ? AnchorIndex : to, to);

    /// <summary>Next caret position. A letter and its combining marks count as one character.</summary>
    private int NextCaretIndex(int from, int step, bool wholeWord)
    {
        var characterStarts = StringInfo.ParseCombiningCharacters(Value);
        var index = Array.BinarySearch(characterStarts, from);
        if (index < 0) index = ~index;
        index += step;
        if (wholeWord)
            while (index > 0 && index < characterStarts.Length
                && !(char.IsWhiteSpace(Value[characterStarts[index] - 1]) && !char.IsWhiteSpace(Value[characterStarts[index]])))
                index += step;
        return index < 0 ? 0 : index >= characterStarts.Length ? Value.Length : characterStarts[index];
    }

    /// <summary>Caret position one line up (−1) or down (1).</summary>
    private int CaretIndexInAdjacentLine(int step)
    {
        var caretArea = Text.GetCaretArea(CaretIndex);
        return Text.IndexAt(caretArea.Center - new Vector2(0, caretArea.Height * step));
    }

    private int IndexAt(Pointer pointer)
    {
        var point = Text.Transform.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0));
        return Math.Clamp(Text.IndexAt(new Vector2(point.X, point.Y)), 0, Value.Length);
    }

    private void ShowValue()
    {
        if (Stage < ComponentStage.Created) return;
        Text.Content = Value;
        if (Placeholder is { } placeholder) placeholder.Object.ActiveSelf = Value == "";
        UpdateCaret();
    }

    private void UpdateCaret()
    {
        if (Stage < ComponentStage.Created) return;
        _caretGraphic.Show(Selection, CaretIndex, IsTyping);
    }
}
