namespace Eightfold;

/// <summary>A long help text.</summary>
public sealed class ModuleUIBigDetail : AnimatorUGUIPanel
{
    [FromTemplate] private Text Content { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    public void Show(string contentShow)
    {
        Content.Content = contentShow;
        View.ScrollTo(System.Numerics.Vector2.Zero);
    }
}
