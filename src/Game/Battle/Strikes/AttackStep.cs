using System.Numerics;

namespace Eightfold;

/// <summary>One strike: its animation says when the blade hurts, when a gun fires and when the next deed may begin.</summary>
public sealed class AttackStep
{
    public string Animation { get; set; } = "";

    /// <summary>What it is called to the left, for who isn't mirrored.</summary>
    public string Left { get; set; } = "";

    /// <summary>What the unit's voice says with each blow or shot.</summary>
    public string Sound { get; set; } = "swing";

    /// <summary>A hero's: its first level says what a hit does.</summary>
    public SkillData? Skill { get; set; }

    /// <summary>The way of each fixed step in which it carries the unit ahead, but not into whom it is for.</summary>
    public Curve? Advance { get; set; }

    /// <summary>The way of each fixed step in which a strike in the air holds a hero up.</summary>
    public Curve Bounce { get; set; } = new(new Curve.Key(0, 0.1f), new Curve.Key(0.1f, 0.1f));

    /// <summary>How fast it plays in the air; 0 goes by how fast he strikes.</summary>
    public float Speed { get; set; }

    /// <summary>It leaves shapes of the unit behind.</summary>
    public bool IsGhostly { get; set; }

    /// <summary>Among steps that flow on from each other, it may only come if somebody has been hit by then, or nobody.</summary>
    public StepCondition After { get; set; }

    /// <summary>It comes instead of those before it: only if all of them were left out.</summary>
    public bool IsInstead { get; set; }

    /// <summary>Only for who has become another one; see <see cref="Eightfold.Change"/>.</summary>
    public bool IsChanged { get; set; }

    /// <summary>How often it comes at all.</summary>
    public float Chance { get; set; } = 1;

    /// <summary>Seconds for which it goes round; 0 plays once, below 0 it is as long as the row of its skill says.</summary>
    public float Lasts { get; set; }

    /// <summary>After it all begins anew, until it has come so often.</summary>
    public int Times { get; set; } = 1;

    /// <summary>What ends it before its time: the next step comes at once.</summary>
    public StepEnd Until { get; set; }

    /// <summary>Among steps that flow on from each other, it may only come there.</summary>
    public StepPlace Where { get; set; }

    /// <summary>He turns round for it.</summary>
    public bool IsBack { get; set; }

    /// <summary>How far ahead and how high around himself a hero looks for somebody: it is for the nearest one.</summary>
    public Vector2 Sight { get; set; }

    /// <summary>The event at which a step may take over that only comes after a hit.</summary>
    public string SwitchOn { get; set; } = "";

    /// <summary>What happens on the way.</summary>
    [TakesChildren] public List<Cue> Cues { get; } = [];
}

public enum StepPlace
{
    Anywhere,
    Ground,
    Air,
}

public enum StepCondition
{
    Anything,
    Hit,
    Miss,
}

[Flags]
public enum StepEnd
{
    Nothing = 0,

    /// <summary>Somebody is hit.</summary>
    Hit = 1,

    /// <summary>The unit runs into a wall.</summary>
    Wall = 2,

    /// <summary>It comes down.</summary>
    Ground = 4,

    /// <summary>It has lost so much health that it has to leave off.</summary>
    Loss = 8,
}
