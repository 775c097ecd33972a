namespace Eightfold;

/// <summary>The packs that open the second line of a pass, the one that brings most at the end.</summary>
public sealed class PassOffers : SceneComponent
{
    private CellList<BattlePassPackElement> _packs = null!;

    /// <summary>Each shows all that waits on the line, too.</summary>
    public bool ShowsLine { get; set; } = true;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    internal void Show(LiveEvent live, IPass pass, EventContext now)
    {
        var line = !ShowsLine ? [] : Resource.Combine(live.Claims
            .OfType<PassClaim>()
            .Where(claim => claim.IsPremium)
            .SelectMany(claim => claim.Steps(now))
            .SelectMany(step => step.Rewards));
        // What is worn says more than any number.
        line = [.. line.OrderByDescending(reward => reward.Type == TypeResources.Costume)];
        var packs = live.Shops[0].Packs.OnSale(PlayerContext.Local).OrderBy(pack => pack.PriceValue).ToList();
        _packs.Show(packs, (cell, pack) => cell.Show(live, pack, line, pass, isMain: pack == packs[^1]));
    }

    protected override void OnCreated() => _packs = new CellList<BattlePassPackElement>(PackTemplate, Packs);
}
