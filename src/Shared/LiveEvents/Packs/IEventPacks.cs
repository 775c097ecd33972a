namespace Eightfold;

/// <summary>Event record that counts purchases.</summary>
public interface IEventPacks
{
    /// <summary>Number of purchases by pack, in this run of the event; for packs with a daily limit, today.</summary>
    Dictionary<int, int> Bought { get; }
}

/// <summary>Event record for packs whose content the player chooses.</summary>
public interface IEventSelections : IEventPacks
{
    /// <summary>Numbers of the chosen items by pack, starting at 1.</summary>
    Dictionary<int, List<int>> SelectedNumbers { get; }
}
