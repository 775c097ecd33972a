namespace Eightfold;

/// <summary>A record that counts what was bought of an event's packs: in this run, or today.</summary>
public interface IEventPacks
{
    /// <summary>How often, by the pack.</summary>
    Dictionary<int, int> Bought { get; }
}

/// <summary>The same where the player chooses what is in them.</summary>
public interface IEventChoices : IEventPacks
{
    /// <summary>The numbers of what he chose, from 1 on, by the pack.</summary>
    Dictionary<int, List<int>> Chosen { get; }
}
