namespace Eightfold;

/// <summary>Map of a battle, with the effect of ground and wind on movement.</summary>
public class BattleMapBase : SceneSingleton<BattleMapBase>
{
    /// <summary>Minimum and maximum seconds between two gusts, and the duration of a gust.</summary>
    private const float MinCalmSeconds = 2, MaxCalmSeconds = 4, GustSeconds = 6;

    private const float WindSpeed = 0.5f;

    /// <summary>Parallax factors between which a background layer belongs to the middle distance: those of the haze and of the far layer.</summary>
    private const float HazeFactor = 0.2f, FarFactor = 0.85f;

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
        Object.GetAllInChildren(layers, includeInactive: true);
        foreach (var layer in layers)
            if (FindDetail(layer) is { } detail) layer.Object.ActiveSelf = BattleDetails.IsShown(detail);
    }

    protected override void OnFirstFrame()
    {
        UpdateOptionalLayers();
        if (GroundType == GroundType.Wind) Start(RunWind());
    }

    /// <summary>
    /// Returns the graphics setting that hides a background layer; null for one that is always shown. Banners, falling
    /// sand and the like disappear together with the buildings in the middle distance.
    /// </summary>
    private static BattleDetail? FindDetail(ParallaxLayer layer) => layer.Name switch
    {
        "haze" => BattleDetail.FogLayer,
        "front" => BattleDetail.Decoration,
        _ => layer.ParallaxFactor.X is > HazeFactor and < FarFactor ? BattleDetail.MidLayer : null,
    };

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
