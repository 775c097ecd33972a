namespace Eightfold;

/// <summary>What an event sells, on its shelves.</summary>
public sealed class PackBlock : EventBlock
{
    [FromTemplate] private ShopPage Packs { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventMoment now) =>
        Packs.Show(new ShopShelf("", live.Shop) { End = _ => now.Run.EndTime }, Buyer.Player);
}
