namespace Eightfold;

/// <summary>The picture that stands for each page of a live event, by the page's name.</summary>
public sealed class EventTabs : SheetAsset<EventTabs>
{
    private Dictionary<string, string> _icons = [];

    public Sprite? IconOf(string page) => _icons.TryGetValue(page, out var icon) ? World.Assets.Sprite(icon) : null;

    protected override void LoadData(List<SheetRow> rows) => _icons = rows.ToDictionary(row => row.String("page"), row => row.String("icon"));
}
