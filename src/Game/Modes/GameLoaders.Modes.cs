/*
 * Holds the loader for the table of tower hazards.
 */
namespace Eightfold;

public static partial class GameLoaders
{
    public static readonly Loader<TowerHazardTable> TowerHazards = new("conf/tower/effect_environment/effect_environment_data");
}
