using System.Numerics;

namespace Eightfold;

/// <summary>One animation of an attack. Its events activate hitboxes, fire projectiles and allow the next attack to begin.</summary>
public sealed class AttackStep
{
    public string Animation { get; set; } = "";

    /// <summary>Animation used when the unit faces left, for units that aren't mirrored. Empty for the same one.</summary>
    public string LeftAnimation { get; set; } = "";

    /// <summary>Name of the sound that the unit plays with each swing or shot, even if it misses.</summary>
    public string Sound { get; set; } = "swing";

    /// <summary>For a hero's basic attacks: skill data whose first level defines the damage. Null for all other attacks.</summary>
    public SkillData? BasicAttackData { get; set; }

    /// <summary>Forward speed in world units per fixed step, as a curve over the seconds of the step. The unit stops short of the target.</summary>
    public Curve? Advance { get; set; }

    /// <summary>
    /// Upward speed in world units per fixed step, as a curve over the seconds of the step. Keeps a hero aloft during
    /// an attack in the air.
    /// </summary>
    public Curve Lift { get; set; } = new(new Curve.Key(0, 0.1f), new Curve.Key(0.1f, 0.1f));

    /// <summary>Playback speed in the air. 0 for the hero's attack speed.</summary>
    public float AirPlaybackSpeed { get; set; }

    /// <summary>Whether the unit leaves afterimages.</summary>
    public bool HasAfterImages { get; set; }

    /// <summary>In a sequence of steps: whether the attack must have hit, or must have missed, for this step to play.</summary>
    public HitCondition HitCondition { get; set; }

    /// <summary>Whether the step only plays if all previous steps of the sequence were skipped.</summary>
    public bool IsFallback { get; set; }

    /// <summary>Whether the step requires the unit's transformed form; see <see cref="Eightfold.ChangeForm"/>.</summary>
    public bool RequiresChangedForm { get; set; }

    /// <summary>Probability that the step plays, from 0 to 1.</summary>
    public float Chance { get; set; } = 1;

    /// <summary>Seconds for which the animation loops. 0 plays it once. Below 0, the skill's table row gives the duration.</summary>
    public float LoopSeconds { get; set; }

    /// <summary>Number of times that the sequence is played from its start to this step before the next step follows.</summary>
    public int SequenceRepetitions { get; set; } = 1;

    /// <summary>Events that end the step early. The next step follows at once.</summary>
    public StepInterrupt Interrupts { get; set; }

    /// <summary>In a sequence of steps: whether the unit must be on the ground or in the air for this step to play.</summary>
    public GroundCondition GroundCondition { get; set; }

    /// <summary>Whether the unit turns round first.</summary>
    public bool TurnsRound { get; set; }

    /// <summary>
    /// Size of the area in which the unit looks for the nearest target: length ahead, and height centred on the unit.
    /// Zero for no search.
    /// </summary>
    public Vector2 TargetArea { get; set; }

    /// <summary>Animation event at which the next step starts if the attack has hit.</summary>
    public string NextStepEvent { get; set; } = "";

    [TakesChildren] public List<AttackAction> Actions { get; } = [];
}

public enum GroundCondition
{
    Any,
    Ground,
    Air,
}

public enum HitCondition
{
    None,
    Hit,
    Miss,
}

[Flags]
public enum StepInterrupt
{
    None = 0,

    /// <summary>The attack hits a target.</summary>
    Hit = 1,

    /// <summary>The unit runs into a wall.</summary>
    Wall = 2,

    /// <summary>The unit lands.</summary>
    Ground = 4,

    /// <summary>The unit has lost enough health to be interrupted.</summary>
    HealthLoss = 8,
}
