namespace Eightfold;

/// <summary>A long help text.</summary>
public sealed class ModuleUIBigDetail : AnimatorUGUIPanel
{
    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text Content { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <param name="title">A text key.</param>
    public void Show(string contentShow, string title = "detail")
    {
        Title.Key = title;
        Content.Content = contentShow;
        View.ScrollTo(System.Numerics.Vector2.Zero);
    }
}
