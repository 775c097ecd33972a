/*
 * Maps the arena's rule sheet to ArenaConfigData, which parses it.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    public static readonly AssetPath<ArenaConfigData> ArenaConfig = new("conf/arena/config/arena_config");
}
