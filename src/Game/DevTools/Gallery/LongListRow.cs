/*
 * Holds the parts that the list fills in; the nullable ones may be missing from a row type's
 * template.
 */
namespace Eightfold;

/// <summary>Row of the <see cref="LongList"/>, for all row types.</summary>
public sealed class LongListRow : ListCell
{
    [FromTemplate] public Text Title { get; private set; } = null!;
    [FromTemplate] public Text? Text { get; private set; }
    [FromTemplate] public Text? Number { get; private set; }
    [FromTemplate] private Image? Icon { get; set; }
    [FromTemplate] private Image? Frame { get; set; }

    /// <summary>
    /// Needs a template with Text, Icon and Frame, so CellAt calls it for item rows only.
    /// </summary>
    public void Show(LongListItem item)
    {
        Text!.Write($"found {item.Name}");
        Icon!.Sprite = item.Icon;
        Frame!.Sprite = item.Frame;
    }
}
