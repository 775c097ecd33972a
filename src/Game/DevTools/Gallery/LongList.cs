/*
 * Feeds a ListView with rows computed from their index, so no row data is stored. The list asks
 * SizeOf for a row's height and CellAt for its content; both rely on GetRowType, which must give
 * the same answer for an index each time. OnCreated measures the texts and then connects the list,
 * and OnLateFrame copies the scroll position to the slider and labels.
 */
namespace Eightfold;

/// <summary>Test of a virtualized list: ten thousand rows of different types and heights.</summary>
public sealed class LongList : SceneComponent, IListSource
{
    private const int RowsBetweenHeadings = 25;
    private const float HeadingHeight = 64;
    private const float ItemHeight = 112;
    private const float JumpSeconds = 0.6f;

    /// <summary>Height of a text row in addition to its text.</summary>
    private const float TextRowPadding = 68;

    /// <summary>Width of the text in the row's template.</summary>
    private const float TextWidth = 1632;

    /// <summary>
    /// Measured once, with one entry for each of the Sayings, so replacing those later would leave
    /// wrong heights or indices.
    /// </summary>
    private float[] _textHeights = [];

    public int Count { get; set; } = 10_000;

    /// <summary>
    /// Names, Sayings and Loots are repeated by taking the row index modulo their length, so an
    /// empty one throws when a row needs it.
    /// </summary>
    public string[] Names { get; set; } = [];

    public string[] Sayings { get; set; } = [];

    public List<LongListItem> Loots { get; set; } = [];

    [FromTemplate] private ListView View { get; set; } = null!;
    [FromTemplate] private Template HeadingTemplate { get; set; } = null!;
    [FromTemplate] private Template TextTemplate { get; set; } = null!;
    [FromTemplate] private Template ItemTemplate { get; set; } = null!;
    [FromTemplate] private Slider Slider { get; set; } = null!;
    [FromTemplate] private Text VisibleRange { get; set; } = null!;
    [FromTemplate] private Text CreatedRows { get; set; } = null!;

    public float SizeOf(int index) => GetRowType(index) switch
    {
        RowType.Heading => HeadingHeight,
        RowType.Item => ItemHeight,
        _ => TextRowPadding + _textHeights[index % Sayings.Length],
    };

    public ListCell CellAt(ListView list, int index)
    {
        var type = GetRowType(index);
        var row = list.TakeCell<LongListRow>(type switch { RowType.Heading => HeadingTemplate, RowType.Item => ItemTemplate, _ => TextTemplate });
        // Index 25 gives "Rows 26 to 50". The minimum shortens the last group if Count isn't a
        // multiple of 25.
        if (type == RowType.Heading) row.Title.Write($"Rows {index + 1:N0} to {Math.Min(index + RowsBetweenHeadings, Count):N0}");
        else row.Title.Write(Names[index % Names.Length]);
        if (type == RowType.Text) row.Text!.Write(Sayings[index % Sayings.Length]);
        if (type == RowType.Item) row.Show(Loots[index % Loots.Count]);
        row.Number.OrNull()?.Write($"{index + 1:N0}");
        return row;
    }

    /// <summary>Called by the buttons: scrolls smoothly to a row, counted from 1.</summary>
    public void JumpTo(int row) => View.ScrollToRow(row - 1, seconds: JumpSeconds);

    /// <summary>Called by the slider: shows a row at once, counted from 1.</summary>
    public void ShowRow(float row) => View.ScrollToRow((int)row - 1);

    protected override void OnCreated()
    {
        // Heights are right only if the text template uses this same style. They must exist before
        // Source is set, because SizeOf reads them.
        var style = new TextStyle { Size = 24, Weight = FontWeight.Medium };
        _textHeights = Array.ConvertAll(Sayings, text => TextLayout.Measure(text, style, TextWidth).Y);
        View.Source = this;
    }

    protected override void OnLateFrame()
    {
        VisibleRange.Write($"{View.FirstVisibleRow + 1:N0} to {View.LastVisibleRow + 1:N0}");
        // Compares whole rows, so a slider dragged to 12.7 stays there while row 12 is the first
        // visible one, instead of snapping back to 12.
        if (View.FirstVisibleRow + 1 != (int)Slider.Value) Slider.SetSilently(View.FirstVisibleRow + 1);
        CreatedRows.Write($"{View.ScrollComponent.Content.ChildCount}");
    }

    /// <summary>
    /// Every 25th row is a heading. Otherwise indices ending in 0, 3, 5 or 8 are items: 3 * 7 % 5
    /// is 1, but 4 * 7 % 5 is 3, which makes a text row.
    /// </summary>
    private static RowType GetRowType(int index) =>
        index % RowsBetweenHeadings == 0 ? RowType.Heading : index * 7 % 5 < 2 ? RowType.Item : RowType.Text;

    private enum RowType { Heading, Item, Text }
}

/// <summary>Item shown in a row of the list.</summary>
public sealed class LongListItem
{
    public string Name { get; set; } = "";
    public Sprite? Icon { get; set; }
    public Sprite? Frame { get; set; }
}
