/*
 * Holds the loader that rules pass to the rule book for arena settings.
 */
namespace Eightfold;

public static partial class Loaders
{
    public static readonly Loader<ArenaConfigData> ArenaConfig = new("conf/arena/config/arena_config");
}
