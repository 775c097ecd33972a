namespace Eightfold;

/// <summary>Packs that unlock the premium track of a pass, sorted by price. The most expensive one is highlighted.</summary>
public sealed class PassOffers : SceneComponent
{
    private CellList<PassPackCell> _packs = null!;

    /// <summary>Whether each pack also lists all rewards of the premium track.</summary>
    public bool ListsTrackRewards { get; set; } = true;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    internal void Show(LiveEvent liveEvent, IPass pass, EventContext context)
    {
        var trackRewards = !ListsTrackRewards ? [] : Resource.Combine(liveEvent.Claims
            .OfType<PassClaim>()
            .Where(claim => claim.IsPremium)
            .SelectMany(claim => claim.Steps(context))
            .SelectMany(step => step.Rewards)
            .Select(DataAccountPlayer.Account.ReplaceDuplicateCostume));
        // Costumes come first, because they attract the most attention.
        trackRewards = [.. trackRewards.OrderByDescending(reward => reward.Type == ResourceType.Costume)];
        var packs = liveEvent.Shops[0].Packs.OnSale(PlayerContext.Local).OrderBy(pack => pack.DollarPrice).ToList();
        _packs.Show(packs, (cell, pack) => cell.Show(liveEvent, pack, trackRewards, pass, isRecommended: pack == packs[^1]));
    }

    protected override void OnCreated() => _packs = new CellList<PassPackCell>(PackTemplate, Packs);
}
