namespace Eightfold;

/// <summary>Test of a virtualized list: ten thousand rows of different types and heights.</summary>
public sealed class LongList : SceneComponent, IListSource
{
    private const int RowsBetweenHeadings = 25;
    private const float HeadingHeight = 64;
    private const float LootHeight = 112;
    private const float JumpSeconds = 0.6f;

    /// <summary>Height of a text row in addition to its text.</summary>
    private const float SayingFrame = 68;

    /// <summary>Width of the text in the row's template.</summary>
    private const float SayingWidth = 1632;

    private float[] _sayingHeights = [];

    public int Count { get; set; } = 10_000;

    public string[] Names { get; set; } = [];

    public string[] Sayings { get; set; } = [];

    public List<Loot> Loots { get; set; } = [];

    [FromTemplate] private ListView View { get; set; } = null!;
    [FromTemplate] private Template Heading { get; set; } = null!;
    [FromTemplate] private Template Saying { get; set; } = null!;
    [FromTemplate] private Template Found { get; set; } = null!;
    [FromTemplate] private Slider Slider { get; set; } = null!;
    [FromTemplate] private Text Seen { get; set; } = null!;
    [FromTemplate] private Text Made { get; set; } = null!;

    public float SizeOf(int index) => KindOf(index) switch
    {
        Kind.Heading => HeadingHeight,
        Kind.Loot => LootHeight,
        _ => SayingFrame + _sayingHeights[index % Sayings.Length],
    };

    public ListCell CellAt(ListView list, int index)
    {
        var kind = KindOf(index);
        var row = list.TakeCell<LongListRow>(kind switch { Kind.Heading => Heading, Kind.Loot => Found, _ => Saying });
        if (kind == Kind.Heading) row.Title.Write($"Rows {index + 1:N0} to {Math.Min(index + RowsBetweenHeadings, Count):N0}");
        else row.Title.Write(Names[index % Names.Length]);
        if (kind == Kind.Saying) row.Text!.Write(Sayings[index % Sayings.Length]);
        if (kind == Kind.Loot) row.Show(Loots[index % Loots.Count]);
        row.Number.OrNull()?.Write($"{index + 1:N0}");
        return row;
    }

    /// <summary>Scrolls to a row, counted from 1.</summary>
    public void JumpTo(int row) => View.ScrollToRow(row - 1, seconds: JumpSeconds);

    /// <summary>Jumps to a row without scrolling, for the slider.</summary>
    public void ShowRow(float row) => View.ScrollToRow((int)row - 1);

    protected override void OnCreated()
    {
        var style = new TextStyle { Size = 24, Weight = FontWeight.Medium };
        _sayingHeights = Array.ConvertAll(Sayings, saying => TextLayout.Measure(saying, style, SayingWidth).Y);
        View.Source = this;
    }

    protected override void OnLateFrame()
    {
        Seen.Write($"{View.FirstVisible + 1:N0} to {View.LastVisible + 1:N0}");
        if (View.FirstVisible + 1 != (int)Slider.Value) Slider.SetSilently(View.FirstVisible + 1);
        Made.Write($"{View.Scroll.Content.ChildCount}");
    }

    private static Kind KindOf(int index) =>
        index % RowsBetweenHeadings == 0 ? Kind.Heading : index * 7 % 5 < 2 ? Kind.Loot : Kind.Saying;

    private enum Kind { Heading, Loot, Saying }
}

/// <summary>Item shown in a row of the list.</summary>
public sealed class Loot
{
    public string Name { get; set; } = "";
    public Sprite? Icon { get; set; }
    public Sprite? Frame { get; set; }
}
