namespace Eightfold;

/// <summary>One strike: its animation says when the blade hurts, when a gun fires and when the next deed may begin.</summary>
public sealed class AttackStep
{
    public string Animation { get; set; } = "";

    /// <summary>What the hero's voice says with each blow or shot.</summary>
    public string Sound { get; set; } = "swing";

    /// <summary>Its first level says what a hit does.</summary>
    public SkillData? Skill { get; set; }

    /// <summary>The way of each step in which it carries him ahead.</summary>
    public Curve? Advance { get; set; }

    /// <summary>The way of each step in which a strike in the air holds him up.</summary>
    public Curve Bounce { get; set; } = new(new Curve.Key(0, 0.1f), new Curve.Key(0.1f, 0.1f));

    /// <summary>How fast it plays in the air; 0 goes by how fast he strikes.</summary>
    public float Speed { get; set; }

    /// <summary>It leaves shapes of him behind.</summary>
    public bool IsGhostly { get; set; }

    /// <summary>One for each time that the blade begins to hurt.</summary>
    public List<Blow> Blows { get; } = [];

    /// <summary>One for each time that something leaves the hands; the last one goes on.</summary>
    public List<Shot> Shots { get; } = [];
}
