using System.Numerics;

namespace Eightfold;

/// <summary>Sends enemies against the hero of the training scene, and drives them as a battle does.</summary>
public sealed class TrainingEnemies : SceneComponent
{
    private readonly List<EnemyController> _units = [];
    private readonly HashSet<EnemyController> _dead = [];
    private readonly Dictionary<EnemyController, (Template Kind, Vector3 Place)> _homes = [];

    /// <summary>How far in front of the hero somebody new comes.</summary>
    private const float Ahead = 4;

    [FromTemplate] private TrainingScene Training { get; set; } = null!;

    /// <summary>Where the first of them stands.</summary>
    [FromTemplate] private Transform Place { get; set; } = null!;

    /// <summary>Where they come back, each time at another place.</summary>
    [FromTemplate] private SpawningRandomWallTrigger Nest { get; set; } = null!;

    /// <summary>One of each comes, and comes back some time after its death.</summary>
    public List<Template> Kinds { get; } = [];

    public int Level { get; set; } = 1;

    /// <summary>From one to the next.</summary>
    public float Gap { get; set; } = 3;

    /// <summary>Seconds that the dead lie about.</summary>
    public float Lying { get; set; } = 3;

    /// <summary>One more comes, and comes back too.</summary>
    public void Call(int enemy)
    {
        if (((EnemyIdEnum)enemy).FindTemplate() is not { } kind)
        {
            Log.Info($"there is no {(EnemyIdEnum)enemy} yet");
            return;
        }
        var hero = Training.Hero;
        Bring(kind, hero.Transform.Position + new Vector3(hero.State.FlipChar ? -Ahead : Ahead, 0, 0));
    }

    protected override void OnFirstFrame()
    {
        BattleSignals.SpawnEnemy.Listen(this, enemy => _units.Add(enemy));
        for (var i = 0; i < Kinds.Count; i++) Bring(Kinds[i], Place.Position + new Vector3(i * Gap, 0, 0));
    }

    protected override void OnFixedStep()
    {
        for (var i = 0; i < _units.Count; i++) _units[i].FixedUpdateCharacter();
    }

    protected override void OnEveryFrame()
    {
        var isAlone = !Training.Hero.Object.IsActive;
        // One may come out of another on the way.
        for (var i = 0; i < _units.Count; i++)
        {
            var unit = _units[i];
            // Without the hero they would only stand in the picture.
            unit.TurnOffAllUpdate(isAlone);
            if (isAlone) continue;
            unit.Target = Training.Hero;
            unit.UpdateCharacter();
            Holes.Watch(unit);
            if (unit.State.IsDead && _dead.Add(unit)) this.StartDelayMethod(Lying, () => Return(unit));
        }
    }

    private void Bring(Template kind, Vector3 place)
    {
        var unit = SmartPool.Instance.Spawn<EnemyController>(kind, place, Quaternion.Identity);
        unit.InitStatLevel(Level);
        unit.OnSpawn();
        unit.SetPlayerFlip(Training.Hero.Transform.Position.X < place.X);
        _units.Add(unit);
        _homes[unit] = (kind, place);
    }

    private void Return(EnemyController unit)
    {
        _units.Remove(unit);
        _dead.Remove(unit);
        unit.DeSpawnSceneObject();
        if (!_homes.Remove(unit, out var home)) return;
        Bring(home.Kind, Nest.CreateRandomSpawnPoint() is [var place, ..] ? new Vector3(place.X, place.Y + UnitMovement.Gap, 0) : home.Place);
    }
}
