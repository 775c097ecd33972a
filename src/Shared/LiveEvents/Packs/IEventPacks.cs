namespace Eightfold;

/// <summary>Event record that counts purchases, in this run or today.</summary>
public interface IEventPacks
{
    /// <summary>Number of purchases, by pack.</summary>
    Dictionary<int, int> Bought { get; }
}

/// <summary>Event record for packs whose content the player chooses.</summary>
public interface IEventChoices : IEventPacks
{
    /// <summary>Numbers of the chosen items, from 1 on, by pack.</summary>
    Dictionary<int, List<int>> Chosen { get; }
}
