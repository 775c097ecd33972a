namespace Eightfold;

/// <summary>Table with the tab icon of each event page.</summary>
public sealed class EventTabIcons : SheetAsset<EventTabIcons>
{
    private Dictionary<string, string> _icons = [];

    public Sprite? IconOf(string page) => _icons.TryGetValue(page, out var icon) ? World.Assets.Sprite(icon) : null;

    protected override void LoadData(List<SheetRow> rows) => _icons = rows.ToDictionary(row => row.String("page"), row => row.String("icon"));
}
