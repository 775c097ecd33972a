namespace Eightfold;

/// <summary>Offer page with packs on a shelf, and a burning fuse that shows the remaining time.</summary>
public sealed class ShelfOffer : OfferPage
{
    /// <summary>Remaining seconds below which the time turns red.</summary>
    private const int LastSeconds = 300;

    private (long Start, long End) _time;

    [FromTemplate] private ShelfBlock Shelf { get; set; } = null!;

    /// <summary>Fuse in its full length, and the part that is left.</summary>
    [FromTemplate] private UiTransform Cord { get; set; } = null!;

    /// <inheritdoc cref="Cord"/>
    [FromTemplate] private UiTransform Rest { get; set; } = null!;

    /// <summary>Spark at the burning end of the fuse.</summary>
    [FromTemplate] private UiTransform Spark { get; set; } = null!;

    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    internal override void Show(PurchaseFamily family, List<PurchasePack> packs, PlayerContext player)
    {
        Shelf.Show(family, packs);
        var end = family.Packs.EndTimeOf(packs[0], player)!.Value;
        _time = (end - packs[0].Duration, end);
        Burn();
    }

    protected override void OnActivated() => Every(1, Burn);

    private void Burn()
    {
        if (_time.End == 0) return;
        var left = Math.Max(0, _time.End - GameManager.GetCurrentTime());
        var length = Cord.Size.X * left / (_time.End - _time.Start);
        Rest.Size = Rest.Size with { X = length };
        Spark.AnchoredPosition = Spark.AnchoredPosition with { X = -length };
        TimeLeft.WriteTimeSpan((int)left);
        TimeLeft.Color = left > LastSeconds ? Ink.Gold : Ink.Bad;
    }
}
