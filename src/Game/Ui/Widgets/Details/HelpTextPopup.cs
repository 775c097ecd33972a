using System.Numerics;

namespace Eightfold;

/// <summary>Popup with a help text. Its height adapts to the text, up to a maximum. Longer texts can be scrolled.</summary>
public sealed class HelpTextPopup : AnimatedPanel
{
    private const float MinHeight = 250;

    private const float ScrollBarWidth = 24;

    private Vector2 _maxSize;

    [FromTemplate] private UiTransform Board { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text Content { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <param name="titleKey">Text key of the title.</param>
    public void Show(string text, string titleKey = TextKeys.DETAIL)
    {
        Title.Key = titleKey;
        Content.Content = text;
        var padding = Board.Size - View.Rect.Size;
        Board.Size = _maxSize with { Y = Math.Clamp(Content.HeightAt(_maxSize.X - padding.X - ScrollBarWidth) + padding.Y, MinHeight, _maxSize.Y) };
        View.ScrollTo(Vector2.Zero);
    }

    protected override void OnCreated() => _maxSize = Board.Size;
}
