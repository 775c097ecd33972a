using Newtonsoft.Json;

namespace Eightfold.Engine;

/// <summary>
/// Properties of the units that a motion set animates: which parts its channels control, how much they lag, how cloth
/// swings. An entry for a single unit has the key "unit.part".
/// </summary>
internal sealed class MotionRules
{
    /// <summary>Units of the drawing per world unit.</summary>
    [JsonProperty("unit")]
    public float DrawingUnitsPerWorldUnit { get; set; } = 233;

    /// <summary>
    /// Combined length of thigh and shin of the figure that the poses were made for. Poses are scaled to the legs of
    /// each unit; 0 disables scaling.
    /// </summary>
    [JsonProperty("leg")]
    public float ReferenceLegLength { get; set; }

    /// <summary>Hip height of the figure that the poses were made for.</summary>
    [JsonProperty("stand")]
    public float ReferenceHipHeight { get; set; }

    /// <summary>Height of a step, relative to its length.</summary>
    [JsonProperty("step")]
    public float RelativeStepHeight { get; set; }

    /// <summary>Duration of the blend between two animations, in frames.</summary>
    [JsonProperty("mix")]
    public float BlendFrames { get; set; } = 3;

    /// <summary>Frames by which each number of a channel lags behind the animation.</summary>
    public Dictionary<string, Numbers> Lag { get; set; } = [];

    /// <summary>Parts of the leg for each channel: upper, middle and lower part, and 1 if the middle joint bends forwards, −1 if backwards.</summary>
    public Dictionary<string, string[]> Legs { get; set; } = [];

    /// <summary>
    /// Sole of each foot: distance from the ankle to the toe, height of the ankle, distance from the ankle to the heel,
    /// and optionally the foot's angle on flat ground. The key "*" applies to all other feet.
    /// </summary>
    public Dictionary<string, float[]> Sole { get; set; } = [];

    /// <summary>Parts of the arm for each channel: upper and lower part, and a hand unless it's a wing.</summary>
    public Dictionary<string, string[]> Arms { get; set; } = [];

    /// <summary>Minimum height of each wrist, so that hands stay above the ground. Hands without an entry have a default one. Null for no minimum.</summary>
    [JsonProperty("clear")]
    public Dictionary<string, float>? MinWristHeights { get; set; }

    /// <summary>Part that each channel rotates, relative to the part's angle in the drawing.</summary>
    [JsonProperty("turns")]
    public Dictionary<string, string> RotatedParts { get; set; } = [];

    /// <summary>Part that each channel rotates, relative to the part's parent.</summary>
    [JsonProperty("bends")]
    public Dictionary<string, string> BentParts { get; set; } = [];

    /// <summary>Part that each channel scales.</summary>
    [JsonProperty("swells")]
    public Dictionary<string, string> ScaledParts { get; set; } = [];

    /// <summary>Fraction of the parent's rotation that a part follows.</summary>
    [JsonProperty("follow")]
    public Dictionary<string, float> ParentRotationFractions { get; set; } = [];

    /// <summary>Direction of a weapon in its drawing, in degrees clockwise from up.</summary>
    [JsonProperty("point")]
    public Dictionary<string, float> WeaponDirections { get; set; } = [];

    /// <summary>Rules for each kind of cloth. "scarf" applies to the parts scarf1, scarf2 and so on.</summary>
    public Dictionary<string, ClothRules> Cloth { get; set; } = [];

    /// <summary>Rules for the body of a snake; null for units with legs.</summary>
    public SnakeRules? Coil { get; set; }
}

/// <summary>Swing of the links of a scarf, a tail or a skirt.</summary>
internal sealed class ClothRules
{
    /// <summary>Approximate time in which the cloth follows a change, in frames.</summary>
    [JsonProperty("lag")]
    public Numbers ResponseFrames { get; set; } = new([3], true);

    /// <summary>Fraction of the swing's speed that remains after each frame.</summary>
    [JsonProperty("swing")]
    public Numbers Damping { get; set; } = new([0.5f], true);

    /// <summary>Fraction of the parent's rotation that the cloth follows.</summary>
    [JsonProperty("stiff")]
    public float ParentRotationFraction { get; set; }

    /// <summary>How far the unit's movement deflects the cloth.</summary>
    [JsonProperty("carry")]
    public float MovementInfluence { get; set; }

    /// <summary>Amplitude of the sway in the breeze, in degrees.</summary>
    [JsonProperty("breeze")]
    public float SwayDegrees { get; set; }

    /// <summary>Period of the sway, in frames.</summary>
    [JsonProperty("period")]
    public float SwayPeriodFrames { get; set; } = 100;
}

/// <summary>Movement of a snake's body, which consists of the parts tail1, tail2 and so on.</summary>
internal sealed class SnakeRules
{
    /// <summary>
    /// Number of the first link that moves freely, counted from 1. The links before it follow the hips or stay where
    /// they are drawn.
    /// </summary>
    [JsonProperty("free")]
    public int FirstFreeLink { get; set; }

    /// <summary>Fraction of the hips' movement that each of the first links follows.</summary>
    [JsonProperty("carry")]
    public float[] HipMovementFractions { get; set; } = [];

    /// <summary>Phase shift of a wave along the body, in degrees per unit of the drawing.</summary>
    [JsonProperty("wave")]
    public float WaveDegreesPerUnit { get; set; }
}
