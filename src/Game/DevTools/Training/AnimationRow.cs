/*
 * Shows one animation name and reports its own index through the callback from the latest Show
 * call when it is chosen.
 */
namespace Eightfold;

/// <summary>Selectable animation in a list.</summary>
public sealed class AnimationRow : ListCell
{
    private static readonly Color SelectedColor = new(0.55f, 0.75f, 1);

    /// <summary>
    /// Does nothing until Show has supplied a callback, so Choose needs no null check.
    /// </summary>
    private Action<int> _onSelected = _ => { };

    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(string animation, bool isSelected, Action<int> onSelected)
    {
        _onSelected = onSelected;
        Label.Content = animation;
        Object.Get<Image>()!.Color = isSelected ? SelectedColor : Color.White;
    }

    public void Choose() => _onSelected(Index);
}
