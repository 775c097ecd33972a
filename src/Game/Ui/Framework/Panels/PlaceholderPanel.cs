namespace Eightfold;

/// <summary>Stands for a panel that isn't built yet: says which one, and closes.</summary>
public sealed class PlaceholderPanel : AnimatorUGUIPanel
{
    [FromTemplate]
    private Text Title { get; set; } = null!;

    protected override void OnShow() => Title.Content = WindowType.ToString();
}
