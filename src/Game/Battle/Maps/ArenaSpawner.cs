using System.Numerics;

namespace Eightfold;

/// <summary>Spawns hazards at intervals while an arena's fight lasts, such as falling rocks or whirlwinds.</summary>
public sealed class ArenaSpawner : SceneComponent
{
    private Routine? _running;

    /// <summary>Template of the hazard. If empty, the map's own is used, such as icicles or burning stones.</summary>
    public Template? Thing { get; set; }

    /// <summary>Minimum and maximum seconds between two hazards.</summary>
    public Vector2 Pause { get; set; } = new(1.8f, 3);

    /// <summary>Maximum distance from the hero; 0 for the whole arena.</summary>
    public float Near { get; set; }

    private ManagerTurnSpawnEnemy Zone { get; set; } = null!;

    private ManagerMapPVE Map { get; set; } = null!;

    protected override void OnCreated() => (Zone, Map) = (Object.GetInParents<ManagerTurnSpawnEnemy>()!, Object.GetInParents<ManagerMapPVE>()!);

    protected override void OnEveryFrame()
    {
        var isFought = Zone.IsStarted && !Zone.IsFinish;
        if (isFought && _running is not { IsRunning: true }) _running = Start(Spawn());
        else if (!isFought) _running?.Stop();
    }

    private IEnumerator<Wait> Spawn()
    {
        while (true)
        {
            yield return Wait.Seconds(RandNumber.Random(Pause.X, Pause.Y));
            var (from, to) = (Zone.Arena.Left + 1, Zone.Arena.Right - 1);
            if (Near > 0 && ManagerModeBase.Instance is { } battle)
            {
                var hero = battle.UserInGame.CurrentController.Position2D.X;
                (from, to) = (Math.Clamp(hero - Near, from, to), Math.Clamp(hero + Near, from, to));
            }
            SmartPool.Instance.Spawn(Thing ?? Map.Falling, new Vector3(Map.OnGround(RandNumber.Random(from, to)), 0), Quaternion.Identity);
        }
    }
}
