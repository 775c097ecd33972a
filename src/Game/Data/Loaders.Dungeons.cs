namespace Eightfold;

public static partial class Loaders
{
    /// <summary>By dungeon and difficulty.</summary>
    public static readonly Loader<StageSpawn> DungeonSpawn = new("conf/daily_dungeon/stage_spawn/{0}_{1}");
}
