using System.Numerics;

namespace Eightfold;

/// <summary>Spawns and updates enemies in the training scene, as the battle does in the game.</summary>
public sealed class TrainingEnemies : SceneComponent
{
    private readonly List<EnemyController> _units = [];
    private readonly HashSet<EnemyController> _dead = [];
    private readonly Dictionary<EnemyController, TrainingSpawn> _spawns = [];

    /// <summary>Distance from the hero at which new enemies spawn.</summary>
    private const float SpawnDistance = 4;

    /// <summary>Number of frames between updates of the list of AI states.</summary>
    private const int FramesPerUpdate = 6;

    /// <summary>The only skill slot that enemies may use; negative for all.</summary>
    private int _allowedSkillSlot = -1;

    [FromTemplate] private TrainingScene Training { get; set; } = null!;

    /// <summary>Position of the first enemy.</summary>
    [FromTemplate] private Transform Place { get; set; } = null!;

    /// <summary>Area in which enemies respawn at random positions.</summary>
    [FromTemplate] private RandomGroundPositions Nest { get; set; } = null!;

    [FromTemplate] private Text LevelLabel { get; set; } = null!;
    [FromTemplate] private Text SkillLabel { get; set; } = null!;

    /// <summary>Current action of each enemy.</summary>
    [FromTemplate] private Text EnemyStates { get; set; } = null!;

    /// <summary>Enemies at the start, one of each. They respawn some time after their death.</summary>
    public List<Template> InitialEnemies { get; } = [];

    public int Level { get; set; } = 1;

    public bool IsElite { get; set; }

    /// <summary>Distance between the initial enemies.</summary>
    public float Spacing { get; set; } = 3;

    /// <summary>Seconds between death and respawn.</summary>
    public float RespawnDelaySeconds { get; set; } = 3;

    /// <summary>Spawns another enemy, which also respawns after its death.</summary>
    /// <param name="enemy">Id of the enemy type.</param>
    public void Call(int enemy)
    {
        if (((EnemyIdEnum)enemy).FindTemplate() is not { } template)
        {
            Log.Info($"{(EnemyIdEnum)enemy} has no template");
            return;
        }
        var hero = Training.Hero;
        Spawn(new TrainingSpawn(template, hero.Transform.Position + new Vector3(hero.State.IsFacingLeft ? -SpawnDistance : SpawnDistance, 0, 0), Level,
            IsElite));
    }

    /// <summary>Called by the slider: sets the level of enemies that are spawned from now on.</summary>
    public void ChooseLevel(float level)
    {
        Level = (int)level;
        LevelLabel.Content = $"Level {Level}";
    }

    /// <summary>Called by the toggle: sets whether enemies that are spawned from now on are elites.</summary>
    public void ChooseElite(bool isElite) => IsElite = isElite;

    /// <summary>Sets the difficulty, also for the current enemies.</summary>
    public void ChooseDifficulty(int difficulty)
    {
        BattleParameters.Instance.Difficulty = DifficultyLevel.Normal + difficulty;
        foreach (var unit in _units)
        {
            unit.RecalculateStats();
            RestrictSkills(unit);
        }
    }

    /// <summary>Restricts all enemies to the skill in this slot. A negative slot allows all skills.</summary>
    public void ChooseSkill(float slot)
    {
        _allowedSkillSlot = (int)slot;
        SkillLabel.Content = _allowedSkillSlot < 0 ? "Any skill" : $"Skill {_allowedSkillSlot}";
        foreach (var unit in _units) RestrictSkills(unit);
    }

    /// <summary>Removes all enemies. They don't respawn.</summary>
    public void Clear()
    {
        foreach (var unit in _units) unit.ReturnToPool();
        _units.Clear();
        _dead.Clear();
        _spawns.Clear();
    }

    protected override void OnFirstFrame()
    {
        BattleSignals.EnemySpawned.Listen(this, enemy =>
        {
            RestrictSkills(enemy);
            _units.Add(enemy);
        });
        // The difficulty that the drop-down list shows, instead of that of the last battle.
        ChooseDifficulty(0);
        for (var i = 0; i < InitialEnemies.Count; i++)
            Spawn(new TrainingSpawn(InitialEnemies[i], Place.Position + new Vector3(i * Spacing, 0, 0), Level, IsElite));
    }

    protected override void OnFixedStep()
    {
        for (var i = 0; i < _units.Count; i++) _units[i].FixedUpdateCharacter();
    }

    protected override void OnEveryFrame()
    {
        var isHeroHidden = !Training.Hero.Object.IsActive;
        // An index loop, because enemies may spawn others during the update.
        for (var i = 0; i < _units.Count; i++)
        {
            var unit = _units[i];
            // Enemies are frozen while the hero is hidden, such as in the animation viewer.
            unit.SetPaused(isHeroHidden);
            if (isHeroHidden) continue;
            unit.Target = Training.Hero;
            unit.UpdateCharacter();
            Holes.HandleFall(unit);
            if (!unit.State.IsDead || !_dead.Add(unit)) continue;
            var unitId = unit.UnitGuid;
            this.InvokeAfter(RespawnDelaySeconds, () =>
            {
                // The pooled object may have been reused for another enemy meanwhile.
                if (unit.UnitGuid == unitId) Respawn(unit);
            });
        }
        if (World.Time.FrameNumber % FramesPerUpdate == 0) EnemyStates.Content = string.Join('\n', _units.Where(unit => !unit.State.IsDead).Select(Describe));
    }

    private static string Describe(EnemyController unit)
    {
        var action = unit.IsAppearing ? "appears"
            : unit.IsStunned() ? "reels"
            : unit.CurrentSkill is { } skill ? $"skill {skill.Slot}{(skill.IsCommitted ? " !" : "")}"
            : unit.AIStateName;
        return $"{(EnemyIdEnum)unit.Id} {unit.Level}{(unit.IsElite ? " elite" : "")}:  {action}";
    }

    private void RestrictSkills(EnemyController unit)
    {
        foreach (var skill in unit.Skills) skill.IsDisabled = _allowedSkillSlot >= 0 && skill.Slot != _allowedSkillSlot;
    }

    private void Spawn(TrainingSpawn spawn)
    {
        var unit = EnemyController.Spawn(spawn.Template, spawn.Position, spawn.Level, spawn.IsElite);
        unit.SetFacingLeft(Training.Hero.Transform.Position.X < spawn.Position.X);
        RestrictSkills(unit);
        _units.Add(unit);
        _spawns[unit] = spawn;
    }

    private void Respawn(EnemyController unit)
    {
        _dead.Remove(unit);
        if (!_units.Remove(unit)) return;
        unit.ReturnToPool();
        if (!_spawns.Remove(unit, out var spawn)) return;
        Spawn(Nest.ChoosePositions() is [var position, ..] ? spawn with { Position = new Vector3(position.X, position.Y + UnitMovement.SkinWidth, 0) }
            : spawn);
    }

    private sealed record TrainingSpawn(Template Template, Vector3 Position, int Level, bool IsElite);
}
