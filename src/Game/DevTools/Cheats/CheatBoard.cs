namespace Eightfold;

/// <summary>Cheat board for developers, on top of any screen: changes the account, starts and manipulates battles, and shows statistics.</summary>
public sealed class CheatBoard : SceneComponent
{
    private static readonly (BoardPage Page, string Icon)[] Pages =
    [
        (BoardPage.Battle, "icon_sword"), (BoardPage.Start, "icon_arena"), (BoardPage.Wealth, "icon_gold"), (BoardPage.Heroes, "icon_heroes"),
        (BoardPage.Progress, "icon_tower"),
        (BoardPage.Quests, "icon_quest"), (BoardPage.Events, "icon_event"), (BoardPage.People, "icon_mail"), (BoardPage.Draws, "icon_potion"),
        (BoardPage.Game, "icon_settings"),
    ];

    private static CheatBoard? _instance;

    /// <summary>The page that was open last.</summary>
    private static BoardPage _page = BoardPage.Wealth;

    private readonly List<SceneObject> _shown = [];
    private CellList<AccountRow> _lines = null!;

    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;
    [FromTemplate] private Template Tab { get; set; } = null!;
    [FromTemplate] private ScrollView List { get; set; } = null!;
    [FromTemplate] private Transform Short { get; set; } = null!;
    [FromTemplate] private Template Switch { get; set; } = null!;

    /// <summary>Button for commands without parameters.</summary>
    [FromTemplate] private Template Action { get; set; } = null!;

    [FromTemplate] private Transform Rows { get; set; } = null!;
    [FromTemplate] private Template Row { get; set; } = null!;

    /// <summary>Covers the list of commands while it is open.</summary>
    [FromTemplate] private SceneObject Report { get; set; } = null!;
    [FromTemplate] private Text ReportTitle { get; set; } = null!;
    [FromTemplate] private ScrollView ReportView { get; set; } = null!;
    [FromTemplate] private Transform ReportLines { get; set; } = null!;
    [FromTemplate] private Template ReportLine { get; set; } = null!;

    [AliveOrNull]
    public static CheatBoard? Instance => _instance.OrNull();

    internal int Lines => _shown.Count;

    public static void OpenOrClose()
    {
        if (Instance is { } open) open.Close();
        else Open(BattleTools.Hero is not null ? BoardPage.Battle : _page == BoardPage.Battle ? BoardPage.Start : _page);
    }

    /// <summary>Does nothing unless the game was started for developers.</summary>
    public static void Open(BoardPage page)
    {
        if (!Cheats.IsForDevelopers || Instance is not null) return;
        _page = page;
        World.Assets.Template("ui/developer/cheat_board")!.Create();
    }

    /// <summary>Shows the result of a command.</summary>
    internal void Tell(string title, IEnumerable<AccountLine> lines)
    {
        ReportTitle.Content = title;
        Report.ActiveSelf = true;
        _lines.Show([.. lines], static (row, content) => row.Show(content));
        ReportView.ScrollTo(System.Numerics.Vector2.Zero);
    }

    /// <summary>Called by the button.</summary>
    public void CloseReport() => Report.ActiveSelf = false;

    /// <summary>Called by the button.</summary>
    public void Close() => Object.Destroy();

    protected override void OnCreated()
    {
        _instance = this;
        // Some cheats work only in test mode.
        GameManager.Instance.IsTest = true;
        _lines = new CellList<AccountRow>(ReportLine, ReportLines);
        foreach (var (page, icon) in Pages)
        {
            var tab = Tab.Create(Tabs.Transform).Get<Toggle>()!;
            tab.Object.Name = $"{page}";
            tab.Object.Child("label")!.Get<Text>()!.Content = $"{page}".ToUpperInvariant();
            tab.Object.Child("icon")!.Get<Image>()!.Sprite = World.Assets.Sprite($"common/{icon}");
            tab.SetSilently(page == _page);
            tab.Changed.Add(isOn =>
            {
                if (isOn) Show(page);
            });
        }
        Show(_page);
    }

    /// <summary>Pauses the game.</summary>
    protected override void OnActivated() => World.Time.Scale.Request(nameof(CheatBoard), 0, Object);

    private void Show(BoardPage page)
    {
        _page = page;
        CloseReport();
        foreach (var old in _shown) old.Destroy();
        _shown.Clear();
        foreach (var line in BoardLines.On(page)) _shown.Add(line.Values.Length > 0 ? MakeRow(line) : line.IsOn is null ? MakeButton(line) : MakeSwitch(line));
        Short.Object.ActiveSelf = BoardLines.On(page).Any(static line => line.Values.Length == 0);
        List.ScrollTo(System.Numerics.Vector2.Zero);
    }

    private SceneObject MakeRow(BoardLine line)
    {
        var row = Row.Create(Rows).Get<BoardRow>()!;
        row.Show(line, values => Act(line, values));
        return row.Object;
    }

    private SceneObject MakeButton(BoardLine line)
    {
        var button = Action.Create(Short);
        button.Name = line.Title;
        button.Child("label")!.Get<Text>()!.Content = line.Title;
        button.Get<Button>()!.Clicked.Add(_ => Act(line, []));
        return button;
    }

    private void Act(BoardLine line, long[] values)
    {
        if (line.IsLeaving) Close();
        line.Do(values);
    }

    private SceneObject MakeSwitch(BoardLine line)
    {
        var cell = Switch.Create(Short);
        cell.Name = line.Title;
        cell.Child("label")!.Get<Text>()!.Content = line.Title;
        var toggle = cell.Child("toggle")!.Get<Toggle>()!;
        toggle.SetSilently(line.IsOn!());
        toggle.Changed.Add(isOn => line.Do([isOn ? 1 : 0]));
        return cell;
    }
}
