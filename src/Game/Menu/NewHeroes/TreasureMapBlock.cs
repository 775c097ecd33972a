/*
 * Draws the state of a treasure map event from the packs on sale and the player's record of
 * excavated sites. OnCreated collects the sites from the scene and prepares the cells for the
 * paths, so it has to run before Show. Show then fills the sites, links them with a path for each
 * prerequisite and moves the hero to the last excavated site. Sites and packs are matched by pack
 * id throughout.
 */
namespace Eightfold;

/// <summary>Treasure map: the player pays iron to dig at a place, and each place unlocks the next ones.</summary>
public sealed class TreasureMapBlock : EventBlock
{
    private readonly List<TreasureDigSite> _sites = [];
    private CellList<TreasurePath> _paths = null!;

    [FromTemplate] private SceneObject Sites { get; set; } = null!;
    [FromTemplate] private Template PathTemplate { get; set; } = null!;
    [FromTemplate] private Transform Paths { get; set; } = null!;

    /// <summary>The new hero, next to the place where the player last dug.</summary>
    [FromTemplate] private CostumedHero HeroFigure { get; set; } = null!;

    /// <summary>Opens the event page that sells iron.</summary>
    [FromTemplate] private Button GetIronButton { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var (family, map) = (liveEvent.Shop!, (PlayerEventTreasureHunter)progress);
        // ToDictionary throws on a repeated key, so pack ids must be unique within the family.
        var packs = family.Packs.OnSale(PlayerContext.Local).ToDictionary(pack => pack.Id);
        foreach (var site in _sites)
        {
            // A site whose pack is not on sale is hidden and skipped, as looking up its pack would
            // throw.
            site.Object.ActiveSelf = packs.ContainsKey(site.PackId);
            if (site.Object.ActiveSelf) site.Show(family, packs[site.PackId], map);
        }
        // One path per pair of prerequisite and pack: a pack with Id 5 and prerequisites 2 and 3
        // gives the paths 2 to 5 and 3 to 5. Both ends need a site in the scene, though it may be
        // hidden.
        _paths.Show([.. packs.Values.SelectMany(pack => pack.Prerequisites, (pack, prerequisite) => (From: prerequisite, To: pack.Id))],
            (path, ends) =>
                path.Show(FindSite(ends.From).Rect.AnchoredPosition, FindSite(ends.To).Rect.AnchoredPosition, isDug: map.ExcavatedSites.Contains(ends.From)));
        if (NewHeroBonus.GetNewHeroId(PlayerContext.Local) is { } heroId) HeroFigure.Show(heroId);
        // The last entry of the list decides the position. If nothing has been excavated, the
        // figure stays where it is.
        if (map.ExcavatedSites is [.., var lastSiteId]) ((UiTransform)HeroFigure.Transform).AnchoredPosition = FindSite(lastSiteId).Rect.AnchoredPosition
            + TreasureDigSite.FigureOffset;
    }

    protected override void OnCreated()
    {
        // Inactive sites are included because Show decides later which ones are visible.
        Sites.GetAllInChildren(_sites, includeInactive: true);
        _paths = new CellList<TreasurePath>(PathTemplate, Paths);
        GetIronButton.Clicked.Add(_ =>
        {
            if (LiveEvents.NewHeroOffer.ActiveContext is null) Toasts.Show("not_have_any_event_active".Localize());
            else Object.GetInParents<ModuleUIEvent>()!.SelectEvent(GameEventType.EVENT_RUDEVAV_OFFER);
        });
    }

    private TreasureDigSite FindSite(int id) => _sites.Find(site => site.PackId == id)!;
}
