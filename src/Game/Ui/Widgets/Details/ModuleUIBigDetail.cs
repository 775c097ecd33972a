using System.Numerics;

namespace Eightfold;

/// <summary>Popup with a help text. Its height adapts to the text, up to a maximum. Longer texts can be scrolled.</summary>
public sealed class ModuleUIBigDetail : AnimatorUGUIPanel
{
    private const float Least = 250;

    private const float Bar = 24;

    private Vector2 _most;

    [FromTemplate] private UiTransform Board { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text Content { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <param name="title">Text key.</param>
    public void Show(string contentShow, string title = "detail")
    {
        Title.Key = title;
        Content.Content = contentShow;
        var around = Board.Size - View.Rect.Size;
        Board.Size = _most with { Y = Math.Clamp(Content.HeightAt(_most.X - around.X - Bar) + around.Y, Least, _most.Y) };
        View.ScrollTo(Vector2.Zero);
    }

    protected override void OnCreated() => _most = Board.Size;
}
