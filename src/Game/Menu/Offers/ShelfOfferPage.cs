namespace Eightfold;

/// <summary>Offer page with packs on a shelf, and a burning fuse that shows the remaining time.</summary>
public sealed class ShelfOfferPage : OfferPage
{
    /// <summary>Remaining seconds below which the time turns red.</summary>
    private const int UrgentSeconds = 300;

    private (long Start, long End) _time;

    [FromTemplate] private PackShelfBlock Shelf { get; set; } = null!;

    /// <summary>Hero beside the shelf. If the packs are for a hero, it is this one.</summary>
    [FromTemplate] private CostumedHero Guest { get; set; } = null!;

    /// <summary>Fuse in its full length.</summary>
    [FromTemplate] private UiTransform Fuse { get; set; } = null!;

    /// <summary>Part of the fuse that hasn't burned yet.</summary>
    [FromTemplate] private UiTransform FuseLeft { get; set; } = null!;

    /// <summary>Spark at the burning end of the fuse.</summary>
    [FromTemplate] private UiTransform Spark { get; set; } = null!;

    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    internal override void Show(PackFamily family, List<PurchasePack> packs, PlayerContext player)
    {
        Shelf.Show(family, packs);
        if (packs[0].HeroId >= 0) Guest.Show(packs[0].HeroId);
        var end = family.Packs.EndTimeOf(packs[0], player)!.Value;
        _time = (end - packs[0].Duration, end);
        UpdateFuse();
    }

    protected override void OnActivated() => Every(1, UpdateFuse);

    private void UpdateFuse()
    {
        if (_time.End == 0) return;
        var secondsLeft = Math.Max(0, _time.End - GameManager.GetCurrentTime());
        var length = Fuse.Size.X * secondsLeft / (_time.End - _time.Start);
        FuseLeft.Size = FuseLeft.Size with { X = length };
        Spark.AnchoredPosition = Spark.AnchoredPosition with { X = -length };
        TimeLeft.WriteTimeSpan((int)secondsLeft);
        TimeLeft.Color = secondsLeft > UrgentSeconds ? TextColors.Gold : TextColors.Bad;
    }
}
