namespace Eightfold;

public static partial class GameLoaders
{
    public static readonly Loader<EffectEnvironmentData> EffectEnvironmentTowerData = new("conf/tower/effect_environment/effect_environment_data");
}
