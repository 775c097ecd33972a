namespace Eightfold;

/// <summary>Leads to where one comes further in an event. It is golden while nothing waits to be claimed.</summary>
public sealed class GoBlock : EventBlock
{
    public MainMenuPanelType Place { get; set; }

    /// <summary>Of the shop, the tab that it opens.</summary>
    public ShopTab? Shelf { get; set; }

    /// <summary>Another event on this screen, in place of <see cref="Place"/>.</summary>
    public GameEventType? Event { get; set; }

    [TextKey] public string Invitation { get; set; } = "";

    public Sprite? Picture { get; set; }

    [FromTemplate] private PriceButton GoButton { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        Object.ActiveSelf = Event is not { } other || LiveEvents.All[other].Now is not null;
        GoButton.Show(Invitation.Localize(), Picture, isOn: true, isGold: live.Waiting == 0);
    }

    protected override void OnCreated() => GoButton.Clicked.Add(_ => Go());

    private void Go()
    {
        if (Event is { } other)
        {
            Object.GetInParents<ModuleUIEvent>()!.SelectEvent(other);
            return;
        }
        QuestPlaces.Go(Place);
        if (Shelf is { } shelf && (MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel() as ModuleUIShop).OrNull() is { } shop) shop.ClickTab(shelf);
    }
}
