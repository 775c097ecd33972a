/*
 * Draws a map whose places are the packs of the event's shop and whose lines are the packs'
 * prerequisites. OnCreated collects the places from the template once; Show then matches them to
 * packs by id, draws the ways and puts the guest beside the latest dig.
 */
namespace Eightfold;

/// <summary>Treasure map: the player pays iron to dig at a place, and each place unlocks the next ones.</summary>
public sealed class TreasureBlock : EventBlock
{
    private readonly List<TreasurePlace> _places = [];
    private CellList<TreasureWay> _ways = null!;

    [FromTemplate] private SceneObject Places { get; set; } = null!;
    [FromTemplate] private Template WayTemplate { get; set; } = null!;
    [FromTemplate] private Transform Ways { get; set; } = null!;

    /// <summary>The new hero, next to the place where the player last dug.</summary>
    [FromTemplate] private EventGuest Guest { get; set; } = null!;

    /// <summary>Opens the event page that sells iron.</summary>
    [FromTemplate] private Button MoreIron { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var (family, map) = (live.Shop!, (PlayerEventTreasureHunter)standing);
        // Keyed by pack id, which is also the id of the place on the map.
        var packs = family.Packs.OnSale(PlayerContext.Local).ToDictionary(pack => pack.Id);
        foreach (var place in _places)
        {
            place.Object.ActiveSelf = packs.ContainsKey(place.Id);
            if (place.Object.ActiveSelf) place.Show(family, packs[place.Id], map);
        }
        // One line per prerequisite: a pack 5 that requires 3 and 4 gives the ways 3 to 5 and 4 to
        // 5. A way counts as gone once its starting place is dug.
        _ways.Show([.. packs.Values.SelectMany(pack => pack.Prerequisites, (pack, before) => (From: before, To: pack.Id))],
            (way, ends) => way.Show(Of(ends.From).Rect.AnchoredPosition, Of(ends.To).Rect.AnchoredPosition, isGone: map.DugPlaces.Contains(ends.From)));
        if (HeroTraining.NewHero(PlayerContext.Local) is { } hero) Guest.Show(hero);
        // The last entry of DugPlaces is taken as the latest dig; with none, the guest stays where
        // he is.
        if (map.DugPlaces is [.., var last]) ((UiTransform)Guest.Transform).AnchoredPosition = Of(last).Rect.AnchoredPosition + TreasurePlace.Beside;
    }

    protected override void OnCreated()
    {
        // Inactive places are included because Show hides those without a pack and may need them
        // later.
        Places.GetAllInChildren(_places, includeInactive: true);
        _ways = new CellList<TreasureWay>(WayTemplate, Ways);
        MoreIron.Clicked.Add(_ =>
        {
            if (LiveEvents.NewHeroOffer.Now is null) AndroidUtils.ShowToast("not_have_any_event_active".Localize());
            else Object.GetInParents<ModuleUIEvent>()!.SelectEvent(GameEventType.EVENT_RUDEVAV_OFFER);
        });
    }

    /// <summary>
    /// Each id in a prerequisite or in DugPlaces needs a place in the template, as callers use the
    /// result unchecked.
    /// </summary>
    private TreasurePlace Of(int id) => _places.Find(place => place.Id == id)!;
}
