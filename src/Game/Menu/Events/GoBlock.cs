namespace Eightfold;

/// <summary>Button that opens the screen where the player makes progress in an event. It is golden while there is nothing to claim.</summary>
public sealed class GoBlock : EventBlock
{
    public MainMenuPanelType Place { get; set; }

    /// <summary>Tab to open, if the screen is the shop.</summary>
    public ShopTab? Shelf { get; set; }

    /// <summary>Event whose page is opened instead of <see cref="Place"/>.</summary>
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
