namespace Eightfold;

/// <summary>Map of a battle, with the effect of ground and wind on movement.</summary>
public class BattleMapBase : SceneSingleton<BattleMapBase>
{
    /// <summary>Minimum and maximum seconds between two gusts, and the duration of a gust.</summary>
    private const float MinCalmSeconds = 2, MaxCalmSeconds = 4, GustSeconds = 6;

    private const float WindSpeed = 0.5f;

    /// <summary>Background layers that low graphics settings hide, by their names in the template.</summary>
    private static readonly Dictionary<string, BattleDetail> OptionalLayers = new()
    {
        ["mid"] = BattleDetail.MidLayer, ["near"] = BattleDetail.MidLayer, ["haze"] = BattleDetail.FogLayer, ["front"] = BattleDetail.Decoration,
    };

    public GroundType GroundType { get; set; }

    /// <summary>Particles and sound of the wind; null if the map has none.</summary>
    public WindEffects? WindEffects { get; set; }

    /// <summary>Current wind speed: above 0 to the right, below 0 to the left, 0 without wind.</summary>
    public float CurrentWindSpeed { get; set; }

    /// <summary>Returns the factor for movement in the wind: 2 with the wind, 0.5 against it, 1 without wind.</summary>
    public float GetWindFactor(float moveSpeed) =>
        GroundType != GroundType.Wind || CurrentWindSpeed == 0 ? 1 : moveSpeed > 0 == CurrentWindSpeed > 0 ? 2 : 0.5f;

    /// <summary>Shows or hides background layers according to the graphics settings.</summary>
    public void UpdateOptionalLayers()
    {
        var layers = new List<ParallaxLayer>();
        World.Scenes.FindAll(layers, includeInactive: true);
        foreach (var layer in layers)
            if (OptionalLayers.TryGetValue(layer.Name, out var detail)) layer.Object.ActiveSelf = BattleDetails.IsShown(detail);
    }

    protected override void OnFirstFrame()
    {
        UpdateOptionalLayers();
        if (GroundType == GroundType.Wind) Start(RunWind());
    }

    private IEnumerator<Wait> RunWind()
    {
        while (true)
        {
            CurrentWindSpeed = 0;
            WindEffects.OrNull()?.Stop();
            yield return Wait.Seconds(RandNumber.Random(MinCalmSeconds, MaxCalmSeconds));
            CurrentWindSpeed = RandNumber.Random(0, 2) == 0 ? WindSpeed : -WindSpeed;
            WindEffects.OrNull()?.Blow(isLeft: CurrentWindSpeed < 0);
            yield return Wait.Seconds(GustSeconds);
        }
    }
}

public enum GroundType
{
    Normal,
    Ice,
    Wind,
}
