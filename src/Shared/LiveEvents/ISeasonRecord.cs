namespace Eightfold;

/// <summary>Player's record in a game mode with seasons.</summary>
public interface ISeasonRecord
{
    /// <summary>Number of the season that the record belongs to, see <see cref="EventRun.Season"/>.</summary>
    long CurrentSeason { get; set; }

    /// <summary>Resets the data of the previous season.</summary>
    void BeginSeason(EventRun season);
}
