namespace Eightfold;

/// <summary>The map of a battle, and what its ground and its wind do to those who walk there.</summary>
public class ManagerMapBase : SingletonMono<ManagerMapBase>
{
    /// <summary>Seconds between two gusts, and of one.</summary>
    private const float ShortestCalm = 2, LongestCalm = 4, Gust = 6;

    private const float Wind = 0.5f;

    /// <summary>The layers of a land that can be left out, by their names in its template.</summary>
    private static readonly Dictionary<string, BattleDetail> Details = new()
    {
        ["mid"] = BattleDetail.MidLayer, ["near"] = BattleDetail.MidLayer, ["haze"] = BattleDetail.FogLayer, ["front"] = BattleDetail.Decoration,
    };

    public TypeGround TypeGround { get; set; }

    /// <summary>What is seen and heard of the wind.</summary>
    public ControlWindInGame? ControlRain { get; set; }

    /// <summary>The wind; below 0 it blows to the left.</summary>
    public float MapSpeed { get; set; }

    /// <summary>How much of its way a unit makes: twice with the wind, half against it.</summary>
    public float GetRatioSpeed(float moveSpeed) =>
        TypeGround != TypeGround.Wind || MapSpeed == 0 ? 1 : moveSpeed > 0 == MapSpeed > 0 ? 2 : 0.5f;

    /// <summary>Shows of the land what this device shows.</summary>
    public void SetGraphics()
    {
        var layers = new List<ParallaxLayer>();
        World.Scenes.FindAll(layers, includeInactive: true);
        foreach (var layer in layers)
            if (Details.TryGetValue(layer.Name, out var detail)) layer.Object.ActiveSelf = BattleDetails.Has(detail);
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
            yield return Wait.Seconds(RandNumber.Random(ShortestCalm, LongestCalm));
            MapSpeed = RandNumber.Random(0, 2) == 0 ? Wind : -Wind;
            ControlRain.OrNull()?.ChangeWind(isLeft: MapSpeed < 0);
            yield return Wait.Seconds(Gust);
        }
    }
}

public enum TypeGround
{
    Normal,
    Ice,
    Wind,
}
