using System.Numerics;

namespace Eightfold;

/// <summary>Spawns and updates enemies in the training scene, as the battle does in the game.</summary>
public sealed class TrainingEnemies : SceneComponent
{
    private readonly List<EnemyController> _units = [];
    private readonly HashSet<EnemyController> _dead = [];
    private readonly Dictionary<EnemyController, Guest> _guests = [];

    /// <summary>Distance from the hero at which new enemies spawn.</summary>
    private const float Ahead = 4;

    /// <summary>Number of frames between updates of the list of AI states.</summary>
    private const int Pause = 6;

    /// <summary>The only skill slot that enemies may use; negative for all.</summary>
    private int _skill = -1;

    [FromTemplate] private TrainingScene Training { get; set; } = null!;

    /// <summary>Position of the first enemy.</summary>
    [FromTemplate] private Transform Place { get; set; } = null!;

    /// <summary>Area in which enemies respawn at random positions.</summary>
    [FromTemplate] private SpawningRandomWallTrigger Nest { get; set; } = null!;

    [FromTemplate] private Text LevelLabel { get; set; } = null!;
    [FromTemplate] private Text SkillLabel { get; set; } = null!;

    /// <summary>Current action of each enemy.</summary>
    [FromTemplate] private Text Minds { get; set; } = null!;

    /// <summary>Enemies at the start, one of each. They respawn some time after their death.</summary>
    public List<Template> Kinds { get; } = [];

    public int Level { get; set; } = 1;

    public bool IsElite { get; set; }

    /// <summary>Distance between these enemies.</summary>
    public float Gap { get; set; } = 3;

    /// <summary>Seconds between death and respawn.</summary>
    public float Lying { get; set; } = 3;

    /// <summary>Spawns another enemy, which also respawns after its death.</summary>
    public void Call(int enemy)
    {
        if (((EnemyIdEnum)enemy).FindTemplate() is not { } kind)
        {
            Log.Info($"there is no {(EnemyIdEnum)enemy} yet");
            return;
        }
        var hero = Training.Hero;
        Bring(new Guest(kind, hero.Transform.Position + new Vector3(hero.State.FlipChar ? -Ahead : Ahead, 0, 0), Level, IsElite));
    }

    /// <summary>Applies to enemies that are spawned from now on.</summary>
    public void ChooseLevel(float level)
    {
        Level = (int)level;
        LevelLabel.Value = $"Level {Level}";
    }

    /// <inheritdoc cref="ChooseLevel"/>
    public void ChooseElite(bool isElite) => IsElite = isElite;

    /// <summary>Sets the difficulty, also for the current enemies.</summary>
    public void ChooseDifficulty(int difficulty)
    {
        DataSceneManager.Instance.TypeLevelMap = DifficultLevel.Normal + difficulty;
        foreach (var unit in _units)
        {
            unit.UpdateInfo();
            Restrict(unit);
        }
    }

    /// <summary>Restricts all enemies to one skill slot.</summary>
    public void ChooseSkill(float slot)
    {
        _skill = (int)slot;
        SkillLabel.Value = _skill < 0 ? "Any skill" : $"Skill {_skill}";
        foreach (var unit in _units) Restrict(unit);
    }

    /// <summary>Removes all enemies for good.</summary>
    public void Clear()
    {
        foreach (var unit in _units) unit.DeSpawnSceneObject();
        _units.Clear();
        _dead.Clear();
        _guests.Clear();
    }

    protected override void OnFirstFrame()
    {
        BattleSignals.SpawnEnemy.Listen(this, enemy =>
        {
            Restrict(enemy);
            _units.Add(enemy);
        });
        for (var i = 0; i < Kinds.Count; i++) Bring(new Guest(Kinds[i], Place.Position + new Vector3(i * Gap, 0, 0), Level, IsElite));
    }

    protected override void OnFixedStep()
    {
        for (var i = 0; i < _units.Count; i++) _units[i].FixedUpdateCharacter();
    }

    protected override void OnEveryFrame()
    {
        var isAlone = !Training.Hero.Object.IsActive;
        // An index loop, because enemies may spawn others during the update.
        for (var i = 0; i < _units.Count; i++)
        {
            var unit = _units[i];
            // Enemies are frozen while the hero is hidden, such as in the animation viewer.
            unit.TurnOffAllUpdate(isAlone);
            if (isAlone) continue;
            unit.Target = Training.Hero;
            unit.UpdateCharacter();
            Holes.Watch(unit);
            if (!unit.State.IsDead || !_dead.Add(unit)) continue;
            var life = unit.UnitGuid;
            this.StartDelayMethod(Lying, () =>
            {
                // The pooled object may have been reused for another enemy meanwhile.
                if (unit.UnitGuid == life) Return(unit);
            });
        }
        if (World.Time.FrameNumber % Pause == 0) Minds.Value = string.Join('\n', _units.Where(unit => !unit.State.IsDead).Select(Describe));
    }

    private static string Describe(EnemyController unit)
    {
        var does = unit.IsShowTime ? "appears"
            : unit.IsStunned() ? "reels"
            : unit.Skill is { } skill ? $"skill {skill.Slot}{(skill.IsCommitted ? " !" : "")}"
            : unit.Thought;
        return $"{(EnemyIdEnum)unit.Id} {unit.Level}{(unit.IsSpecial ? " elite" : "")}:  {does}";
    }

    private void Restrict(EnemyController unit)
    {
        foreach (var skill in unit.Skills) skill.IsOff = _skill >= 0 && skill.Slot != _skill;
    }

    private void Bring(Guest guest)
    {
        var unit = EnemyController.Spawn(guest.Kind, guest.Place, guest.Level, guest.IsElite);
        unit.SetPlayerFlip(Training.Hero.Transform.Position.X < guest.Place.X);
        Restrict(unit);
        _units.Add(unit);
        _guests[unit] = guest;
    }

    private void Return(EnemyController unit)
    {
        _dead.Remove(unit);
        if (!_units.Remove(unit)) return;
        unit.DeSpawnSceneObject();
        if (!_guests.Remove(unit, out var guest)) return;
        Bring(Nest.CreateRandomSpawnPoint() is [var place, ..] ? guest with { Place = new Vector3(place.X, place.Y + UnitMovement.Gap, 0) } : guest);
    }

    private sealed record Guest(Template Kind, Vector3 Place, int Level, bool IsElite);
}
