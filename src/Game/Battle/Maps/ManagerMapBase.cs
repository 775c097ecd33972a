namespace Eightfold;

/// <summary>Map of a battle, with the effect of ground and wind on movement.</summary>
public class ManagerMapBase : SingletonMono<ManagerMapBase>
{
    /// <summary>Minimum and maximum seconds between two gusts, and the duration of a gust.</summary>
    private const float MinCalmSeconds = 2, MaxCalmSeconds = 4, GustSeconds = 6;

    private const float WindSpeed = 0.5f;

    /// <summary>Background layers that low graphics settings hide, by their names in the template.</summary>
    private static readonly Dictionary<string, BattleDetail> OptionalLayers = new()
    {
        ["mid"] = BattleDetail.MidLayer, ["near"] = BattleDetail.MidLayer, ["haze"] = BattleDetail.FogLayer, ["front"] = BattleDetail.Decoration,
    };

    public TypeGround TypeGround { get; set; }

    /// <summary>Particles and sound of the wind; null if the map has none.</summary>
    public ControlWindInGame? ControlRain { get; set; }

    /// <summary>Current wind speed: above 0 to the right, below 0 to the left, 0 without wind.</summary>
    public float MapSpeed { get; set; }

    /// <summary>Factor for movement in the wind: 2 with the wind, 0.5 against it.</summary>
    public float GetRatioSpeed(float moveSpeed) =>
        TypeGround != TypeGround.Wind || MapSpeed == 0 ? 1 : moveSpeed > 0 == MapSpeed > 0 ? 2 : 0.5f;

    /// <summary>Shows or hides background layers according to the graphics settings.</summary>
    public void SetGraphics()
    {
        var layers = new List<ParallaxLayer>();
        World.Scenes.FindAll(layers, includeInactive: true);
        foreach (var layer in layers)
            if (OptionalLayers.TryGetValue(layer.Name, out var detail)) layer.Object.ActiveSelf = BattleDetails.IsShown(detail);
    }

    protected override void OnFirstFrame()
    {
        SetGraphics();
        if (TypeGround == TypeGround.Wind) Start(StartWind());
    }

    private IEnumerator<Wait> StartWind()
    {
        while (true)
        {
            MapSpeed = 0;
            ControlRain.OrNull()?.StopWind();
            yield return Wait.Seconds(RandNumber.Random(MinCalmSeconds, MaxCalmSeconds));
            MapSpeed = RandNumber.Random(0, 2) == 0 ? WindSpeed : -WindSpeed;
            ControlRain.OrNull()?.ChangeWind(isLeft: MapSpeed < 0);
            yield return Wait.Seconds(GustSeconds);
        }
    }
}

public enum TypeGround
{
    Normal,
    Ice,
    Wind,
}
