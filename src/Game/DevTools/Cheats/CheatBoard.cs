namespace Eightfold;

/// <summary>Cheat board for developers, on top of any screen: changes the account, starts and manipulates battles, and shows statistics.</summary>
public sealed class CheatBoard : SceneComponent
{
    private static readonly (CheatPage Page, string Icon)[] Pages =
    [
        (CheatPage.Battle, "icon_sword"), (CheatPage.Start, "icon_arena"), (CheatPage.Wealth, "icon_gold"), (CheatPage.Heroes, "icon_heroes"),
        (CheatPage.Progress, "icon_tower"),
        (CheatPage.Quests, "icon_quest"), (CheatPage.Events, "icon_event"), (CheatPage.People, "icon_mail"), (CheatPage.Draws, "icon_potion"),
        (CheatPage.Game, "icon_settings"),
    ];

    private static CheatBoard? _instance;

    /// <summary>The page that was open last.</summary>
    private static CheatPage _page = CheatPage.Wealth;

    private readonly List<SceneObject> _commandObjects = [];
    private CellList<AccountRow> _reportLines = null!;

    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;
    [FromTemplate] private Template Tab { get; set; } = null!;
    [FromTemplate] private ScrollView List { get; set; } = null!;
    [FromTemplate] private Transform ButtonGrid { get; set; } = null!;
    [FromTemplate] private Template ToggleTemplate { get; set; } = null!;

    /// <summary>Button for commands without parameters.</summary>
    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;

    [FromTemplate] private Transform Rows { get; set; } = null!;
    [FromTemplate] private Template Row { get; set; } = null!;

    /// <summary>Shows the result of a command. Covers the list of commands while it is open.</summary>
    [FromTemplate] private SceneObject Report { get; set; } = null!;
    [FromTemplate] private Text ReportTitle { get; set; } = null!;
    [FromTemplate] private ScrollView ReportView { get; set; } = null!;
    [FromTemplate] private Transform ReportLines { get; set; } = null!;
    [FromTemplate] private Template ReportLine { get; set; } = null!;

    [AliveOrNull]
    public static CheatBoard? Instance => _instance.OrNull();

    internal int CommandCount => _commandObjects.Count;

    public static void Toggle()
    {
        if (Instance is { } open) open.Close();
        else Open(BattleDebugTools.Hero is not null ? CheatPage.Battle : _page == CheatPage.Battle ? CheatPage.Start : _page);
    }

    /// <summary>Opens the board on this page. Does nothing unless the game was started for developers.</summary>
    public static void Open(CheatPage page)
    {
        if (!Cheats.IsDeveloperMode || Instance is not null) return;
        _page = page;
        World.Assets.Template("ui/developer/cheat_board")!.Create();
    }

    /// <summary>Shows the result of a command.</summary>
    internal void ShowReport(string title, IEnumerable<AccountLine> lines)
    {
        ReportTitle.Content = title;
        Report.ActiveSelf = true;
        _reportLines.Show([.. lines], static (row, content) => row.Show(content));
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
        GameManager.Instance.IsTestModeOn = true;
        // The board would cover the message, such as the reason why a request was refused.
        MenuSignals.PanelToggled.Listen(this, panel =>
        {
            if (panel.IsOpened && panel.WindowType == PanelType.Dialog) Close();
        });
        _reportLines = new CellList<AccountRow>(ReportLine, ReportLines);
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

    /// <summary>Pauses the game while the board is open.</summary>
    protected override void OnActivated() => World.Time.Scale.Request(nameof(CheatBoard), 0, Object);

    /// <summary>The back key closes the report or the board, instead of the screen below.</summary>
    protected override void OnEveryFrame()
    {
        if (!World.Input["back"].WentDown || IsListOpen() || !World.Input["back"].Consume()) return;
        if (Report.ActiveSelf) CloseReport();
        else Close();
    }

    /// <summary>Whether a drop-down list is open. It handles the back key itself.</summary>
    private bool IsListOpen()
    {
        var lists = new List<DropDown>();
        Object.GetAllInChildren(lists);
        return lists.Exists(static list => list.IsOpen);
    }

    private void Show(CheatPage page)
    {
        _page = page;
        CloseReport();
        foreach (var old in _commandObjects) old.Destroy();
        _commandObjects.Clear();
        foreach (var command in CheatCommands.GetPage(page)) _commandObjects.Add(command.Parameters.Length > 0 ? CreateRow(command) : command.IsOn is null
            ? CreateButton(command) : CreateToggle(command));
        ButtonGrid.Object.ActiveSelf = CheatCommands.GetPage(page).Any(static command => command.Parameters.Length == 0);
        List.ScrollTo(System.Numerics.Vector2.Zero);
    }

    private SceneObject CreateRow(CheatCommand command)
    {
        var row = Row.Create(Rows).Get<CheatCommandRow>()!;
        row.Show(command, values => Run(command, values));
        return row.Object;
    }

    private SceneObject CreateButton(CheatCommand command)
    {
        var button = ButtonTemplate.Create(ButtonGrid);
        button.Name = command.Title;
        button.Child("label")!.Get<Text>()!.Content = command.Title;
        button.Get<Button>()!.Clicked.Add(_ => Run(command, []));
        return button;
    }

    private void Run(CheatCommand command, long[] values)
    {
        if (command.ClosesBoard) Close();
        command.Run(values);
    }

    private SceneObject CreateToggle(CheatCommand command)
    {
        var cell = ToggleTemplate.Create(ButtonGrid);
        cell.Name = command.Title;
        cell.Child("label")!.Get<Text>()!.Content = command.Title;
        var toggle = cell.Child("toggle")!.Get<Toggle>()!;
        toggle.SetSilently(command.IsOn!());
        toggle.Changed.Add(isOn => command.Run([isOn ? 1 : 0]));
        return cell;
    }
}
