/*
 * Holds the asset path of the table of tower hazards.
 */
namespace Eightfold;

public static partial class GameAssetPaths
{
    public static readonly AssetPath<TowerHazardTable> TowerHazards = new("conf/tower/effect_environment/effect_environment_data");
}
