/*
 * Draws the selection and a blinking caret for a text, and slides that text so that the caret
 * stays in view. Below creates the element and links it to the text, which Show and Paint both
 * read. Show stores the state and adjusts the text's offset; Paint then works from that state and
 * the text's caret areas.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The caret and the selection of an <see cref="InputField"/>, drawn below its text.</summary>
internal sealed class InputMarks : Graphic
{
    private const float CaretWidth = 2.5f;
    private const double BlinkSeconds = 0.53;

    private static readonly Color SelectionColor = Color.Hex("#6FB7FF66");

    private Text _text = null!;
    private (int Start, int End) _selection;
    private int _caret;
    private bool _isTyping;
    private double _since;

    public InputMarks() => TakesPointer = false;

    /// <summary>Adds them to a text: its element lies over them and moves with the caret.</summary>
    public static InputMarks Below(Text text)
    {
        var home = SceneObject.Ui("marks", text.Transform.Parent);
        home.Transform.SiblingIndex = text.Transform.SiblingIndex;
        return home.Add<InputMarks>(marks => marks._text = text);
    }

    public void Show((int Start, int End) selection, int caret, bool isTyping)
    {
        (_selection, _caret, _isTyping) = (selection, caret, isTyping);
        // Restarts the blink, so the caret is visible for the first 0.53 seconds after each call.
        _since = World.Time.RealNow;
        KeepCaretInView();
    }

    protected override void Paint(Batch batch)
    {
        if (!_isTyping) return;
        var toWorld = _text.Rect.ToPlane;
        for (var at = _selection.Start; at < _selection.End; at++)
        {
            var (from, to) = (_text.Caret(at), _text.Caret(at + 1));
            // Skips a character whose next caret position isn't further right, such as at a wrap
            // to a new line, where the width would be zero or negative.
            if (to.Min.X > from.Min.X) batch.Fill(toWorld, new Area(from.Min, new Vector2(to.Min.X - from.Min.X, from.Height)), SelectionColor);
        }
        if ((World.Time.RealNow - _since) % (2 * BlinkSeconds) > BlinkSeconds) return;
        var caret = _text.Caret(_caret);
        batch.Fill(toWorld, new Area(caret.Min, new Vector2(CaretWidth, caret.Height)), Tint);
    }

    /// <summary>A long text slides along below its parent's edge.</summary>
    private void KeepCaretInView()
    {
        if (_text.Wrap) return;
        var area = _text.Rect.Area;
        // Includes the current offset, so the slide below is corrected relative to it: with a
        // right edge at 200, a caret at 230 moves the text 32.5 further left.
        var caret = _text.Caret(_caret).Min.X + _text.Rect.Offset.X;
        var slide = _text.Rect.Offset.X;
        if (!_isTyping) slide = 0;
        else if (caret > area.Max.X - CaretWidth) slide -= caret - area.Max.X + CaretWidth;
        else if (caret < area.Min.X) slide += area.Min.X - caret;
        _text.Rect.Offset = new Vector2(MathF.Min(0, slide), 0);
    }
}
