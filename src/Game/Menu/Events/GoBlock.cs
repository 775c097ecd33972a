namespace Eightfold;

/// <summary>Leads to where one comes further in an event. It is golden while nothing waits to be claimed.</summary>
public sealed class GoBlock : EventBlock
{
    public MainMenuPanelType Place { get; set; }

    [TextKey] public string Invitation { get; set; } = "";

    public Sprite? Picture { get; set; }

    [FromTemplate] private PriceButton GoButton { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventMoment now) =>
        GoButton.Show(Invitation.Localize(), Picture, isOn: true, isGold: live.Waiting == 0);

    protected override void OnCreated() => GoButton.Clicked.Add(_ => QuestPlaces.Go(Place));
}
