namespace Eightfold;

/// <summary>Button that opens the screen where the player makes progress in an event. It is golden while there is nothing to claim.</summary>
public sealed class NavigationBlock : EventBlock
{
    public PanelType TargetPanel { get; set; }

    /// <summary>Tab to open, if the screen is the shop.</summary>
    public ShopTab? TargetTab { get; set; }

    /// <summary>Event whose page is opened instead of <see cref="TargetPanel"/>.</summary>
    public GameEventType? TargetEvent { get; set; }

    [TextKey] public string LabelKey { get; set; } = "";

    public Sprite? Icon { get; set; }

    [FromTemplate] private PriceButton GoButton { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        Object.ActiveSelf = TargetEvent is not { } targetEvent || LiveEvents.All[targetEvent].ActiveContext is not null;
        GoButton.Show(LabelKey.Localize(), Icon, isEnabled: true, isGold: liveEvent.AvailableActionCount == 0);
    }

    protected override void OnCreated() => GoButton.Clicked.Add(_ => Navigate());

    private void Navigate()
    {
        if (TargetEvent is { } targetEvent)
        {
            Object.GetInParents<ModuleUIEvent>()!.SelectEvent(targetEvent);
            return;
        }
        QuestNavigation.Open(TargetPanel);
        if (TargetTab is { } tab && (MainMenuCanvas.Instance!.Panels.GetCurrentPanel() as ModuleUIShop).OrNull() is { } shop) shop.ClickTab(tab);
    }
}
