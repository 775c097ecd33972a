namespace Eightfold;

/// <summary>How a player stands in a mode that runs in seasons.</summary>
public interface ISeasonRecord
{
    /// <summary>The one that the record is of.</summary>
    long CurrentSeason { get; set; }

    /// <summary>Leaves what doesn't last beyond a season.</summary>
    void BeginSeason(EventTime season);
}
