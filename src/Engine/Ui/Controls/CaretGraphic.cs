/*
 * Holds the caret state that an input field passes to Show after each change of text, selection or
 * focus, and draws from it in Paint. Show also scrolls the text sideways through its ExtraOffset.
 * Instances come from AddBehind, which supplies the text that both steps measure.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Draws the caret and the selection highlight of an <see cref="InputField"/>, below its text.</summary>
internal sealed class CaretGraphic : Graphic
{
    private const float CaretWidth = 2.5f;
    private const double BlinkSeconds = 0.53;

    private static readonly Color SelectionColor = Color.Hex("#6FB7FF66");

    private Text _text = null!;
    private (int Start, int End) _selection;
    private int _caretIndex;
    private bool _isTyping;
    private double _blinkStart;

    public CaretGraphic() => TakesPointer = false;

    /// <summary>Adds the caret to a text, behind it. The text's own element scrolls to keep the caret in view.</summary>
    public static CaretGraphic AddBehind(Text text)
    {
        var caretObject = SceneObject.CreateUi("marks", text.Transform.Parent);
        // Taking the text's own index puts the marks before it among the siblings, so the text is
        // drawn over them.
        caretObject.Transform.SiblingIndex = text.Transform.SiblingIndex;
        return caretObject.Add<CaretGraphic>(graphic => graphic._text = text);
    }

    public void Show((int Start, int End) selection, int caret, bool isTyping)
    {
        (_selection, _caretIndex, _isTyping) = (selection, caret, isTyping);
        // Restarts the blink, so the caret stays visible for the first 0.53 seconds after each
        // change.
        _blinkStart = World.Time.UnscaledNow;
        KeepCaretInView();
    }

    protected override void Paint(Batch batch)
    {
        if (!_isTyping) return;
        var toWorld = _text.Rect.ToWorld2D;
        for (var index = _selection.Start; index < _selection.End; index++)
        {
            var (from, to) = (_text.GetCaretArea(index), _text.GetCaretArea(index + 1));
            // Where the next position starts a new line, it lies further left, and the width would
            // be negative.
            if (to.Min.X > from.Min.X) batch.Fill(toWorld, new Area(from.Min, new Vector2(to.Min.X - from.Min.X, from.Height)), SelectionColor);
        }
        if ((World.Time.UnscaledNow - _blinkStart) % (2 * BlinkSeconds) > BlinkSeconds) return;
        var caret = _text.GetCaretArea(_caretIndex);
        batch.Fill(toWorld, new Area(caret.Min, new Vector2(CaretWidth, caret.Height)), Tint);
    }

    /// <summary>Scrolls a long single-line text horizontally, to keep the caret visible.</summary>
    private void KeepCaretInView()
    {
        if (_text.Wrap) return;
        var area = _text.Rect.Area;
        var caret = _text.GetCaretArea(_caretIndex).Min.X + _text.Rect.ExtraOffset.X;
        var offset = _text.Rect.ExtraOffset.X;
        // Without typing, the text returns to its beginning.
        if (!_isTyping) offset = 0;
        else if (caret > area.Max.X - CaretWidth) offset -= caret - area.Max.X + CaretWidth;
        else if (caret < area.Min.X) offset += area.Min.X - caret;
        _text.Rect.ExtraOffset = new Vector2(MathF.Min(0, offset), 0);
    }
}
