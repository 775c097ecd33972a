using System.Numerics;

namespace Eightfold;

/// <summary>Spawns objects at intervals while an arena's fight lasts. Most of them are hazards, such as falling rocks or whirlwinds.</summary>
public sealed class ArenaSpawner : SceneComponent
{
    private Routine? _spawnRoutine;

    /// <summary>Template of the hazard. Null for the map's own falling hazard, such as icicles or burning stones.</summary>
    public Template? HazardTemplate { get; set; }

    /// <summary>Minimum and maximum seconds between two hazards.</summary>
    public Vector2 Interval { get; set; } = new(1.8f, 3);

    /// <summary>Maximum distance from the hero; 0 for the whole arena.</summary>
    public float MaxHeroDistance { get; set; }

    private ArenaController ParentArena { get; set; } = null!;

    private BattleMap Map { get; set; } = null!;

    protected override void OnCreated() => (ParentArena, Map) = (Object.GetInParents<ArenaController>()!, Object.GetInParents<BattleMap>()!);

    protected override void OnEveryFrame()
    {
        var isFightActive = ParentArena.IsStarted && !ParentArena.IsCleared;
        if (isFightActive && _spawnRoutine is not { IsRunning: true }) _spawnRoutine = Start(Spawn());
        else if (!isFightActive) _spawnRoutine?.Stop();
    }

    private IEnumerator<Wait> Spawn()
    {
        while (true)
        {
            yield return Wait.Seconds(RandNumber.Random(Interval.X, Interval.Y));
            var (minX, maxX) = (ParentArena.Arena.Left + 1, ParentArena.Arena.Right - 1);
            if (MaxHeroDistance > 0 && ManagerModeBase.Instance is { } battle)
            {
                var heroX = battle.PlayerTeam.CurrentHero.Position2D.X;
                (minX, maxX) = (Math.Clamp(heroX - MaxHeroDistance, minX, maxX), Math.Clamp(heroX + MaxHeroDistance, minX, maxX));
            }
            SmartPool.Instance.Spawn(HazardTemplate ?? Map.FallingHazard, new Vector3(Map.GroundAt(RandNumber.Random(minX, maxX)), 0), Quaternion.Identity);
        }
    }
}
