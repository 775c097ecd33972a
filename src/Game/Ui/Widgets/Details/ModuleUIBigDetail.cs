using System.Numerics;

namespace Eightfold;

/// <summary>A help text. Its board is as high as that takes; in a long one one scrolls.</summary>
public sealed class ModuleUIBigDetail : AnimatorUGUIPanel
{
    /// <summary>A few words look lost on less.</summary>
    private const float Least = 250;

    /// <summary>Right of the text lies the bar.</summary>
    private const float Bar = 24;

    private Vector2 _most;

    [FromTemplate] private UiTransform Board { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text Content { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <param name="title">A text key.</param>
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
