namespace Eightfold.Engine;

/// <summary>
/// What a motion set knows of the units it moves: which parts its channels lead, how they lag, how cloth swings.
/// Parts of one unit are named "unit.part".
/// </summary>
internal sealed class MotionRules
{
    /// <summary>Units of the drawing for one of the world.</summary>
    public float Unit { get; set; } = 233;

    /// <summary>Thigh and shin of the figure that the poses were made for; others are measured by theirs. 0: lengths stay as written.</summary>
    public float Leg { get; set; }

    /// <summary>Height of that figure's hips.</summary>
    public float Stand { get; set; }

    /// <summary>How high a foot rises for its way when it changes its place.</summary>
    public float Step { get; set; }

    /// <summary>Frames from one animation to the next.</summary>
    public float Mix { get; set; } = 3;

    /// <summary>Frames by which each number of a channel is late.</summary>
    public Dictionary<string, Numbers> Lag { get; set; } = [];

    /// <summary>Upper, middle and lower part, and 1 if the middle joint bends forward, −1 if back.</summary>
    public Dictionary<string, string[]> Legs { get; set; } = [];

    /// <summary>Toe, height and heel from the joint of the lower part, and its angle on flat ground.</summary>
    public Dictionary<string, float[]> Sole { get; set; } = [];

    /// <summary>Upper and lower part, and a hand unless it is a wing.</summary>
    public Dictionary<string, string[]> Arms { get; set; } = [];

    /// <summary>Present where hands stay above the ground; how high the wrist has to be.</summary>
    public Dictionary<string, float>? Clear { get; set; }

    /// <summary>Channels that turn a part from the angle it is drawn at.</summary>
    public Dictionary<string, string> Turns { get; set; } = [];

    /// <summary>Channels that turn a part from where its carrier takes it.</summary>
    public Dictionary<string, string> Bends { get; set; } = [];

    /// <summary>Channels that are the size of a part.</summary>
    public Dictionary<string, string> Swells { get; set; } = [];

    /// <summary>The share in which a part turns with its carrier.</summary>
    public Dictionary<string, float> Follow { get; set; } = [];

    /// <summary>Where a weapon points in its drawing, clockwise from up.</summary>
    public Dictionary<string, float> Point { get; set; } = [];

    public Dictionary<string, ClothRules> Cloth { get; set; } = [];

    public CoilRules? Coil { get; set; }
}

/// <summary>How the links of a scarf, a tail or a skirt swing.</summary>
internal sealed class ClothRules
{
    public Numbers Lag { get; set; } = new([3], true);
    public Numbers Swing { get; set; } = new([0.5f], true);

    /// <summary>The share in which it turns with its carrier.</summary>
    public float Stiff { get; set; }

    /// <summary>How much it stays behind when the unit moves.</summary>
    public float Carry { get; set; }

    public float Breeze { get; set; }
    public float Period { get; set; } = 100;
}

/// <summary>The body of a snake, made of the parts tail1, tail2 and so on.</summary>
internal sealed class CoilRules
{
    /// <summary>The first link that doesn't lie where it is drawn.</summary>
    public int Free { get; set; }

    /// <summary>How far the first links go with the hips.</summary>
    public float[] Carry { get; set; } = [];

    public float Wave { get; set; }
}
