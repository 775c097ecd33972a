namespace Eightfold;

/// <summary>Event record that counts purchases.</summary>
public interface IEventPurchases
{
    /// <summary>Number of purchases by pack in this run of the event. For packs with a daily limit, only today's purchases count.</summary>
    Dictionary<int, int> PurchaseCounts { get; }
}

/// <summary>Event record for packs whose content the player chooses.</summary>
public interface IEventPackSelections : IEventPurchases
{
    /// <summary>Chosen items by pack, as positions in <see cref="PurchasePack.SelectableItems"/>, starting at 1.</summary>
    Dictionary<int, List<int>> SelectedPositions { get; }
}
